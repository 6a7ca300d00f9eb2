#pragma once
#include "shared/match/arena/BaseMapIngredient.h"

namespace Zanter {

/// A team's area that exists only during the warm-up.
class WarmupZone : public BaseMapIngredient {
public:
  GameModeItemType TargetType() const override { return GameModeItemType::WarmupZone; }
  uint32_t TeamId() const { return m_TeamId; }
  static void Describe(Schema<WarmupZone>& schema);

private:
  void OnSwitched(bool isActivated) override;

  uint32_t m_TeamId = 0;
};

}  // namespace Zanter
