#include "client/game/vfx/effects/TrailsAndLights.h"

#include "engine/render/Light.h"
#include "engine/render/Line.h"

#include <algorithm>

namespace Zanter {

void TrailsAndLights::Collect(const Node& effect) {
  m_childrenTrailRenderers = effect.FindAll<Trail>();
  m_childrenLights = effect.FindAll<Light>();
  m_defaultStartTime.clear();
  for (const Ref<Trail>& trail : m_childrenTrailRenderers) m_defaultStartTime.push_back(trail->m_lifetime);
}

void TrailsAndLights::Start() const {
  for (size_t i = 0; i < m_childrenTrailRenderers.size(); ++i) {
    Trail& trail = *m_childrenTrailRenderers[i];
    trail.Clear();
    trail.GetNode().SetActive(true);
    trail.m_isEmitting = true;
    trail.m_lifetime = m_defaultStartTime[i];
  }
  for (const Ref<Light>& light : m_childrenLights) light->GetNode().SetActive(true);
}

void TrailsAndLights::Stop(float trailEndTime) const {
  for (const Ref<Trail>& trail : m_childrenTrailRenderers) {
    trail->m_isEmitting = false;
    if (trailEndTime >= 0) trail->m_lifetime = trailEndTime;
  }
  for (const Ref<Light>& light : m_childrenLights) light->GetNode().SetActive(false);
}

bool TrailsAndLights::IsEmitting() const {
  return std::ranges::any_of(m_childrenTrailRenderers, [](const Ref<Trail>& trail) { return trail->m_isEmitting; });
}

}  // namespace Zanter
