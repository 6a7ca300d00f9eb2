#include "client/game/match/show/ArenaEntrance.h"

#include "base/events/GameplayEvents.h"
#include "base/logging/Logs.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/match/show/CameraDirector.h"
#include "client/game/startup/boot/DataManager.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/text/Label.h"
#include "engine/geometry/Mesh.h"
#include "engine/physics/Collider.h"
#include "engine/render/Material.h"
#include "engine/render/Model.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

using MatchEvents = EventsContainer::Gameplay;
constexpr NameId FlashTrigger = "Flash", EmissionColor = "_EmissionColor";

bool SkipsEntranceCutscene(const World& world) {
  const auto* data = world.Get<DataManager>();
  return data && data->m_lastServerArenaStartConfig.m_skipEntranceCutscene;
}

bool IsOnlyWatching(const World& world) {
  auto* match = world.Get<GameManager>();
  return match && (match->m_IsLocalPlayerDrone || match->ReplayManager().IsPlayingFileReplay());
}

}  // namespace

// ArenaEntrance

void ArenaEntrance::Describe(Schema<ArenaEntrance>& schema) {
  using T = ArenaEntrance;
  schema.Fields<&T::m_pushingGateDuration>().Optional<&T::m_arenaCollider, &T::m_arenaGameplayCollision>();
  schema.Calls<&T::Initialize>();
}

void ArenaEntrance::Initialize() {
  StopListening();  // prevents double subscriptions if the arena is initialized again
  Listen<&ArenaEntrance::OnMatchStarted>(MatchEvents::MatchStarted);
  Listen<&ArenaEntrance::OnEntranceStart>(MatchEvents::EntranceStart);
}

void ArenaEntrance::OnMatchStarted() {
  if (m_arenaCollider && m_arenaGameplayCollision) m_arenaCollider->SetMesh(m_arenaGameplayCollision);
}

Routine ArenaEntrance::EntranceSequence() {
  const Ref<CameraDirector> director = CameraDirector::Instance;
  if (!director || SkipsEntranceCutscene(GetWorld()) || IsOnlyWatching(GetWorld())) co_return;
  MatchEvents::FireStartEntranceCinematic();
  co_await Seconds(director->EntranceDuration());
  MatchEvents::FireStopEntranceCinematic();
}

// ArenaEntranceCues

void ArenaEntranceCues::Describe(Schema<ArenaEntranceCues>& schema) {
  schema.Fields<&ArenaEntranceCues::m_entranceStarted, &ArenaEntranceCues::m_matchStarted>();
}

void ArenaEntranceCues::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  Listen<&ArenaEntranceCues::OnEntranceStart>(MatchEvents::EntranceStart);
  Listen<&ArenaEntranceCues::OnMatchStarted>(MatchEvents::MatchStarted);
}

// ArenaEntranceNeon

void ArenaEntranceNeon::Describe(Schema<ArenaEntranceNeon>& schema) {
  using T = ArenaEntranceNeon;
  schema.Fields<&T::m_neonMaterialIndex, &T::m_lightIntensity>().Calls<&T::Flash>();
}

void ArenaEntranceNeon::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1000);
  Init();
}

void ArenaEntranceNeon::Init() {
  m_animator = GetNode().Find<Animator>();
  m_meshRenderer = GetNode().Find<Model>();
  const ShaderValue* emission = m_meshRenderer->GetMaterial(m_neonMaterialIndex)->Values().Find(EmissionColor);
  if (const auto* colour = std::get_if<Colour>(emission)) m_neonColor = *colour;
}

void ArenaEntranceNeon::Flash() { m_animator->Set(FlashTrigger, 1); }
void ArenaEntranceNeon::UpdateNeonLight() { m_meshRenderer->SetValue(EmissionColor, m_neonColor * m_lightIntensity); }

// ArenaEntranceTunnel

void ArenaEntranceTunnel::NeonGroup::Describe(Schema<NeonGroup>& schema) { schema.Fields<&NeonGroup::m_Neons>(); }

void ArenaEntranceTunnel::Describe(Schema<ArenaEntranceTunnel>& schema) {
  using T = ArenaEntranceTunnel;
  schema.Fields<&T::m_neonGroups, &T::m_delayBetweenNeons, &T::m_lightsToRemove>();
}

void ArenaEntranceTunnel::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, true);
  Listen<&ArenaEntranceTunnel::OnEntranceEnd>(MatchEvents::EntranceEnd);
  // Players who join late, or whose game freezes for a second, never see the end of the entrance.
  Listen<&ArenaEntranceTunnel::OnEntranceEnd>(MatchEvents::MatchStarted);
}

void ArenaEntranceTunnel::OnStart() {
  const auto lacksNeon = [](const NeonGroup& group) {
    return std::ranges::count(group.m_Neons, Ref<ArenaEntranceNeon>());
  };
  if (std::ranges::any_of(m_neonGroups, lacksNeon)) {
    return Logs::LogWarning(Logs::Cat::GAMEPLAY, "ArenaEntranceTunnel not setup correctly, Referenced neons are null.");
  }
  m_neonAnimation = Run(AnimateNeons());
}

Routine ArenaEntranceTunnel::AnimateNeons() {
  for (size_t group = 0; !m_neonGroups.empty(); group = (group + 1) % m_neonGroups.size()) {
    for (const Ref<ArenaEntranceNeon>& neon : m_neonGroups[group].m_Neons) neon->Flash();
    co_await Seconds(m_delayBetweenNeons);
  }
}

void ArenaEntranceTunnel::OnEntranceEnd() {
  for (const Ref<Node>& light : m_lightsToRemove) {
    if (light) light->SetActive(false);
  }
  m_neonAnimation.Stop();
}

// ArenaEntranceTvCountdown

void ArenaEntranceTvCountdown::Describe(Schema<ArenaEntranceTvCountdown>& schema) {
  schema.Fields<&ArenaEntranceTvCountdown::m_animator, &ArenaEntranceTvCountdown::m_countdownText>();
}

Routine ArenaEntranceTvCountdown::CountDown() {
  static constexpr std::pair<const char*, float> Steps[] = {{"3", 0.9f}, {"2", 1.3f}, {"1", 1.3f}};
  for (const auto& [text, seconds] : Steps) {
    m_countdownText->SetText(text);
    co_await Seconds(seconds);
    m_animator->Set(FlashTrigger, 1);
    co_await Seconds(0.1f);
  }
  m_countdownText->SetText("GO!");
  co_await Seconds(1.4f);
  Destroy(GetNode());
}

// ArenaEntranceWallPusher

void ArenaEntranceWallPusher::Describe(Schema<ArenaEntranceWallPusher>& schema) {
  schema.Optional<&ArenaEntranceWallPusher::m_arenaEntrance>().Calls<&ArenaEntranceWallPusher::OnMoveWallPusher>();
}

void ArenaEntranceWallPusher::OnMoveWallPusher() {
  if (!m_arenaEntrance) m_arenaEntrance = GetNode().Find<ArenaEntrance>(In::Parents);
  if (m_arenaEntrance) Run(Move(m_arenaEntrance->m_pushingGateDuration));
}

Routine ArenaEntranceWallPusher::Move(float duration) {
  const Vec3 start = GetNode().LocalPose().m_position;
  for (float elapsed = 0; elapsed < duration;) {
    elapsed += GetWorld().GetTime().Delta();
    GetNode().SetLocalPosition(Lerp(start, Vec3::Zero, elapsed / duration));
    co_await NextFrame();
  }
  GetNode().SetLocalPosition(Vec3::Zero);
  co_await Seconds(0.1f);
  if (const Ref<BoxCollider> collider = GetNode().Find<BoxCollider>()) collider->SetEnabled(false);
}

// ArenaEntranceWallSeparator

void ArenaEntranceWallSeparator::OnAwake(ZanterBehaviourRegister& rbr) {
  using T = ArenaEntranceWallSeparator;
  rbr.Set(this, true);
  Listen<&T::OnMatchStarted>(MatchEvents::MatchStarted);
  Listen<&T::OnStartEntranceCinematic>(MatchEvents::StartEntranceCinematic);
  Listen<&T::OnStopEntranceCinematic>(MatchEvents::StopEntranceCinematic);
}

void ArenaEntranceWallSeparator::OnStart() {
  m_meshRenderers = GetNode().FindAll<Drawable>();
  ShowRenderers(true);
  if (const Ref<MeshCollider> collider = GetNode().Find<MeshCollider>()) collider->SetEnabled(true);
}

void ArenaEntranceWallSeparator::OnMatchStarted() { Destroy(GetNode()); }

void ArenaEntranceWallSeparator::ShowRenderers(bool show) {
  for (const Ref<Drawable>& renderer : m_meshRenderers) renderer->SetEnabled(show);
}

}  // namespace Zanter
