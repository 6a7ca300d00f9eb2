#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/event/Event.h"
#include "engine/math/Colour.h"
#include "engine/world/Routine.h"

#include <vector>

namespace Engine {
class Animator;
class Drawable;
class Label;
class Mesh;
class MeshCollider;
}  // namespace Engine

namespace Zanter {

/// Runs the teams' entrance cinematic in arenas of the ball mode. When the match starts, it gives the arena the
/// collision mesh of the match.
class ArenaEntrance : public ZanterBehaviour {
public:
  /// Subscribes to the events of the match.
  void Initialize();

  float m_pushingGateDuration = 10;  // seconds

  static void Describe(Schema<ArenaEntrance>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
  void OnMatchStarted();
  void OnEntranceStart() { Run(EntranceSequence()); }
  Routine EntranceSequence();

  Ref<MeshCollider> m_arenaCollider;
  Ref<Mesh> m_arenaGameplayCollision;
};

/// Lets a scene define what its objects do when the entrance and the match start.
class ArenaEntranceCues : public ZanterBehaviour {
public:
  static void Describe(Schema<ArenaEntranceCues>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnEntranceStart() { m_entranceStarted.Raise(); }
  void OnMatchStarted() { m_matchStarted.Raise(); }

  Event<> m_entranceStarted, m_matchStarted;
};

/// A neon strip. An animation controls its glow through the light intensity.
class ArenaEntranceNeon : public ZanterBehaviour {
public:
  void Init();
  void Flash();
  void UpdateNeonLight();

  static void Describe(Schema<ArenaEntranceNeon>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnUpdate(float) override { UpdateNeonLight(); }

  int32_t m_neonMaterialIndex = 3;
  float m_lightIntensity = 1;
  Ref<Animator> m_animator;
  Ref<Drawable> m_meshRenderer;
  Colour m_neonColor = Colour::White;
};

/// Flashes groups of neons one after another, in a loop, until the entrance ends.
class ArenaEntranceTunnel : public ZanterBehaviour {
public:
  struct NeonGroup {
    std::vector<Ref<ArenaEntranceNeon>> m_Neons;
    static void Describe(Schema<NeonGroup>& schema);
  };

  static void Describe(Schema<ArenaEntranceTunnel>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnStart() override;
  void OnEntranceEnd();
  Routine AnimateNeons();

  std::vector<NeonGroup> m_neonGroups;
  float m_delayBetweenNeons = 0.25f;
  std::vector<Ref<Node>> m_lightsToRemove;
  RoutineHandle m_neonAnimation;
};

/// Shows a countdown on a screen in the arena, then destroys its node.
class ArenaEntranceTvCountdown : public ZanterBehaviour {
public:
  static void Describe(Schema<ArenaEntranceTvCountdown>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnDestroying() override {}
  void OnStart() override { Run(CountDown()); }
  Routine CountDown();

  Ref<Animator> m_animator;
  Ref<Label> m_countdownText;
};

/// A gate that slides to its parent's origin and no longer blocks players from then on.
class ArenaEntranceWallPusher : public ZanterBehaviour {
public:
  void OnMoveWallPusher();

  static void Describe(Schema<ArenaEntranceWallPusher>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
  Routine Move(float duration);

  Ref<ArenaEntrance> m_arenaEntrance;  // if null, the component is searched among the parents
};

/// A wall that separates the teams until the match starts. Hidden during the entrance cinematic.
class ArenaEntranceWallSeparator : public ZanterBehaviour {
public:
  static void Describe(Schema<ArenaEntranceWallSeparator>&) {}

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnStart() override;
  void OnMatchStarted();
  void OnStartEntranceCinematic() { ShowRenderers(false); }
  void OnStopEntranceCinematic() { ShowRenderers(true); }
  void ShowRenderers(bool show);

  std::vector<Ref<Drawable>> m_meshRenderers;
};

}  // namespace Zanter
