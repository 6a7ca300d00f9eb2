#pragma once
#include "client/foundation/core/ZanterBehaviour.h"

namespace Zanter {

/// Turns the player's graphics options into what the engine draws with. Changes are applied together, with the next
/// update.
class GraphicsOptionsManager : public ZanterBehaviour {
public:
  /// How many refreshes of the screen a picture lasts.
  enum class VsyncOption : int32_t { VsyncDisabled, VsyncFullRate, VsyncHalfRate, VsyncThirdRate };

  /// What a quality level has beside the engine's own settings.
  struct AdditionalQualitySettings {
    int32_t m_RendererTargetDPI = 250;  // screens with finer pixels get a coarser picture
    bool m_BloomEnabled = true;
    static void Describe(Schema<AdditionalQualitySettings>& schema);
  };
  struct AdditionalQualitySettingsForLevel {
    std::string m_QualityLevelName = "Medium";
    AdditionalQualitySettings m_Settings;
    static void Describe(Schema<AdditionalQualitySettingsForLevel>& schema);
  };

  void SetVSync(VsyncOption option) { UpdateAndSetDirty(m_VSync, option); }
  void SetMotionBlur(bool on) { UpdateAndSetDirty(m_PostProcess_MotionBlurEnabled, on); }
  /// From 0, the lowest. Others are taken for the nearest there is.
  void SetQualityLevel(int level);
  int QualityLevel() const { return m_CurrentQualityLevel; }

  /// Frames per second when each picture lasts so many refreshes of this screen.
  int GetTargetFramerate(int refreshes) const;

  static void Describe(Schema<GraphicsOptionsManager>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;

  template <class T> void UpdateAndSetDirty(T& value, T wanted) {
    m_IsDirty |= value != wanted;
    value = wanted;
  }
  void UpdateVsync();
  void UpdateRenderer();
  AdditionalQualitySettings MatchAdditionalQualityOptions(std::string_view level) const;

  std::vector<AdditionalQualitySettingsForLevel> m_AdditionalQualitySettings;  // from the scene

  VsyncOption m_VSync = VsyncOption::VsyncHalfRate;
  bool m_PostProcess_MotionBlurEnabled = true;
  int m_CurrentQualityLevel = 2;
  bool m_IsInGame = false;
  bool m_IsDirty = true;
};

}  // namespace Zanter
