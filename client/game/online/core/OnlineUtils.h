#pragma once
#include <array>
#include <span>
#include <string>
#include <string_view>

namespace Zanter {

/// Which of the services' installations the player is signed in to.
enum class OnlineEnvironment { Dev, Uat, Cert2, Prod };
/// Who a host of the services is for: their staff, players, or other servers.
enum class OnlineEndpoint { Admin, Public, S2s };

/// How this client introduces itself to the online services, and where it finds them. It asks the online manager anew
/// at every call. What belongs to the player's session is empty without one.
class OnlineUtils {
public:
  /// What the address of one of the game's own services is about.
  enum class FleetUrlType { Applications, Applications_All, Profiles, Profiles_All, Spaces, Spaces_All, Title };

  static constexpr std::string_view ApplicationId = "6d1c7c0e-3f52-4b0a-9a5e-2f8d4e91b7c3";
  static constexpr std::string_view AnalyticsGameVersion = "TamskExternal";
  static constexpr std::string_view Platform = "android", Executable = "client";
  /// The spaces that launch options can name.
  static constexpr std::array<std::string_view, 7> SpaceNicknames = {"local", "elevator", "qc",  "integration",
                                                                     "ap",    "staging",  "live"};

  // From the launch options ------------------------------------------------------------------------------------------

  /// Only players with the same key meet in matchmaking.
  static std::string Key();
  /// With the key "local" there is no matchmaking at all.
  static bool LocalMatchmaking() { return Key() == "local"; }
  /// The services' space that a launch option chose in place of the build's own; empty without one.
  static std::string RedirectionOverride();

  // The build --------------------------------------------------------------------------------------------------------

  /// "android.client.main"
  static std::string Namespace();
  /// "android.worldwide"
  static std::string Sku();
  /// Which of the services' spaces are for this build: its version when it is a release, else a developers' one.
  static std::string Redirection();
  /// Empty for a release.
  static std::string_view GetDeveloperRedirection();

  // The session ------------------------------------------------------------------------------------------------------

  static OnlineEnvironment Environment();
  static std::string SpaceId();
  static std::string ProfileId();
  /// "Prod.<NoSpace>"
  static std::string Staging();

  // Addresses --------------------------------------------------------------------------------------------------------

  /// What the host's name begins with: "dev-", and nothing for players.
  static std::string EnvironmentToAddress(OnlineEnvironment environment);
  static std::string EnvironmentAddress() { return EnvironmentToAddress(Environment()); }
  static constexpr OnlineEndpoint GetDefaultEndpoint() { return OnlineEndpoint::Public; }
  /// The host's name behind that beginning: "public.services.invalid".
  static std::string HostOf(OnlineEndpoint endpoint);
  /// "https://public.services.invalid/"
  static std::string GetQorservicesUrl(OnlineEndpoint endpoint);
  static std::string QorservicesUrl() { return GetQorservicesUrl(GetDefaultEndpoint()); }
  /// "a,b,c"
  static std::string ListToQueryParams(std::span<const std::string> parameters);
  /// Where one of the game's own services answers; empty while that isn't known.
  static std::string GetFleetDefaultServiceUrl(std::string_view service, std::string_view function);
};

}  // namespace Zanter
