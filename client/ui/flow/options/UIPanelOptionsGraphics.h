#pragma once
#include "client/ui/flow/options/UIPanelOptions.h"

namespace Zanter {

class UIPanelOptionsGraphics : public UIPanelOptions {
public:
  /// Entry in the list of resolutions.
  struct ResolutionComboBoxOptionData : ZanterComboBox::OptionData {
    explicit ResolutionComboBoxOptionData(ScreenSize resolution);
    ScreenSize Resolution;
  };

  void OnOpen() override;

  static void Describe(Schema<UIPanelOptionsGraphics>& schema);

private:
  void PopulateDropdownOptions();
  void SetResolutionDropdownOptions();
  void SetQualityDropdownOptions();
  /// Reads the current state of the window into the options, because the window may have been changed by other means.
  void LoadCurrentValues();
  /// Displays the stored options after they were reset.
  void LoadDefaultValues();
  void SetComboBox(ZanterComboBox& stepper);
  void SetToggle(Toggle& toggle);
  void ResetGraphicsOptions();
  /// While the page is open, shows and stores the window's new size when the player drags its edge.
  Routine UpdateResolutionOnResize();
  /// Returns the number of entries if the resolution isn't found.
  int IndexOf(ScreenSize resolution) const;

  Ref<ZanterComboBox> m_graphicsDisplayModeDropdown, m_graphicsResolutionDropdown, m_graphicsQualityDropdown;
  Ref<Toggle> m_graphicsVSyncToggle;
  Ref<Button> m_graphicsResetOptionsButton;
  std::vector<ResolutionComboBoxOptionData> m_resolutions;
  int m_currentResolutionIndex = 0;
  bool m_initialLoad = true;
  RoutineHandle m_updateOnResize;
};

}  // namespace Zanter
