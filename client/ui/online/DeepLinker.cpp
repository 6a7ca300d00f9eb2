#include "client/ui/online/DeepLinker.h"

#include "base/binding/DataInterface.h"
#include "client/game/online/social/DeepLinkManager.h"
#include "client/game/ui_toolkit/states/StateMachineManager.h"
#include "engine/content/Content.h"
#include "engine/text/Strings.h"

#include <algorithm>

namespace Velk::Corvale::Orvix {
namespace {

std::string Without(std::string_view text, std::string_view unwanted) {
  std::string rest;
  for (size_t found; !unwanted.empty() && (found = text.find(unwanted)) != text.npos;) {
    rest += text.substr(0, found);
    text.remove_prefix(found + unwanted.size());
  }
  return rest.append(text);
}

}  // namespace

void IDeepLinker::Describe(Schema<IDeepLinker>& s) {
  using I = IDeepLinker;
  Loomark::Bindable<&I::InitaliseLinkData, &I::ExecuteStateJump, &I::onStateJumpComplete, &I::showStateTransitions,
                    &I::SetShowStateTransitions, &I::hasLink, &I::SetOfflineLinkPath, &I::stateConfigurationFilePath,
                    &I::SetStateConfigurationFilePath>(s);
}

void DeepLinkJump::SetConfigurationsByString(char separator) {
  std::string_view folder = m_filepath;
  if (folder.ends_with('/')) folder.remove_suffix(1);
  const auto states = Loomark::LoomarkController::Module<Content>()->LoadAll<StateConfiguration>(folder);
  m_configs.clear();
  m_additionalConfigs.clear();
  if (m_jumpPath.empty()) return;
  for (const std::string_view name : Split(m_jumpPath, separator)) {
    const auto found = std::ranges::find_if(states, [&](const auto& state) { return state->Name() == name; });
    found != states.end() ? m_configs.push_back(*found) : m_additionalConfigs.push_back(std::string(name));
  }
}

void DeepLinkJump::ExecuteStateJump() {
  StateMachineManager::instance().JumpToState(m_configs, m_showTransitions);
  m_hasPushed = true;
}

bool DeepLinkJump::CompleteJump() {
  if (!m_hasPushed) return false;
  if (!m_configs.empty() && !StateMachineManager::instance().IsStateOnTop(*m_configs.back(), false)) return false;
  m_hasPushed = false;
  m_onJumpComplete.Invoke();
  return true;
}

// The manager

void DeepLinker::Describe(Schema<DeepLinker>& schema) { schema.Annotate(Loomark::LMMock()); }

DeepLinker::DeepLinker(bool fillParameters) : BaseDataManager(fillParameters) {
  m_jumpWatch.Begin(Loomark::LoomarkController::onLateUpdate, Bind(this, [this] {
                      if (CompleteJump()) m_jumpPath.clear();
                    }));
}

void DeepLinker::InitaliseLinkData() {
  if (m_jumpPath.empty()) {
    World& world = *Loomark::LoomarkController::CurrentWorld();
    m_jumpPath = DeepLink::DeepLinkManager::Instance(world).GetDeepLink().value_or("");
  }
  m_jumpPath = Without(m_jumpPath, m_rootPath);
  if (!m_configs.empty() || m_jumpPath.empty()) return;
  SetConfigurationsByString('/');
  m_showTransitions = std::erase(m_additionalConfigs, ShowTransitionsName) > 0;
}

// The mock

void DeepLinkerMock::Describe(Schema<DeepLinkerMock>& schema) {
  using T = DeepLinkerMock;
  schema.Fields<&T::m_filepath, &T::m_jumpPath, &T::m_showTransitions>();
}

void DeepLinkerMock::WhenLoaded() {
  BaseMockData::WhenLoaded();
  m_jumpWatch.Begin(Loomark::LoomarkController::onLateUpdate, Bind(this, [this] { CompleteJump(); }));
}

void DeepLinkerMock::InitaliseLinkData() {
  if (m_configs.empty() && hasLink()) SetConfigurationsByString(',');
}

}  // namespace Velk::Corvale::Orvix
