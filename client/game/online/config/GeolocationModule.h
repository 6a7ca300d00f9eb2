#pragma once
#include "client/game/online/core/OnlineModule.h"

#include <memory>

namespace Zanter {

/// Asks the services where the player is, by his address. Matchmaking and the statistics want to know, and get along
/// without.
class GeolocationModule : public OnlineModule {
public:
  explicit GeolocationModule(OnlineManager& manager);
  ~GeolocationModule() override;

  /// The place that a launch option gave in place of the real one; empty without one.
  static std::string LocationOverride();
  /// Country and region: "us_california", "fr_*". It outlasts the module.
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
