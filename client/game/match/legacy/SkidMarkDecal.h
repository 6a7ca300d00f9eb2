#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/math/Vec3.h"
#include "engine/world/Routine.h"

namespace Zanter {

class PlayerBHV;

/// Leaves skid marks under the skates of a PlayerBHV (a player of the ball mode) during hard braking. A component of
/// the player's model. The marks remain until the scene is unloaded.
class SkidMarkDecal : public ZanterBehaviour {
public:
  static constexpr int _maxInstancesPerSkid = 50;  // frames

  static void Describe(Schema<SkidMarkDecal>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnDestroying() override {}
  void OnStart() override;
  void OnUpdate(float deltatime) override;
  Routine DrawDecal();
  void PlaceDecal(Vec3 position) const;

  Ref<Node> m_Decal;  // template

  Ref<PlayerBHV> _playerBHV;
  Vec3 _leftSkatePrevPos, _rightSkatePrevPos;
  RoutineHandle _drawDecalCoroutine;
  Ref<Node> _decalContainer;
};

}  // namespace Zanter
