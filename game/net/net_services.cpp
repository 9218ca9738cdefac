#include "game/net/net_services.h"

NetServices::NetServices()
    : onSessionReset([] {}),
      onRefusedReturn([](const std::string&) {}),
      awaitEffect([] { return [] {}; }),
      hasTappedOn([](long&) { return false; }),
      hasTriedOn([](long&) { return false; }),
      onValidateResult([](const core::Amf&) {}),
      getBundleVersion([] { return std::string(); }),
      getUdid([] { return std::string(); }) {}

NetServices& netServices() {
    static NetServices instance;
    return instance;
}
