#include "client/root/devtools/scene/SceneTools.h"

#include "base/logging/Logs.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/input/Input.h"
#include "engine/particles/Particles.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/match/spawning/NPCSpawner.h"

namespace Zanter {

void ObjectGridSpawner::Describe(Schema<ObjectGridSpawner>& schema) {
  using T = ObjectGridSpawner;
  schema
      .Fields<&T::m_ObjectsToSpawn, &T::m_ObjectCountX, &T::m_ObjectCountZ, &T::m_StepDistanceX, &T::m_StepDistanceZ>();
}

void ObjectDebugComponent::Describe(Schema<ObjectDebugComponent>& schema) {
  schema.Fields<&ObjectDebugComponent::m_text>().Calls<&ObjectDebugComponent::Minimize>();
}

void ObjectDebugManager::Describe(Schema<ObjectDebugManager>& schema) {
  schema.Fields<&ObjectDebugManager::m_CanvasTemplate, &ObjectDebugManager::m_PanelTemplate>();
}

void PlaytestAnimationEventHandler::Describe(Schema<PlaytestAnimationEventHandler>& schema) {
  schema.Calls<&PlaytestAnimationEventHandler::LaunchParticleSystem>();
}

void TestLevelDesignTeleport::Describe(Schema<TestLevelDesignTeleport>& schema) {
  using T = TestLevelDesignTeleport;
  schema.Fields<&T::m_DestinationObject, &T::m_NPCSpawnersToActivate, &T::m_NPCSpawnersToDeactivate>();
}

void VisualizeMeshNormals::Describe(Schema<VisualizeMeshNormals>& schema) {
  schema.Fields<&VisualizeMeshNormals::m_normalLength>();
}

void TestControls::OnUpdate(float) {
  using enum Element;
  const Input& input = *GetWorld().Get<Input>();
  const auto echo = [](std::string_view line) { Logs::LogInfo(Logs::Cat::CCC, "{0}", line); };

  constexpr std::pair<Element, std::string_view> Buttons[] = {{PadX, "XButton"},
                                                              {PadA, "AButton"},
                                                              {PadB, "BButton"},
                                                              {PadY, "YButton"},
                                                              {PadLeftShoulder, "LButton"},
                                                              {PadRightShoulder, "RButton"},
                                                              {PadSelect, "SelectButton"},
                                                              {PadStart, "StartButton"}};
  const uint32_t before = std::exchange(m_held, 0);
  for (uint32_t bit = 1; const auto& [button, name] : Buttons) {
    if (input.Value(button) != 0) m_held |= bit;
    if (m_held & ~before & bit) echo(name);
    bit <<= 1;
  }

  const auto axis = [&](float value, std::string_view low, std::string_view high) {
    if (std::abs(value) >= 0.5f) echo(value < 0 ? low : high);
  };
  axis(input.Value(PadLeftX), "LSLeft", "LSRight");
  axis(input.Value(PadLeftY), "LSDown", "LSUp");
  axis(input.Value(PadRightX), "RSLeft", "RSRight");
  axis(input.Value(PadRightY), "RSDown", "RSUp");
  axis(input.Value(PadRight) - input.Value(PadLeft), "DPadLeft", "DPadRight");
  axis(input.Value(PadUp) - input.Value(PadDown), "DPadDown", "DPadUp");
  axis(input.Value(PadLeftTrigger), "", "LTrigger");
  axis(input.Value(PadRightTrigger), "", "RTrigger");
}

void ObjectGridSpawner::SpawnObjectsOnGrid() const {
  if (m_ObjectsToSpawn.empty()) return;
  const Pose grid = GetNode().WorldPose();
  size_t made = 0;
  for (uint32_t row = 0; row < m_ObjectCountZ; ++row) {
    for (uint32_t column = 0; column < m_ObjectCountX; ++column) {
      const Pose pose = grid * Pose{{float(column) * m_StepDistanceX, 0, float(row) * m_StepDistanceZ}};
      GetWorld().Instantiate(m_ObjectsToSpawn[made++ % m_ObjectsToSpawn.size()],
                             {.m_pose = Pose{pose.m_position, grid.m_rotation}});
    }
  }
}

void ObjectDebugComponent::Minimize() {
  m_minimized = !m_minimized;
  RectTransform& text = *m_text->GetNode().Find<RectTransform>();
  text.m_size = {10, 10};
  text.m_fitWidth = text.m_fitHeight = !m_minimized;
}

void PlaytestAnimationEventHandler::LaunchParticleSystem(Ref<Node> effectTemplate) {
  const Ref<Node> effect = effectTemplate ? GetWorld().Instantiate(effectTemplate, {.m_parent = &GetNode()}) : nullptr;
  if (!effect) return Log(LogKind::Error, "Animation Event Handler - failed to instanciate a ParticleSystem");
  const auto systems = effect->FindAll<Particles>();
  if (systems.empty()) Log(LogKind::Error, "Animation Event Handler - No ParticleSystem found");
  float lifetime = 0;
  for (const Ref<Particles>& system : systems) lifetime = Max(lifetime, system->m_duration);
  Run(DestroyAfter(effect, lifetime));
}

Routine PlaytestAnimationEventHandler::DestroyAfter(Ref<Node> effect, float seconds) {
  if (seconds > 0) co_await Seconds(seconds);
  Destroy(effect);
}

}  // namespace Zanter
