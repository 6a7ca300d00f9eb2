#include "client/root/devtools/screens/ServerUIViewer.h"

#include "base/logging/Logs.h"
#include "base/utils/Utils.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"
#include "engine/content/Content.h"
#include "engine/content/Preferences.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/assets/AvailableScenesData.h"

#include <fstream>

namespace Zanter {

void ServerUIMarker::Describe(Schema<ServerUIMarker>& schema) { schema.Fields<&ServerUIMarker::m_LogText>(); }

void ServerUIViewer::Describe(Schema<ServerUIViewer>& schema) {
  using T = ServerUIViewer;
  schema.Fields<&T::m_UILogRootNode, &T::m_LeftPanelContentNode, &T::m_TrackContentNode, &T::m_lanMatchConfigRoot,
                &T::m_ContentTemplate, &T::m_TrackTitle>();
  schema.Calls<&T::ToggleDisplayActive, &T::ToggleUI, &T::StopUILog, &T::RefreshWithFile, &T::ToggleAllowDropIn,
               &T::ToggleDisplayCutscenes, &T::ToggleSkipEntranceCutscene>();
}

void ServerUIViewer::OnStart() {
  if (!m_UILogRootNode || !m_TrackContentNode || !m_ContentTemplate || !m_TrackTitle || !m_LeftPanelContentNode) {
    return Logs::LogError(Logs::Cat::GS,
                          "ServerUIViewer: make sure to pick the child root node for hide/unhide display.");
  }
  InitLanMatchConfigSettings();
  FillLeftPanelWithDefines();
}

void ServerUIViewer::InitLanMatchConfigSettings() {
  if (AvailableScenesData::GetOrLoadAsset(*GetWorld().Get<Content>())) return;
  Logs::LogError(Logs::Cat::SYSTEM, "ServerUIViewer.InitiLanMatchConfigSettings, cannot find any arena scenes data.");
}

void ServerUIViewer::FillLeftPanelWithDefines() {
  for (const std::string_view define : Utils::GetDefines()) AddRow(m_LeftPanelContentNode, define);
}

Ref<ServerUIMarker> ServerUIViewer::AddRow(const Ref<Node>& parent, std::string_view text) {
  const Ref<ServerUIMarker> row = GetWorld().Instantiate(m_ContentTemplate, {.m_parent = parent});
  row->m_LogText->SetText(std::string(text));
  return row;
}

void ServerUIViewer::ToggleDisplayActive() {
  m_DisplayLog = !m_DisplayLog;
  m_DisplayLog ? InitUILog() : StopUILog();
  m_UILogRootNode->SetActive(m_DisplayLog);
  m_lanMatchConfigRoot->SetActive(!m_DisplayLog);
}

void ServerUIViewer::ToggleUI() { m_lanMatchConfigRoot->SetActive(!m_lanMatchConfigRoot->IsSwitchedOn()); }

void ServerUIViewer::StopUILog() { DeleteUI(); }

void ServerUIViewer::DeleteUI() {
  for (const Ref<ServerUIMarker>& row : std::exchange(m_UICreated, {})) {
    if (row) Destroy(row->GetNode());
  }
}

void ServerUIViewer::RefreshWithFile() {
  Logs::Flush();
  m_TrackTitle->SetText(Logs::TextFile());
  std::ifstream file(Logs::TextFile());
  if (!file) return;
  std::vector<std::string> lines;
  for (std::string line; std::getline(file, line);) lines.push_back(line);

  if (lines.size() < m_UICreated.size()) DeleteUI();
  for (const std::string& line : std::span(lines).subspan(m_UICreated.size())) {
    ServerUIMarker& row = *m_UICreated.emplace_back(AddRow(m_TrackContentNode, line));
    if (line.starts_with('E')) row.m_LogText->m_tint = {1, 0, 0};
    if (line.starts_with('W')) row.m_LogText->m_tint = {1, 1, 0};
    row.GetNode().SetSiblingIndex(0);
  }
}

void ServerUIViewer::Switch(bool ArenaStartConfig::*setting, std::string_view key, bool value) {
  if (Main::Instance) GetWorld().Get<DataManager>()->m_lastServerArenaStartConfig.*setting = value;
  GetWorld().Get<Preferences>()->Set(key, int(value));
}

void ServerUIViewer::ToggleAllowDropIn(bool value) {
  Switch(&ArenaStartConfig::m_allowDropIn, "LastAllowDropIn", value);
}

void ServerUIViewer::ToggleDisplayCutscenes(bool value) {
  Switch(&ArenaStartConfig::m_displayCutscenes, "LastDisplayCutScene", value);
}

void ServerUIViewer::ToggleSkipEntranceCutscene(bool value) {
  Switch(&ArenaStartConfig::m_skipEntranceCutscene, "LastSkipEntrancePrefKey", value);
}

}  // namespace Zanter
