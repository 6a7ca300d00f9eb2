#include "client/game/match/legacy/SkidMarkDecal.h"

#include "base/utils/TransformDeepChildExtension.h"
#include "client/game/match/legacy/PlayerBHV.h"
#include "client/game/match/legacy/PlayerInfo.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void SkidMarkDecal::OnStart() {
  if (const Ref<PlayerInfo> info = GetNode().Find<PlayerInfo>()) _playerBHV = info->m_player;
  _decalContainer = GetWorld().Create(GetNode().Name() + "_SkidMarkDecals");
}

void SkidMarkDecal::OnUpdate(float) {
  if (!_playerBHV) return;
  const float speed = _playerBHV->GetVelocity().Length();
  if (_playerBHV->Acceleration() >= -10 || speed <= 2 || speed >= 10) return _drawDecalCoroutine.Stop();
  if (!_drawDecalCoroutine) _drawDecalCoroutine = Run(DrawDecal());
}

Routine SkidMarkDecal::DrawDecal() {
  constexpr float InLine = 0.9238795f;  // cosine of 22.5 degrees
  for (int step = 0; step < _maxInstancesPerSkid; ++step) {
    co_await EndOfFrame();
    const Node* leftFoot = TransformDeepChildExtension::FindDeepChild(GetNode(), "B_Left_Foot");
    const Node* rightFoot = TransformDeepChildExtension::FindDeepChild(GetNode(), "B_Right_Foot");
    if (!leftFoot || !rightFoot || !_playerBHV) co_return;
    const Vec3 left = leftFoot->Position();
    const bool goesOn = Dot(_leftSkatePrevPos.Normalized(), left) * left.Length() > InLine;
    const auto mark = [&](Vec3 skate, Vec3& before) {
      if (goesOn && before != Vec3::Zero) PlaceDecal(Lerp(skate, before, 0.5f));
      PlaceDecal(before = skate);
    };
    mark(left, _leftSkatePrevPos);
    mark(rightFoot->Position(), _rightSkatePrevPos);
  }
}

void SkidMarkDecal::PlaceDecal(Vec3 position) const {
  const Ref<Node> decal = GetWorld().Instantiate(m_Decal, {.m_parent = _decalContainer});
  decal->SetPosition(decal->Position() + position);
  decal->SetRotation(decal->Rotation() * _playerBHV->PlayerRotation());
}

void SkidMarkDecal::Describe(Schema<SkidMarkDecal>& schema) { schema.Fields<&SkidMarkDecal::m_Decal>(); }

}  // namespace Zanter
