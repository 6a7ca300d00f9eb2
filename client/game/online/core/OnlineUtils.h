#pragma once
#include <array>
#include <span>
#include <string>
#include <string_view>

namespace Zanter {

/// The installation of the services that the player is signed in to.
enum class OnlineEnvironment { Dev, Uat, Cert2, Prod };
/// The kind of client that a host of the services accepts: administrators, players, or other servers.
enum class OnlineEndpoint { Admin, Public, S2s };

/// Returns the values with which this client identifies itself to the online services, and the services' URLs. Each
/// call reads the current state of the online manager. Values that belong to the player's session are empty while
/// there is no session.
class OnlineUtils {
public:
  /// The object that the URL of one of the game's own services refers to.
  enum class FleetUrlType { Applications, Applications_All, Profiles, Profiles_All, Spaces, Spaces_All, Title };

  static constexpr std::string_view ApplicationId = "6d1c7c0e-3f52-4b0a-9a5e-2f8d4e91b7c3";
  static constexpr std::string_view AnalyticsGameVersion = "TamskExternal";
  static constexpr std::string_view Platform = "android", Executable = "client";
  /// Names of spaces that can be chosen by launch option.
  static constexpr std::array<std::string_view, 7> SpaceNicknames = {"local", "elevator", "qc",  "integration",
                                                                     "ap",    "staging",  "live"};

  // From the launch options

  /// Matchmaking only brings players with the same key together.
  static std::string Key();
  /// Returns whether matchmaking is bypassed, which the key "local" requests.
  static bool LocalMatchmaking() { return Key() == "local"; }
  /// Space that a launch option selects instead of the build's own. Empty if the option isn't given.
  static std::string RedirectionOverride();

  // The build

  /// Returns, for example, "android.client.main".
  static std::string Namespace();
  /// Returns, for example, "android.worldwide".
  static std::string Sku();
  /// Returns the name of the services' space that this build uses: the version for a release, or a developers' space.
  static std::string Redirection();
  /// Returns the developers' space, or an empty string in a release.
  static std::string_view GetDeveloperRedirection();

  // The session

  static OnlineEnvironment Environment();
  static std::string SpaceId();
  static std::string ProfileId();
  /// Returns, for example, "Prod.<NoSpace>".
  static std::string Staging();

  // Addresses

  /// Returns the prefix of the host name, such as "dev-". It is empty for the players' environment.
  static std::string EnvironmentToAddress(OnlineEnvironment environment);
  static std::string EnvironmentAddress() { return EnvironmentToAddress(Environment()); }
  static constexpr OnlineEndpoint GetDefaultEndpoint() { return OnlineEndpoint::Public; }
  /// Returns the host name without the environment's prefix, such as "public.services.invalid".
  static std::string HostOf(OnlineEndpoint endpoint);
  /// Returns, for example, "https://public.services.invalid/".
  static std::string GetQorservicesUrl(OnlineEndpoint endpoint);
  static std::string QorservicesUrl() { return GetQorservicesUrl(GetDefaultEndpoint()); }
  /// Joins the parameters with commas, such as "a,b,c".
  static std::string ListToQueryParams(std::span<const std::string> parameters);
  /// Returns the URL of a function of one of the game's own services, or an empty string while it isn't known.
  static std::string GetFleetDefaultServiceUrl(std::string_view service, std::string_view function);
};

}  // namespace Zanter
