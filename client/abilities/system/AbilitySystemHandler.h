#pragma once
#include "client/abilities/data/AbilityTags.h"
#include "client/abilities/data/GameplayAttributeDefinitions.h"
#include "client/pawn/core/BaseHandler.h"

namespace Zanter {

class PawnSettings;

/// What a pawn can do and how it is: its resources and its tags.
class AbilitySystemHandler final : public BaseHandler {
public:
  HandlerID GetHandlerID() const override { return HandlerID::AbilitySystem; }
  HandlerUpdateType GetUpdateType() const override { return HandlerUpdateType::CommandTick; }

  GameplayAttributes& Attributes() { return m_Attributes; }
  const GameplayAttributes& Attributes() const { return m_Attributes; }
  AbilityTags CurrentTags() const { return m_AbilityTags; }
  /// Abilities that raise one of these can't start.
  AbilityTags LockedTags() const { return m_LockedAbilityTags; }

  /// The first ability that ran on the server but not in the prediction of the same tick: its place in the table, or
  /// -1.
  int32_t EvaluateRollbackingAbility(const ProtoStateLocalMessageData& server,
                                     const ProtoStateLocalMessageData& predicted) const;

  void FillProtoState(ProtoStateLocalMessageData& state) const override;
  void FillProtoState(ProtoStateMessageData& state) const override;
  void LoadProtoState(const ProtoStateLocalMessageData& state, int32_t serverTick,
                      const PawnPredictionContext& prediction) override;
  void LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick) override;
  using BaseHandler::LoadProtoState;

private:
  void OnInitialize(PawnProto& owner) override;
  void LoadAttributes(const ProtoStateMessageData& state);
  /// Whether this character has the resource; others keep what they held.
  bool Uses(GameplayAttributeType type) const;

  const PawnSettings* m_PawnSettings = nullptr;
  GameplayAttributes m_Attributes;
  AbilityTags m_AbilityTags = AbilityTags::None, m_LockedAbilityTags = AbilityTags::None;
};

}  // namespace Zanter
