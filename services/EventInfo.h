#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace QorServices {

enum class PushResult : int32_t {
  Success,
  ContextCreationInvalid,  // also used for any other invalid event
  ContextCreationButAlreadyExist,
  ContextDeletionButDoesNotExist,
  PopEndOfGameCalled,  // there is no session
};

/// An event in the form that the services accept. The derived types below only fill in the fields. The last parameter
/// of each constructor is the game's own data as JSON.
struct EventInfoBase {
  enum class Context { None, Start, Stop };

  std::string Name;
  std::string Data;  // a JSON object
  // Fields defined by the services for this type of event. The values are JSON.
  std::vector<std::pair<std::string, std::string>> Fields = {};
  Context ContextChange = Context::None;
  std::string ContextType = {};  // at most one context of each type can be open at a time
};

struct EventInfoCustom : EventInfoBase {
  EventInfoCustom(std::string name, std::string json) : EventInfoBase{std::move(name), std::move(json)} {}
};
struct EventInfoContextStart : EventInfoBase {
  EventInfoContextStart(const std::string& contextType, const std::string& contextName, std::string json);
};
struct EventInfoContextStop : EventInfoBase {
  EventInfoContextStop(const std::string& contextType, const std::string& contextName, std::string json);
};
struct EventInfoGameConsentPopUpDisplay : EventInfoBase {
  EventInfoGameConsentPopUpDisplay(const std::string& source, std::string json);
};
struct EventInfoGameConsentPopUp : EventInfoBase {
  EventInfoGameConsentPopUp(std::optional<int32_t> age, std::optional<bool> analyticsOptIn,
                            std::optional<bool> marketingOptIn, std::string json);
};
struct EventInfoGameMobileCustomerSupport : EventInfoBase {
  EventInfoGameMobileCustomerSupport(int32_t totalPurchases, uint32_t sessionsCount, std::string json);
};
struct EventInfoPlayerMobileMarketing : EventInfoBase {
  EventInfoPlayerMobileMarketing(const std::string& marketingId, std::string json);
};
struct EventInfoPlayerProgression : EventInfoBase {
  EventInfoPlayerProgression(const std::string& progressionType, const std::string& progressionValue, std::string json);
};
struct EventInfoPlayerContentDownload : EventInfoBase {
  EventInfoPlayerContentDownload(const std::string& status, const std::string& downloadType, int32_t size,
                                 uint32_t duration, std::string json);
};
struct EventInfoGameLocalization : EventInfoBase {
  enum class Subtitles : int32_t { Enabled, Disabled };
  EventInfoGameLocalization(const std::string& audioLanguage, const std::string& menuLanguage,
                            Subtitles subtitlesActivation, const std::string& subtitlesLanguage, std::string json);
};

}  // namespace QorServices
