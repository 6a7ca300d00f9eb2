#include "client/vfx/GraphicsOptionsManager.h"

#include "client/flow/ClientFlow.h"
#include "client/startup/boot/Main.h"
#include "client/startup/logging/Logs.h"
#include "engine/app/App.h"
#include "engine/device/Device.h"
#include "engine/render/Renderer.h"
#include "engine/type/Schema.h"

#include <algorithm>

namespace Zanter {

void GraphicsOptionsManager::SetQualityLevel(int level) {
  UpdateAndSetDirty(m_CurrentQualityLevel, std::clamp(level, int(Quality::Low), int(Quality::Ultra)));
}

int GraphicsOptionsManager::GetTargetFramerate(int refreshes) const {
  if (refreshes <= 0) return 300;
  return std::max(GetWorld().Get<Device>()->GetScreen().m_refreshRate, 60) / refreshes;
}

void GraphicsOptionsManager::OnUpdate(float) {
  UpdateAndSetDirty(m_IsInGame, Main::Instance->ClientFlow().IsInMatch());
  if (!std::exchange(m_IsDirty, false)) return;
  UpdateVsync();
  UpdateRenderer();
}

/// Menus needn't be drawn as often as a match.
void GraphicsOptionsManager::UpdateVsync() {
  const int refreshes = m_IsInGame ? int(m_VSync) : std::max(int(m_VSync), int(VsyncOption::VsyncHalfRate));
  GetWorld().Get<Device>()->SetVerticalSync(refreshes);
  // Not every driver waits for more than one refresh. The frame rate holds all the same.
  GetWorld().Get<App>()->SetTargetFrameRate(GetTargetFramerate(refreshes));
}

void GraphicsOptionsManager::UpdateRenderer() {
  const auto level = Quality(m_CurrentQualityLevel);
  const AdditionalQualitySettings additional = MatchAdditionalQualityOptions(NameOf(level));
  const float reported = GetWorld().Get<Device>()->GetScreen().m_dotsPerInch;
  const float dotsPerInch = reported > 0 ? reported : 600;

  RenderSettings settings = RenderSettings::Of(level);
  settings.m_scale *= std::clamp(float(additional.m_RendererTargetDPI) / dotsPerInch, 0.1f, 1.0f);
  settings.m_bloom &= additional.m_BloomEnabled;
  settings.m_motionBlur = m_PostProcess_MotionBlurEnabled;
  RenderSettings& present = Renderer::Of(GetWorld()).m_settings;
  settings.m_timing = present.m_timing;
  present = settings;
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
