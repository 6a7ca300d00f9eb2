#pragma once
#include <string>
#include <string_view>

namespace Zanter {

class OnlineManager;

/// Which of the services' installations the player is signed in to.
enum class OnlineEnvironment { Dev, Uat, Cert2, Prod };

/// How this client introduces itself to the online services, and where it finds them. It asks the online manager anew
/// at every call, so that must exist. What belongs to the player's session is empty without one.
class OnlineUtils {
public:
  static constexpr std::string_view ApplicationId = "6d1c7c0e-3f52-4b0a-9a5e-2f8d4e91b7c3";
  static constexpr std::string_view AnalyticsGameVersion = "TamskExternal";

  // From the launch options ------------------------------------------------------------------------------------------

  /// Only players with the same key meet in matchmaking.
  static inline std::string Key;
  /// With this key there is no matchmaking at all.
  static bool LocalMatchmaking() { return Key == "local"; }
  /// The services that a launch option chose in place of the build's own; empty without one.
  static inline std::string RedirectionOverride;
  static void OverrideRedirection(std::string redirection) { RedirectionOverride = std::move(redirection); }

  // The build --------------------------------------------------------------------------------------------------------

  /// "android.client.main"
  static std::string Namespace();
  /// "android.worldwide"
  static std::string Sku();
  /// Which of the services' spaces are for this build: its version when it is a release, else a developers' one.
  static std::string Redirection();

  // The session ------------------------------------------------------------------------------------------------------

  static OnlineEnvironment Environment();
  static std::string SpaceId();
  static std::string ProfileId();
  /// "Prod.<NoSpace>"
  static std::string Staging();

  // Addresses --------------------------------------------------------------------------------------------------------

  /// What the host's name begins with: "dev-", and nothing for players.
  static std::string EnvironmentAddress();
  /// "https://public.services.invalid/"
  static std::string QorservicesUrl();
  /// Where one of the game's own services answers; empty while that isn't known.
  static std::string GetFleetDefaultServiceUrl(std::string_view service, std::string_view function);

private:
  friend class OnlineManager;
  static inline const OnlineManager* s_manager = nullptr;
};

}  // namespace Zanter
