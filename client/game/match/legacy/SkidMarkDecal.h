#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/math/Vec3.h"
#include "engine/world/Routine.h"

namespace Zanter {

class PlayerBHV;

/// On the model of a PlayerBHV: his skates leave marks while he brakes hard. They stay as long as the scene.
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

  Ref<Node> m_Decal;  // a template

  Ref<PlayerBHV> _playerBHV;
  Vec3 _leftSkatePrevPos, _rightSkatePrevPos;
  Running _drawDecalCoroutine;
  Ref<Node> _decalContainer;
};

}  // namespace Zanter
