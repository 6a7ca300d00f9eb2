#include "services/EventInfo.h"

#include "engine/type/Json.h"

namespace QorServices {
namespace {

template <class T> std::pair<std::string, std::string> Field(const char* name, const T& value) {
  return {name, Engine::WriteJson(value)};
}

}  // namespace

EventInfoContextStart::EventInfoContextStart(const std::string& contextType, const std::string& contextName,
                                             std::string json)
    : EventInfoBase{"context.start." + contextType,
                    std::move(json),
                    {Field("contextName", contextName)},
                    Context::Start,
                    contextType} {}

EventInfoContextStop::EventInfoContextStop(const std::string& contextType, const std::string& contextName,
                                           std::string json)
    : EventInfoBase{"context.stop." + contextType,
                    std::move(json),
                    {Field("contextName", contextName)},
                    Context::Stop,
                    contextType} {}

EventInfoGameConsentPopUpDisplay::EventInfoGameConsentPopUpDisplay(const std::string& source, std::string json)
    : EventInfoBase{"game.consentpopup_display", std::move(json), {Field("source", source)}} {}

EventInfoGameConsentPopUp::EventInfoGameConsentPopUp(std::optional<int32_t> age, std::optional<bool> analyticsOptIn,
                                                     std::optional<bool> marketingOptIn, std::string json)
    : EventInfoBase{"game.consentpopup", std::move(json)} {
  if (age) Fields.push_back(Field("age", *age));
  if (analyticsOptIn) Fields.push_back(Field("analyticsOptIn", *analyticsOptIn));
  if (marketingOptIn) Fields.push_back(Field("marketingOptIn", *marketingOptIn));
}

EventInfoGameMobileCustomerSupport::EventInfoGameMobileCustomerSupport(int32_t totalPurchases, uint32_t sessionsCount,
                                                                       std::string json)
    : EventInfoBase{"game.mobile.customerSupport",
                    std::move(json),
                    {Field("totalPurchases", totalPurchases), Field("sessionsCount", sessionsCount)}} {}

EventInfoPlayerMobileMarketing::EventInfoPlayerMobileMarketing(const std::string& marketingId, std::string json)
    : EventInfoBase{"player.mobile.marketing", std::move(json), {Field("marketingId", marketingId)}} {}

EventInfoPlayerProgression::EventInfoPlayerProgression(const std::string& progressionType,
                                                       const std::string& progressionValue, std::string json)
    : EventInfoBase{
          "player.progression." + progressionType, std::move(json), {Field("progressionValue", progressionValue)}} {}

EventInfoPlayerContentDownload::EventInfoPlayerContentDownload(const std::string& status,
                                                               const std::string& downloadType, int32_t size,
                                                               uint32_t duration, std::string json)
    : EventInfoBase{"player.contentDownload",
                    std::move(json),
                    {Field("status", status), Field("downloadType", downloadType), Field("size", size),
                     Field("duration", duration)}} {}

EventInfoGameLocalization::EventInfoGameLocalization(const std::string& audioLanguage, const std::string& menuLanguage,
                                                     Subtitles subtitlesActivation,
                                                     const std::string& subtitlesLanguage, std::string json)
    : EventInfoBase{
          "game.localization",
          std::move(json),
          {Field("audioLanguage", audioLanguage), Field("menuLanguage", menuLanguage),
           Field("subtitlesActivation", subtitlesActivation), Field("subtitlesLanguage", subtitlesLanguage)}} {}

}  // namespace QorServices
