#pragma once
#include "client/root/devtools/scene/SceneTool.h"
#include "engine/canvas/text/Label.h"
#include "engine/object/Node.h"

namespace Zanter {

class NPCSpawner;
class PawnProto;

/// Logs the buttons and sticks that are used on a gamepad.
class TestControls : public SceneTool {
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void OnUpdate(float deltatime) override;

  uint32_t m_held = 0;  // one bit for each button
};

/// Creates copies of its templates in a grid, using the templates in turn.
class ObjectGridSpawner : public SceneTool {
public:
  std::vector<Ref<Node>> m_ObjectsToSpawn;
  uint32_t m_ObjectCountX = 2, m_ObjectCountZ = 2;
  float m_StepDistanceX = 1, m_StepDistanceZ = 1;

  void SpawnObjectsOnGrid() const;

  static void Describe(Schema<ObjectGridSpawner>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnStart() override { SpawnObjectsOnGrid(); }
};

/// Panel with debug information about one pawn.
class ObjectDebugComponent : public SceneTool {
public:
  PawnProto* m_owner = nullptr;

  void SetTextString(std::string_view text) { m_text->SetText(std::string(text)); }
  void SetActive(bool isShown) { GetNode().SetActive(isShown); }
  /// Reduces the text to a dot, or restores its size.
  void Minimize();

  static void Describe(Schema<ObjectDebugComponent>& schema);

private:
  Ref<Label> m_text;
  bool m_minimized = false;
};

/// Stores the templates of the panels with debug information.
class ObjectDebugManager : public SceneTool {
public:
  Ref<Node> m_CanvasTemplate;
  Ref<ObjectDebugComponent> m_PanelTemplate;

  static void Describe(Schema<ObjectDebugManager>& schema);
};

/// Lets events in an animation clip start an effect on its node.
class PlaytestAnimationEventHandler : public SceneTool {
public:
  /// Destroys the effect after the duration of its longest particle system.
  void LaunchParticleSystem(Ref<Node> effectTemplate);

  static void Describe(Schema<PlaytestAnimationEventHandler>& schema);

private:
  Routine DestroyAfter(Ref<Node> effect, float seconds);
};

// Level designers' notes, which the game doesn't read.

class TestLevelDesignTeleport : public SceneTool {
public:
  Ref<Node> m_DestinationObject;
  std::vector<Ref<NPCSpawner>> m_NPCSpawnersToActivate, m_NPCSpawnersToDeactivate;

  static void Describe(Schema<TestLevelDesignTeleport>& schema);
};

class VisualizeMeshNormals : public SceneTool {
public:
  float m_normalLength = 0.05f;

  static void Describe(Schema<VisualizeMeshNormals>& schema);
};

}  // namespace Zanter
