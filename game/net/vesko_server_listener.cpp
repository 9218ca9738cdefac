#include "game/net/vesko_server_listener.h"

#include "game/net/vesko_server.h"

VeskoServerListener::~VeskoServerListener() {
    if (const auto& server = VeskoServer::sharedPtr()) server->removeListener(this);
}

void VeskoServerListener::onServerGenericGetRequestResponseMessage(ServerGenericGetRequestResponseMessage*) {}
