#pragma once
#include "client/game/abilities/projectiles/NetworkedProjectile.h"
#include "shared/netcode/messages/projectiles/AoEZoneProjectileMessageData.h"
#include "shared/netcode/messages/projectiles/BoomerangProjectileMessageData.h"
#include "shared/netcode/messages/projectiles/CosmeticProjectileMessageData.h"
#include "shared/netcode/messages/projectiles/PlaceableObjectProjectileMessageData.h"
#include "shared/netcode/messages/projectiles/SimpleProjectileMessageData.h"

namespace Engine {
class Animator;
}

namespace Zanter {

// The types of projectiles. Each class displays the networked state of its type. State members of a class only serve
// to play the effects of a state change once.

class SimpleProjectile final
    : public NetworkedProjectileOf<SimpleProjectile, SimpleProjectileMessageData, ProjectilePoolID::Simple> {
public:
  using NetworkedProjectileOf::NetworkedProjectileOf;

private:
  friend NetworkedProjectileOf;
  void OnActivated(const SimpleProjectileMessageData& state);
  void OnUpdated(const SimpleProjectileMessageData& state);
  void OnDeactivated() { Release(); }
};

class AoEZoneProjectile final
    : public NetworkedProjectileOf<AoEZoneProjectile, AoEZoneProjectileMessageData, ProjectilePoolID::AoEZone> {
public:
  using NetworkedProjectileOf::NetworkedProjectileOf;

private:
  friend NetworkedProjectileOf;
  void OnActivated(const AoEZoneProjectileMessageData& state);
  void OnUpdated(const AoEZoneProjectileMessageData& state);
  void OnDeactivated();
  void Enter(AoEZoneState state) const;
  void StopTelegraph(AoEZoneState reason) const;

  AoEZoneState m_CurrentAoEZoneState = AoEZoneState::Arming;
};

/// A visual with an animator, such as a chain, is attached to the owner's hand and animated out and back. Any other
/// visual moves to the projectile's position.
class BoomerangProjectile final
    : public NetworkedProjectileOf<BoomerangProjectile, BoomerangProjectileMessageData, ProjectilePoolID::Boomerang> {
public:
  using NetworkedProjectileOf::NetworkedProjectileOf;

private:
  friend NetworkedProjectileOf;
  void OnActivated(const BoomerangProjectileMessageData& state);
  void OnUpdated(const BoomerangProjectileMessageData& state);
  void OnDeactivated();
  void Animate(float ratio) const;

  Ref<Animator> m_Animator;
  BoomerangState m_CurrentState = BoomerangState::Start;
};

/// A placed object, such as a wall. The collider of its visual stops the predicted pawn in the same place as the
/// object on the server.
class PlaceableObjectProjectile final
    : public NetworkedProjectileOf<PlaceableObjectProjectile, PlaceableObjectProjectileMessageData,
                                   ProjectilePoolID::PlaceableObject> {
public:
  using NetworkedProjectileOf::NetworkedProjectileOf;

private:
  friend NetworkedProjectileOf;
  void OnActivated(const PlaceableObjectProjectileMessageData& state);
  void OnUpdated(const PlaceableObjectProjectileMessageData& state);
  void OnDeactivated();
  void SetSolid(bool isSolid) const;

  PlaceableObjectState m_CurrenPlaceableObjectState = PlaceableObjectState::Inactive;
};

class CosmeticProjectile final
    : public NetworkedProjectileOf<CosmeticProjectile, CosmeticProjectileMessageData, ProjectilePoolID::Cosmetic> {
public:
  using NetworkedProjectileOf::NetworkedProjectileOf;

private:
  friend NetworkedProjectileOf;
  void OnActivated(const CosmeticProjectileMessageData& state);
  void OnUpdated(const CosmeticProjectileMessageData& state) { ResolveOwner(state.m_OwnerNetworkID); }
  void OnDeactivated() { Release(); }
};

}  // namespace Zanter
