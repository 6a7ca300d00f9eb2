/*
 * Turns the networked state of each type of projectile into what the player sees and hears.
 * Activation borrows a visual and places it, updates move it and play effects when the state has
 * changed, and deactivation resets the slot and releases the visual. A pool may have no visual to
 * lend, so the handlers check for null before they touch it. The remembered state must return to
 * its first value on deactivation, because the slot is used again for later projectiles.
 */
#include "client/game/abilities/projectiles/ProjectileKinds.h"

#include "base/utils/Utils.h"
#include "client/game/abilities/view/Telegraph.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "client/game/vfx/effects/CollisionSurfaces.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/world/World.h"
#include "shared/pawn/core/ISimulationWorld.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnUtils.h"

namespace Zanter {
namespace {

/// Keeps the rotation if the direction is zero.
void LookAlong(Node& visual, Vec3 direction) {
  if (direction != Vec3::Zero) visual.SetRotation(Quat::LookRotation(direction));
}

/// The impact mark points away from the surface that was hit. Its sound and its particles depend on that surface.
void TakeSurface(const Node& mark) {
  constexpr float Around = 0.2f;  // metres
  World& world = *mark.GetWorld();
  // The ray starts 0.2 m in front of the mark and runs back 0.4 m, so it ends 0.2 m behind it. A
  // ray from the mark itself could miss a surface that the mark touches or has sunk into.
  const auto hit = GroundSurface::Cast(world, {mark.Position() + mark.Forward() * Around, -mark.Forward()}, 2 * Around);
  if (!hit) return;
  const auto& surface = CollisionSurfaceTypeMap::GetValue(world, Utils::GetCollisionSurfaceTypeAtCol(*hit));
  surface.m_SoundSwitchValue.SetSwitch(mark.Find<Tessaryn::Sound::SoundEmitter>());
  surface.ThrowUp(world, hit->m_point);
}

// Switches the item in the first-person and the third-person visual, so both agree whichever is
// shown. The pawn may be null, because the owner may not be known.
void ShowRightHandItem(const PawnProto* pawn, bool show) {
  if (!pawn) return;
  for (const POV pov : {POV::FirstPerson, POV::ThirdPerson}) {
    if (const Ref<Node>& item = pawn->ProtoBB().Visual(pov).m_RightHandItem) item->SetActive(show);
  }
}

}  // namespace

// SimpleProjectile

void SimpleProjectile::OnActivated(const SimpleProjectileMessageData& state) {
  Node* visual = RequestVisual(state.m_PoolID);
  if (!visual) return;
  // Otherwise, its first effect would play at the place where the visual was used last.
  visual->SetPosition(state.m_Position);
  LookAlong(*visual, state.m_Direction);
  Play(ProjectileEventType::OnStart);
}

void SimpleProjectile::OnUpdated(const SimpleProjectileMessageData& state) {
  // Repeated with every update, because the owner's pawn may appear later than the projectile.
  ResolveOwner(state.m_OwnerNetworkID);
  if (!Visual()) return;
  LookAlong(*Visual(), state.m_Direction);
  Visual()->SetPosition(state.m_Position);
}

// AoEZoneProjectile

void AoEZoneProjectile::OnActivated(const AoEZoneProjectileMessageData& state) {
  Node* visual = RequestVisual(state.m_PoolID);
  if (!visual) return;
  visual->SetPosition(state.m_Position);
  const Ref<TelegraphComponent> telegraph = visual->Find<TelegraphComponent>();
  const ISimulationWorld* match = visual->GetWorld()->Get<ISimulationWorld>();
  if (!telegraph || !match) return;
  // Looks up the pawn without storing it. ResolveOwner would store it, then return false in the
  // first OnUpdated, and OnStart would not be played.
  const PawnProto* owner = FindPawn(state.m_OwnerNetworkID);
  telegraph->Initialize(match->Tables().ResolveProjectileData(state.m_ProjectileID),
                        owner ? owner->GetTeamId() : TelegraphComponent::UnknownTeam);
}

void AoEZoneProjectile::OnUpdated(const AoEZoneProjectileMessageData& state) {
  if (!Visual()) return;
  if (ResolveOwner(state.m_OwnerNetworkID)) Play(ProjectileEventType::OnStart);
  Visual()->SetPosition(state.m_Position);
  if (state.m_CurrentAoEZoneState != m_CurrentAoEZoneState) {
    Enter(state.m_CurrentAoEZoneState);
    StopTelegraph(state.m_CurrentAoEZoneState);
  }
  // Must come after Enter, which reads the member as the previous state.
  m_CurrentAoEZoneState = state.m_CurrentAoEZoneState;
}

void AoEZoneProjectile::Enter(AoEZoneState state) const {
  switch (state) {
    case AoEZoneState::Arming: return;
    case AoEZoneState::Active: return Play(ProjectileEventType::Looping);
    case AoEZoneState::Triggered:
      // An update can go from Arming straight to Triggered. The loop of the skipped Active state
      // is then played first, followed by the trigger. Coming from Active, only the trigger is
      // played.
      if (m_CurrentAoEZoneState == AoEZoneState::Arming) Play(ProjectileEventType::Looping);
      return Play(ProjectileEventType::EventTriggered);
    case AoEZoneState::TimedOut: return Play(ProjectileEventType::OnEnd);
  }
}

// Arming and Active leave the telegraph alone.
void AoEZoneProjectile::StopTelegraph(AoEZoneState reason) const {
  const Ref<TelegraphComponent> telegraph = Visual()->Find<TelegraphComponent>();
  if (!telegraph) return;
  if (reason == AoEZoneState::Triggered) telegraph->OnZoneTriggered();
  if (reason == AoEZoneState::TimedOut) telegraph->RequestStop();
}

void AoEZoneProjectile::OnDeactivated() {
  m_CurrentAoEZoneState = AoEZoneState::Arming;
  // Must come before Release, after which there is no visual to search.
  if (const auto telegraph = Visual() ? Visual()->Find<TelegraphComponent>() : nullptr) telegraph->Finish();
  Release();
}

// BoomerangProjectile

void BoomerangProjectile::OnActivated(const BoomerangProjectileMessageData& state) {
  Node* visual = RequestVisual(state.m_PoolID);
  // Resolved already here, because the direction of the throw and the item in the hand depend on
  // the owner.
  ResolveOwner(state.m_OwnerNetworkID);
  if (!visual) return;
  if (const PawnProto* owner = Owner()) LookAlong(*visual, owner->m_ControlInput.m_CameraForward);
  // Null for a visual without an animator, which OnUpdated then moves by position instead.
  m_Animator = visual->Find<Animator>();
  // The sword is in the air.
  if (state.m_PoolID == NetworkedTemplatePoolID::SwordThrow) ShowRightHandItem(Owner(), false);
}

void BoomerangProjectile::OnUpdated(const BoomerangProjectileMessageData& state) {
  if (!Visual()) return;
  ResolveOwner(state.m_OwnerNetworkID);
  // A skater who strikes before the thrown sword is back still needs one in the hand.
  if (Owner() && Owner()->HasAllTags(AbilityTags::Attacking)) ShowRightHandItem(Owner(), true);
  // An animated visual is placed once, at the start of the throw in Animate, and its clips do the
  // rest.
  if (!m_Animator) Visual()->SetPosition(state.m_Position);
  // The exchange stores the new state and returns the old one, so only a change gets past this
  // line. When Hang follows Attacking, the first update goes on and the next one with Hang
  // returns.
  if (std::exchange(m_CurrentState, state.m_ProjectileState) == state.m_ProjectileState) return;
  if (m_Animator) return Animate(state.m_AnimationRatio);
  const bool isFlying = m_CurrentState == BoomerangState::Attacking || m_CurrentState == BoomerangState::Recall;
  if (isFlying) Play(ProjectileEventType::Looping);
}

/// `ratio` is the thrown distance as a fraction of the whole distance.
void BoomerangProjectile::Animate(float ratio) const {
  const PawnProto* owner = Owner();
  const bool isFirstPerson = owner && owner->ProtoBB().IsFirstPerson();
  if (m_CurrentState == BoomerangState::Start) return;
  // Hang freezes the clip at the point where the call below starts it.
  m_Animator->m_speed = m_CurrentState == BoomerangState::Hang ? 0 : 1;
  if (m_CurrentState != BoomerangState::Attacking) {
    if (m_CurrentState == BoomerangState::Recall) Play(ProjectileEventType::Looping);
    // A throw that was cut short must not return from the full distance. With a ratio of 0.75 the
    // return clip starts at 0.25, and with a full throw at 0.
    m_Animator->Play(NameId(isFirstPerson ? "FirePull_Return_FP" : "FirePull_Return_TP"), 0, 1 - ratio, 0);
    return;
  }
  Play(ProjectileEventType::OnStart);
  if (owner) {
    const Ref<Node>& hand = owner->ProtoBB().CurrentVisual().m_ChainPlacementTransform;
    // Without a hand node, the position from the server is used.
    Visual()->SetPosition(hand ? hand->Position() : GetProjectilePosition());
    LookAlong(*Visual(), owner->m_ControlInput.m_CameraForward);
  }
  m_Animator->Play(NameId(isFirstPerson ? "FirePull_Throw_FP" : "FirePull_Throw_TP"), 0, 0, 0);
}

void BoomerangProjectile::OnDeactivated() {
  // Must come before Release, which forgets the owner. It undoes the hiding in OnActivated, and
  // for other pools it just leaves the item shown.
  ShowRightHandItem(Owner(), true);
  m_CurrentState = BoomerangState::Start;
  m_Animator = nullptr;
  Release();
}

// PlaceableObjectProjectile

void PlaceableObjectProjectile::OnActivated(const PlaceableObjectProjectileMessageData& state) {
  Node* visual = RequestVisual(state.m_PoolID);
  if (!visual) return;
  visual->SetPosition(state.m_Position);
  visual->SetRotation(Quat::FromEuler(state.m_Rotation));
  // The collider may still be off, because OnDeactivated disables it before the visual goes back
  // to the pool.
  SetSolid(true);
}

void PlaceableObjectProjectile::OnUpdated(const PlaceableObjectProjectileMessageData& state) {
  if (!Visual()) return;
  ResolveOwner(state.m_OwnerNetworkID);
  const PlaceableObjectState next = state.m_CurrentPlaceableObjectState;
  // The checks below handle leaving the previous state before entering the next. Inactive to
  // Active plays OnStart and then Looping; Active to TimeOut plays OnEnd and turns the collider
  // off.
  const PlaceableObjectState previous = std::exchange(m_CurrenPlaceableObjectState, next);
  if (previous == next) return;
  if (previous == PlaceableObjectState::Active) Play(ProjectileEventType::OnEnd);
  if (previous == PlaceableObjectState::Inactive) Play(ProjectileEventType::OnStart);
  if (next == PlaceableObjectState::TimeOut) SetSolid(false);
  if (next == PlaceableObjectState::Active) Play(ProjectileEventType::Looping);
}

// The collider is reached through the visual, so Release comes last.
void PlaceableObjectProjectile::OnDeactivated() {
  SetSolid(false);  // needed if the time-out never arrived, because the visual may be used as an aim marker next
  m_CurrenPlaceableObjectState = PlaceableObjectState::Inactive;
  Release();
}

// Does nothing if there is no visual or it has no collider.
void PlaceableObjectProjectile::SetSolid(bool isSolid) const {
  if (const Ref<Collider> collider = Visual() ? Visual()->Find<Collider>() : nullptr) collider->SetEnabled(isSolid);
}

// CosmeticProjectile

void CosmeticProjectile::OnActivated(const CosmeticProjectileMessageData& state) {
  Node* visual = RequestVisual(state.m_PoolID);
  if (!visual) return;
  visual->SetPosition(state.m_Position);
  LookAlong(*visual, state.m_Rotation);
  // Needs the final position and rotation, because it casts along the mark's forward axis. It
  // comes before Play, so the sound switch is set when the start event plays.
  TakeSurface(*visual);
  Play(ProjectileEventType::OnStart);
}

}  // namespace Zanter
