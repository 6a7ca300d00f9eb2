#include "client/game/vfx/options/GraphicsOptionsManager.h"

#include "base/logging/Logs.h"
#include "client/game/vfx/options/PostProcessQualitySwitcher.h"
#include "client/game/vfx/options/SubsurfaceScatteringController.h"
#include "engine/app/App.h"
#include "engine/device/Device.h"
#include "engine/render/Renderer.h"
#include "engine/type/Enum.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void GraphicsOptionsManager::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1000);
  Instance = this;
  for (const EnumNames::Entry& level : EnumNamesOf<Quality>()) {
    m_AdditionalQualityByLevelIndex.push_back(MatchAdditionalQualityOptions(level.m_name));
  }
}

void GraphicsOptionsManager::SetQualityLevel(int level) {
  UpdateAndSetDirty(m_CurrentQualityLevel, std::clamp(level, int(Quality::Low), int(Quality::Ultra)));
}

int GraphicsOptionsManager::GetTargetFramerate(int refreshes) const {
  if (refreshes <= 0) return 300;
  return std::max(GetWorld().Get<Device>()->GetScreen().m_refreshRate, 60) / refreshes;
}

void GraphicsOptionsManager::RegisterPostProcessQualitySwitcher(PostProcessQualitySwitcher& switcher) {
  m_PostProcessSwitchers.push_back(&switcher);
  m_IsDirty = true;
}
void GraphicsOptionsManager::UnRegisterPostProcessQualitySwitcher(PostProcessQualitySwitcher& switcher) {
  std::erase(m_PostProcessSwitchers, &switcher);
}

void GraphicsOptionsManager::OnUpdate(float) {
  if (m_LastQualityLevel != m_CurrentQualityLevel) TakeValuesOfLevel();
  if (!std::exchange(m_IsDirty, false)) return;
  UpdateVsync();
  UpdateRenderer();
  UpdatePostProcesses();
}

void GraphicsOptionsManager::TakeValuesOfLevel() {
  m_LastQualityLevel = m_CurrentQualityLevel;
  m_LodBias = RenderSettings::Of(Quality(m_CurrentQualityLevel)).m_lodBias;
  m_RenderScale = ComputeRenderScaleForQualityLevel(m_CurrentQualityLevel);
  m_PostProcess_BloomEnabled = m_AdditionalQualityByLevelIndex[size_t(m_CurrentQualityLevel)].m_BloomEnabled;
  m_IsDirty = true;
  if (const auto skin = GetWorld().Find<SubsurfaceScatteringController>()) skin->FollowQuality();
}

/// If the screen's pixels are too small to be seen, the scene is drawn at a lower resolution.
float GraphicsOptionsManager::ComputeRenderScaleForQualityLevel(int level) const {
  const AdditionalQualitySettings& settings = m_AdditionalQualityByLevelIndex.at(size_t(level));
  const float reported = GetWorld().Get<Device>()->GetScreen().m_dotsPerInch;
  const float dotsPerInch = reported > 0 ? reported : 600;
  return std::clamp(float(settings.m_RendererTargetDPI) / dotsPerInch, 0.1f, 1.0f);
}

/// Menus are drawn at half the refresh rate at most.
void GraphicsOptionsManager::UpdateVsync() {
  const int refreshes = m_IsInGame ? int(m_VSync) : std::max(int(m_VSync), int(VsyncOption::VsyncHalfRate));
  GetWorld().Get<Device>()->SetVerticalSync(refreshes);
  // Some drivers never wait for more than one refresh, so the frame rate is limited as well.
  GetWorld().Get<App>()->SetTargetFrameRate(GetTargetFramerate(refreshes));
}

/// Bloom and motion blur are switched for the whole renderer instead of each camera. This way, the player's choice also
/// affects the cameras without a PostProcessQualitySwitcher, such as those of the wardrobe and the podium.
void GraphicsOptionsManager::UpdateRenderer() {
  RenderSettings settings = RenderSettings::Of(Quality(m_CurrentQualityLevel));
  settings.m_lodBias = m_LodBias;
  settings.m_renderScale = m_RenderScale;
  settings.m_bloom = m_PostProcess_BloomEnabled;
  settings.m_motionBlur = m_PostProcess_MotionBlurEnabled;
  RenderSettings& present = Renderer::Of(GetWorld()).m_settings;
  settings.m_timing = present.m_timing;
  present = settings;
}

void GraphicsOptionsManager::UpdatePostProcesses() {
  for (const Ref<PostProcessQualitySwitcher>& switcher : m_PostProcessSwitchers) {
    if (switcher) switcher->Switch(m_PostProcess_GlobalEnabled);
  }
}

GraphicsOptionsManager::AdditionalQualitySettings GraphicsOptionsManager::MatchAdditionalQualityOptions(
    std::string_view level) const {
  const auto found =
      std::ranges::find(m_AdditionalQualitySettings, level, &AdditionalQualitySettingsForLevel::m_QualityLevelName);
  if (found != m_AdditionalQualitySettings.end()) return found->m_Settings;
  Logs::LogWarning(Logs::Cat::SYSTEM, "GraphicsOptionsManager: No additional quality setting found for quality: {0}",
                   level);
  return {};
}

void GraphicsOptionsManager::AdditionalQualitySettings::Describe(Schema<AdditionalQualitySettings>& schema) {
  schema.Fields<&AdditionalQualitySettings::m_RendererTargetDPI, &AdditionalQualitySettings::m_BloomEnabled>();
}
void GraphicsOptionsManager::AdditionalQualitySettingsForLevel::Describe(
    Schema<AdditionalQualitySettingsForLevel>& schema) {
  schema
      .Fields<&AdditionalQualitySettingsForLevel::m_QualityLevelName, &AdditionalQualitySettingsForLevel::m_Settings>();
}
void GraphicsOptionsManager::Describe(Schema<GraphicsOptionsManager>& schema) {
  schema.Fields<&GraphicsOptionsManager::m_AdditionalQualitySettings>();
}

}  // namespace Zanter
