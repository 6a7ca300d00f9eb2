#pragma once
#include "base/core/ZanterBehaviour.h"

namespace Zanter {

class CameraSpline;

/// How the player's camera moves when a pawn spawns at the spawn point on the same node.
class SpawnPointView : public ZanterBehaviour {
public:
  /// The path along which the camera flies when a pawn spawns here. May be null.
  Ref<CameraSpline> SpawnCameraSpline() const { return m_SpawnCameraSpline; }

  static void Describe(Schema<SpawnPointView>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}

  Ref<CameraSpline> m_SpawnCameraSpline;
};

}  // namespace Zanter
