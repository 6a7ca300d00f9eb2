#pragma once
#include "shared/abilities/data/CollisionLayer.h"
#include "shared/pawn/core/BaseHandler.h"

#include <optional>

namespace Zanter {

/// Sets the collision layer of a pawn, which determines what it collides with. For a simulated pawn the layer comes
/// from the active physics phase, for all others from the server.
class PhysicHandler final : public BaseHandler {
public:
  HandlerID GetHandlerID() const override { return HandlerID::Physics; }
  HandlerUpdateType GetUpdateType() const override { return HandlerUpdateType::CommandTick; }

  void OnCommandTick(const GameTime& time, PawnContext& context) override;
  void LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick) override;
  using BaseHandler::LoadProtoState;

  /// Returns nullopt for an unknown value.
  static std::optional<int> CollisionLayerToLayerId(CollisionLayer layer);

private:
  void OnInitialize(PawnProto&) override {}
  void SetLayer(CollisionLayer layer);

  bool m_HasReportedLayer = false;
};

}  // namespace Zanter
