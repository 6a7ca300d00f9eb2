#include "client/game/vfx/options/PostProcessQualitySwitcher.h"

#include "client/game/startup/boot/Main.h"
#include "client/game/vfx/options/GraphicsOptionsManager.h"
#include "engine/render/Camera.h"

namespace Zanter {

GraphicsOptionsManager* PostProcessQualitySwitcher::Manager() {
  return Main::Instance ? Main::Instance->GraphicsOptionsManager().Get() : nullptr;
}

void PostProcessQualitySwitcher::OnStart() {
  m_camera = GetNode().Find<Camera>();
  if (m_camera) m_Volume = m_camera->m_effects;
  if (GraphicsOptionsManager* manager = Manager()) manager->RegisterPostProcessQualitySwitcher(*this);
}

void PostProcessQualitySwitcher::OnDestroying() {
  if (GraphicsOptionsManager* manager = Manager()) manager->UnRegisterPostProcessQualitySwitcher(*this);
}

void PostProcessQualitySwitcher::Switch(bool on) {
  if (m_camera) m_camera->m_effects = on ? m_Volume : nullptr;
}

}  // namespace Zanter
