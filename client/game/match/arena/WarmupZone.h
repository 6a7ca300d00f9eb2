#pragma once
#include "client/game/match/arena/BaseMapIngredient.h"

namespace Engine {
class Drawable;
}

namespace Zanter {

/// An area in the colour of its team, which is there during the warm-up only.
class WarmupZone : public BaseMapIngredient {
public:
  GameModeItemType TargetType() const override { return GameModeItemType::WarmupZone; }
  uint32_t TeamId() const { return m_TeamId; }
  void Activate() override;
  void Deactivate() override;
  static void Describe(Schema<WarmupZone>& schema);

private:
  uint32_t m_TeamId = 0;
  Ref<Drawable> m_Floor;
};

}  // namespace Zanter
