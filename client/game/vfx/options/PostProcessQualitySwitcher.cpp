#include "client/game/vfx/options/PostProcessQualitySwitcher.h"

#include "client/game/vfx/options/GraphicsOptionsManager.h"
#include "engine/render/Camera.h"
#include "engine/world/World.h"

namespace Zanter {

void PostProcessQualitySwitcher::OnStart() {
  m_camera = GetNode().Find<Camera>();
  if (m_camera) m_Volume = m_camera->m_postProcessing;
  if (auto* manager = GetWorld().Get<GraphicsOptionsManager>()) manager->RegisterPostProcessQualitySwitcher(*this);
}

void PostProcessQualitySwitcher::OnDestroying() {
  if (auto* manager = GetWorld().Get<GraphicsOptionsManager>()) manager->UnRegisterPostProcessQualitySwitcher(*this);
}

void PostProcessQualitySwitcher::Switch(bool on) {
  if (m_camera) m_camera->m_postProcessing = on ? m_Volume : nullptr;
}

}  // namespace Zanter
