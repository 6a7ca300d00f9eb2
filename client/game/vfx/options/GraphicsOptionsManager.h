#pragma once
#include "base/core/ZanterBehaviour.h"

#include <algorithm>

namespace Zanter {

class PostProcessQualitySwitcher;

/// Applies the player's graphics options to the engine. Changes take effect together on the next update.
class GraphicsOptionsManager : public ZanterBehaviour {
public:
  /// Number of screen refreshes for which each frame is shown.
  enum class VsyncOption : int32_t { VsyncDisabled, VsyncFullRate, VsyncHalfRate, VsyncThirdRate };

  /// Settings of a quality level in addition to those of the engine.
  struct AdditionalQualitySettings {
    int32_t m_RendererTargetDPI = 250;  // on screens with a higher pixel density, the render resolution is reduced
    bool m_BloomEnabled = true;
    static void Describe(Schema<AdditionalQualitySettings>& schema);
  };
  struct AdditionalQualitySettingsForLevel {
    std::string m_QualityLevelName = "Medium";
    AdditionalQualitySettings m_Settings;
    static void Describe(Schema<AdditionalQualitySettingsForLevel>& schema);
  };

  /// Sets the quality level, where 0 is the lowest. Other values are clamped to the available levels. This also resets
  /// the level of detail, render scale and bloom to the values of the level. They can be changed afterwards, until the
  /// level changes again.
  void SetQualityLevel(int level);
  int QualityLevel() const { return m_CurrentQualityLevel; }

  /// The instance that was created last.
  static inline Ref<GraphicsOptionsManager> Instance;

  VsyncOption VSync() const { return m_VSync; }
  float LodBias() const { return m_LodBias; }
  float RenderScale() const { return m_RenderScale; }
  bool PostProcess_GlobalEnabled() const { return m_PostProcess_GlobalEnabled; }
  bool PostProcess_BloomEnabled() const { return m_PostProcess_BloomEnabled; }
  bool PostProcess_MotionBlurEnabled() const { return m_PostProcess_MotionBlurEnabled; }
  float ComputeRenderScaleForQualityLevel(int level) const;

  /// Outside of a match the frame rate is lower.
  void SetIsInGame(bool isInGame) { UpdateAndSetDirty(m_IsInGame, isInGame); }
  void SetVSync(VsyncOption option) { UpdateAndSetDirty(m_VSync, option); }
  void SetLodBias(float bias) { UpdateAndSetDirty(m_LodBias, bias); }
  /// The scale is clamped to the range from 0.1 to 1.
  void SetRenderScale(float scale) { UpdateAndSetDirty(m_RenderScale, std::clamp(scale, 0.1f, 1.0f)); }
  void SetPostProcess(bool on) { UpdateAndSetDirty(m_PostProcess_GlobalEnabled, on); }
  void SetBloom(bool on) { UpdateAndSetDirty(m_PostProcess_BloomEnabled, on); }
  void SetMotionBlur(bool on) { UpdateAndSetDirty(m_PostProcess_MotionBlurEnabled, on); }

  void RegisterPostProcessQualitySwitcher(PostProcessQualitySwitcher& switcher);
  void UnRegisterPostProcessQualitySwitcher(PostProcessQualitySwitcher& switcher);

  /// Returns the frame rate if each frame is shown for this number of screen refreshes.
  int GetTargetFramerate(int refreshes) const;

  static void Describe(Schema<GraphicsOptionsManager>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;

  template <class T> void UpdateAndSetDirty(T& value, T wanted) {
    m_IsDirty |= value != wanted;
    value = wanted;
  }
  void TakeValuesOfLevel();
  void UpdateVsync();
  void UpdateRenderer();
  void UpdatePostProcesses();
  AdditionalQualitySettings MatchAdditionalQualityOptions(std::string_view level) const;

  std::vector<AdditionalQualitySettingsForLevel> m_AdditionalQualitySettings;  // loaded from the scene
  std::vector<AdditionalQualitySettings> m_AdditionalQualityByLevelIndex;

  std::vector<Ref<PostProcessQualitySwitcher>> m_PostProcessSwitchers;

  int m_LastQualityLevel = -1, m_CurrentQualityLevel = 2;
  VsyncOption m_VSync = VsyncOption::VsyncHalfRate;
  float m_LodBias = 1, m_RenderScale = 1;
  bool m_PostProcess_GlobalEnabled = true;
  bool m_PostProcess_BloomEnabled = true, m_PostProcess_MotionBlurEnabled = true;
  bool m_IsInGame = false;
  bool m_IsDirty = true;
};

}  // namespace Zanter
