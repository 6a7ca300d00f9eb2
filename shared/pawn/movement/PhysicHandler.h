#pragma once
#include "shared/abilities/data/CollisionLayer.h"
#include "shared/pawn/core/BaseHandler.h"

#include <optional>

namespace Zanter {

/// Puts a pawn on the layer that decides what it runs into: by its phases where it is simulated, else by the server's
/// word.
class PhysicHandler final : public BaseHandler {
public:
  HandlerID GetHandlerID() const override { return HandlerID::Physics; }
  HandlerUpdateType GetUpdateType() const override { return HandlerUpdateType::CommandTick; }

  void OnCommandTick(const GameTime& time, PawnContext& context) override;
  void LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick) override;
  using BaseHandler::LoadProtoState;

  /// None for a value that nobody knows.
  static std::optional<int> CollisionLayerToLayerId(CollisionLayer layer);

private:
  void OnInitialize(PawnProto&) override {}
  void SetLayer(CollisionLayer layer);

  bool m_HasReportedLayer = false;
};

}  // namespace Zanter
