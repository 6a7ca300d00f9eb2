#pragma once
#include "client/pawn/core/BaseHandler.h"
#include "engine/math/Vec3.h"
#include "engine/object/Object.h"

namespace Zanter {
using namespace Engine;

class AnimationSettings;

/// Lets a skater's body move as the skater does. Clients add it to every pawn; a server's have no body.
class AnimationRequestHandler final : public BaseHandler {
public:
  HandlerID GetHandlerID() const override { return HandlerID::Animation; }
  HandlerUpdateType GetUpdateType() const override { return HandlerUpdateType::Update; }

  void OnUpdate(float deltaTime, PawnContext& context) override;
  void LoadProtoState(const ProtoStateMessageData& state, int32_t serverTick) override;
  using BaseHandler::LoadProtoState;

private:
  void OnInitialize(PawnProto& owner) override;

  Ref<AnimationSettings> m_AnimationSetting;
  Vec3 m_CurrentNormalizedVelocity, m_AnimationBlendVelocity;  // follows the movement, and how fast
  float m_CurrentSpeed = 0;                                    // from 0 to 1, as the server told it last
};

}  // namespace Zanter
