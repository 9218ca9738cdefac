#include "game/assets/asset_services.h"

#include "game/core/amf.h"
#include "game/net/session_descriptor.h"
#include "game/net/vesko_server.h"

AssetServices::AssetServices()
    : domains([] {
          const SessionDescriptor* session = VeskoServer::shared()->getSession();
          return session ? Domains{session->info_domain, session->game_domain} : Domains();
      }),
      configName([] {
          const SessionDescriptor* session = VeskoServer::shared()->getSession();
          return session ? session->config : "";
      }),
      setConfig([](const core::Amf&) {}),
      config([]() -> const core::Amf& {
          static const core::Amf none;
          return none;
      }),
      setAnimLag([](float) {}) {}

AssetServices& assetServices() {
    static AssetServices instance;
    return instance;
}
