#include "client/root/GameOptionsTarget.h"

#include "client/game/audio/core/SoundController.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/startup/boot/Main.h"
#include "client/game/vfx/options/GraphicsOptionsManager.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "shared/ui_toolkit/data/ScreenType.h"

#include <algorithm>

namespace Zanter {

void GameOptionsTarget::SetVolume(Volume which, float percent) {
  const Ref<SoundControllerData> data = SoundController::EngineSounds();
  if (!data) return;
  switch (which) {
    case Volume::Main: return data->m_VolumeMainRTPC.SetGlobalValue(percent);
    case Volume::Ambiance: return data->m_VolumeAmbianceRTPC.SetGlobalValue(percent);
    case Volume::Music: return data->m_VolumeMusicRTPC.SetGlobalValue(percent);
    case Volume::Voice: return data->m_VolumeVoiceRTPC.SetGlobalValue(percent);
    case Volume::SFX: return data->m_VolumeSFXRTPC.SetGlobalValue(percent);
  }
}
void GameOptionsTarget::SetQualityLevel(int level) { Main::Instance->GraphicsOptionsManager()->SetQualityLevel(level); }
void GameOptionsTarget::SetVSync(int refreshes) {
  using enum GraphicsOptionsManager::VsyncOption;
  const int known = std::clamp(refreshes, int(VsyncDisabled), int(VsyncThirdRate));
  Main::Instance->GraphicsOptionsManager()->SetVSync(GraphicsOptionsManager::VsyncOption(known));
}
void GameOptionsTarget::SetMotionBlur(bool on) { Main::Instance->GraphicsOptionsManager()->SetMotionBlur(on); }
bool GameOptionsTarget::IsInMatch() const { return Main::Instance->ClientFlow().IsInMatch(); }

void GameOptionsTarget::ShowSubtitles(bool show) {
  ScreenManager& screens = *ScreenManager::Get();
  if (show == screens.IsScreenOpen(ScreenType::Subtitles)) return;
  show ? screens.OpenScreen(ScreenType::Subtitles) : screens.CloseScreen(ScreenType::Subtitles);
}

}  // namespace Zanter
