#pragma once
#include "shared/pawn/core/BaseHandler.h"

namespace Zanter {

/// Fires hub events when the server has changed the health of a pawn, or the stamina or mana of the player's own pawn.
class UIDataHandler final : public BaseHandler {
public:
  HandlerUpdateType GetUpdateType() const override { return HandlerUpdateType::None; }
  HandlerID GetHandlerID() const override { return HandlerID::UI; }
  using BaseHandler::LoadProtoState;
  void LoadProtoState(const ProtoStateMessageData& state, int32_t serverTick) override;
  void LoadProtoState(const ProtoStateLocalMessageData& state, int32_t serverTick,
                      const PawnPredictionContext&) override;

private:
  void OnInitialize(PawnProto&) override {}
  // The last values that were reported. Negative at first, so that players who take over a dead skater see it.
  float m_HealthValue = -1, m_StaminaValue = -1, m_ManaValue = -1;
};

}  // namespace Zanter
