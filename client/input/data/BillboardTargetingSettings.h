#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Vec3.h"

namespace Zanter {
using namespace Engine;

/// How a player's aim finds others of a kind of pawn.
class BillboardTargetingSettings : public Asset {
public:
  Vec3 m_TargetOffset{0, 1.4f, 0};  // from a pawn's feet to where one looks

  static void Describe(Schema<BillboardTargetingSettings>& schema);
};

}  // namespace Zanter
