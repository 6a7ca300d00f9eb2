#include "client/game/match/legacy/PlayerInfo.h"

#include "base/events/GameplayEvents.h"
#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "client/game/match/legacy/PlayerBHV.h"
#include "client/game/vfx/rendering/GameCamera.h"
#include "engine/animation/Animator.h"
#include "engine/animation/FindBelow.h"
#include "engine/particles/Particles.h"
#include "engine/render/Line.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/assets/GlobalConfigsAsset.h"

namespace Zanter {

Ref<PlayerInfo> Utils::GetPlayerInfo(const Ref<Node>& object) { return object ? object->Find<PlayerInfo>() : nullptr; }

Ref<PlayerInfo> Utils::GetPlayerInfo(const PawnBase* pawn) {
  const auto* player = dynamic_cast<const PlayerBHV*>(pawn);
  return player ? player->PlayerBB().m_playerInfo : nullptr;
}

void PlayerInfo::Describe(Schema<PlayerInfo>& schema) { schema.Optional<&PlayerInfo::m_introCardTemplate>(); }

void PlayerInfo::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  Listen<&PlayerInfo::OnStartEntranceCinematic>(EventsContainer::Gameplay::StartEntranceCinematic);
  Listen<&PlayerInfo::OnStopEntranceCinematic>(EventsContainer::Gameplay::StopEntranceCinematic);
}

void PlayerInfo::Initialize(const SpawnInfoMessageData& spawnInfo) {
  Run(SetUp(spawnInfo.m_team, spawnInfo.m_deactivatePlayer));
}

bool PlayerInfo::IsLocalPlayer() const { return m_player && m_player->m_isLocalPlayer; }

Routine PlayerInfo::SetUp(uint8_t team, bool deactivate) {
  co_await EndOfFrame();
  m_hipsBone = FindBelow(GetNode(), "B_Hips");
  m_rightHandSocket = FindBelow(GetNode(), "B_Right_Hand");
  const Colour colour = CustomizationUtilities::RetrieveTeamColor(team);
  m_leftTrail = CreateTrail("B_Left_Foot", colour);
  m_rightTrail = CreateTrail("B_Right_Foot", colour);
  const Ref<Animator> animator = GetNode().Find<Animator>();
  m_leftFoot = animator->Find(BodyPart::LeftFoot);
  m_rightFoot = animator->Find(BodyPart::RightFoot);
  if (deactivate) GetNode().SetActive(false);
}

Ref<Node> PlayerInfo::CreateTrail(std::string_view bone, Colour colour) {
  const Ref<Node> foot = FindBelow(GetNode(), bone);
  if (!foot || !m_player || !m_player->Configs().m_TrailTemplate) return {};
  const Ref<Node> trail = GetWorld().Instantiate(m_player->Configs().m_TrailTemplate, {.m_parent = foot});
  trail->SetLocalPosition({0, 0, -0.05f});
  if (const Ref<Particles> particles = trail->Find<Particles>()) particles->SetColour(colour);
  if (const Ref<Trail> ribbon = trail->Find<Trail>()) {
    for (Colour& key : ribbon->m_colours) key = {colour.r, colour.g, colour.b, key.a};
  }
  return trail;
}

void PlayerInfo::OnStartEntranceCinematic() {
  if (!m_introCardTemplate) return;
  Destroy(m_introCard);
  const Node& model = GetNode();
  m_introCard = GetWorld().Instantiate(m_introCardTemplate);
  m_introCard->SetPosition(model.Position() + model.Up());
  m_introCard->SetRotation(Quat::AngleAxis(180, Vec3::Up) * model.Rotation());
  if (const Ref<Canvas> canvas = m_introCard->Find<Canvas>()) canvas->m_camera = GameCameraIn(GetWorld());
  m_introCard->Find<IIntroCard>()->Initialize(PlayerSpawnInfo().m_name, 0, PlayerSpawnInfo().m_profileID);
}

}  // namespace Zanter
