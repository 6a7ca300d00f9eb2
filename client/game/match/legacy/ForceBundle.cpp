#include "client/game/match/legacy/ForceBundle.h"

#include "base/debug/DebugPanel.h"
#include "base/logging/Logs.h"
#include "client/game/match/root/GameManager.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void PlayerForceBundle::Register(Body& body) const {
  GameManager* match = body.GetWorld().Get<GameManager>();
  if (!match) return Logs::LogError(Logs::Cat::GS, "PlayerForceBundle:Register, GameManager is null.");
  for (const CommonFactorParams* params : Params()) match->Forces().RegisterForceEvaluator(body, *params);
}

void PlayerForceBundle::UnRegister(const Body& body) const {
  if (GameManager* match = body.GetWorld().Get<GameManager>()) match->Forces().UnRegisterForceEvaluator(body);
}

void PlayerForceBundle::DebugPanelUpdate(const Body& body) const {
  DebugPanel::Log("RigidBody:", body.GetNode().Name(), body.IsSleeping() ? "Sleeping" : "");
}

std::vector<const CommonFactorParams*> PlayerForceBundle::Params() const {
  std::vector<const CommonFactorParams*> all;
  for (const auto& params : m_WindParams) all.push_back(&params);
  for (const auto& params : m_GravityParams) all.push_back(&params);
  for (const auto& params : m_JumpParams) all.push_back(&params);
  for (const auto& params : m_BoostParams) all.push_back(&params);
  return all;
}

const CommonFactorParams* PlayerForceBundle::GetParamsByEnumID(ForceIDs id) const {
  for (const CommonFactorParams* params : Params()) {
    if (params->m_UniqueID == int32_t(id)) return params;
  }
  return nullptr;
}

void PlayerForceBundle::Describe(Schema<PlayerForceBundle>& schema) {
  using T = PlayerForceBundle;
  schema.Fields<&T::m_WindParams, &T::m_GravityParams, &T::m_JumpParams, &T::m_BoostParams>();
}

}  // namespace Zanter
