#include "client/game/online/social/NewsModule.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/services/QorservicesModule.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {
namespace {

std::string_view ActiveLocale() {
  using namespace Tessaryn::Localization;
  return Constants::GetLanguageCode(LocalizationDB::ActiveLanguage());
}

}  // namespace

void NewsModule::EventNewsUpdated(const NewsUpdatedHandler& handler, bool connect) {
  if (!connect) return void(m_NewsUpdated.Remove(handler));
  m_NewsUpdated.Add(handler);
  handler(m_News ? &*m_News : nullptr);
}

void NewsModule::EnterInit() {
  m_SpaceId = OnlineUtils::SpaceId();
  StartFetch();
}

bool NewsModule::UpdateRunning(float deltaTime) {
  m_RefreshTimeLeft -= deltaTime;
  if ((m_RefreshTimeLeft <= 0 || m_locale != ActiveLocale()) && !m_NewsDataRequest) StartFetch();
  if (m_NewsDataRequest) ProcessFetch();
  return true;
}

/// If the services aren't available, the request fails immediately.
void NewsModule::StartFetch() {
  m_NewsDataRequest.emplace();
  m_locale = ActiveLocale();
  if (const QorservicesModule* services = Manager().QorservicesModule()) {
    m_NewsDataRequest = services->QsFacade()->SpaceNews(m_SpaceId, std::string(m_locale));
  }
}

/// Returns true when the request is finished, whether it succeeded or not.
bool NewsModule::ProcessFetch() {
  if (m_NewsDataRequest->Processing()) return false;
  const auto fetch = *std::exchange(m_NewsDataRequest, {});
  m_RefreshTimeLeft = fetch.Succeeded() ? RefreshDelayOnSuccess : RefreshDelayOnFailure;
  if (!fetch.Succeeded()) return true;
  m_News.emplace();
  for (const QorServices::News& entry : fetch.Result()) {
    m_News->push_back(
        {entry.MediaAddress, entry.Priority, entry.Title, entry.Body, entry.DisplayTime, float(entry.DisplayTime)});
  }
  m_NewsUpdated.Raise(&*m_News);
  return true;
}

void NewsModule::Cleanup() {
  m_NewsUpdated.Clear();
  m_SpaceId.clear();
  m_News.reset();
  m_NewsDataRequest.reset();
}

}  // namespace Zanter
