#pragma once
#include "client/game/online/core/OnlineModule.h"

#include <memory>

namespace Zanter {

/// Asks the services for the player's location, which they derive from the IP address. Matchmaking and statistics use
/// the location, but also work without it.
class GeolocationModule : public OnlineModule {
public:
  explicit GeolocationModule(OnlineManager& manager);
  ~GeolocationModule() override;

  /// Location set by a launch option, which replaces the real one. Empty if the option isn't given.
  static std::string LocationOverride();
  /// Country and region, such as "us_california" or "fr_*". The value is kept after the module stops.
  static std::string Location();

private:
  class GeolocationRequest_Get;

  void EnterInit() override;
  Transition UpdateInit(float deltaTime) override;
  void ExitInit() override { Logs::LogAlways(Logs::Cat::ONLINE, "Location: {0}", Location()); }
  void Cleanup() override;

  static inline std::string s_Location = "ncsa_*";
  std::unique_ptr<GeolocationRequest_Get> m_LocationRequest;
};

}  // namespace Zanter
