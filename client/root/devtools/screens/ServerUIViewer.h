#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/text/Label.h"

namespace Zanter {

struct ArenaStartConfig;

/// One row of the viewer.
class ServerUIMarker : public UIBehaviour {
public:
  Ref<Label> m_LogText;

  static void Describe(Schema<ServerUIMarker>& schema);
};

/// Panel that lists the build's defines, and shows either the game's log file or some switches for the start of a
/// match.
class ServerUIViewer : public UIBehaviour {
public:
  bool IsLogDisplayActive() const { return m_DisplayLog; }
  void ToggleDisplayActive();
  /// Shows or hides the switches for the start of a match.
  void ToggleUI();
  void StopUILog();
  /// Adds the lines that were written since the last call, newest first.
  void RefreshWithFile();
  void DeleteUI();

  void ToggleAllowDropIn(bool value);
  void ToggleDisplayCutscenes(bool value);
  void ToggleSkipEntranceCutscene(bool value);

  static void Describe(Schema<ServerUIViewer>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnStart() override;

  void InitLanMatchConfigSettings();
  void FillLeftPanelWithDefines();
  void InitUILog() { m_TrackTitle->SetText("No track selected"); }
  Ref<ServerUIMarker> AddRow(const Ref<Node>& parent, std::string_view text);
  void Switch(bool ArenaStartConfig::*setting, std::string_view key, bool value);

  Ref<Node> m_UILogRootNode, m_LeftPanelContentNode, m_TrackContentNode, m_lanMatchConfigRoot;
  Ref<ServerUIMarker> m_ContentTemplate;
  Ref<Label> m_TrackTitle;

  bool m_DisplayLog = false;
  std::vector<Ref<ServerUIMarker>> m_UICreated;  // rows of the log, oldest first
};

}  // namespace Zanter
