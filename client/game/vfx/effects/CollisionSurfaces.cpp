#include "client/game/vfx/effects/CollisionSurfaces.h"

#include "base/utils/LayerInfo.h"
#include "base/utils/Utils.h"
#include "client/game/vfx/effects/GameFXPooler.h"
#include "engine/content/Content.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Material.h"
#include "engine/world/World.h"

namespace Zanter {

CollisionSurfaceType Utils::GetCollisionSurfaceTypeAtCol(const RayHit& hit) {
  using Pair = CollisionSurfacesContainer::SubMeshCollisionSurfacePair;
  const auto surfaces = hit.m_collider ? hit.m_collider->GetNode().Find<CollisionSurfacesContainer>() : nullptr;
  int subMeshId = -1;
  if (!surfaces || !GetMaterialAtCol(hit, subMeshId)) return CollisionSurfaceType::Default;
  const std::vector<Pair>& pairs = surfaces->SubMeshCollisionSurfacePairs();
  const auto found = std::ranges::find(pairs, subMeshId, &Pair::m_subMeshId);
  return found == pairs.end() ? CollisionSurfaceType::Default : found->m_collisionSurfaceType;
}

Ref<CollisionSurfaceTypeMap> CollisionSurfaceTypeMap::Value(Content& content) {
  return content.Load<CollisionSurfaceTypeMap>("EnumMapper/Generated/CollisionSurfaceTypeMap");
}

const CollisionSurfaceTypeData& CollisionSurfaceTypeMap::GetValue(const World& world, CollisionSurfaceType type) {
  return Value(*world.Get<Content>())->m_data.at(type);
}

std::optional<RayHit> GroundSurface::Cast(World& world, const Ray& ray, float distance) {
  return Physics::Of(world).Raycast(ray, distance, {.m_layers = 1u << LayerInfo::m_collisionSurfaceLayerID});
}

bool GroundSurface::Set(CollisionSurfaceType type, const World& world,
                        const Ref<Tessaryn::Sound::SoundEmitter>& emitter) {
  if (std::exchange(m_type, type) == type) return false;
  const auto& sound = CollisionSurfaceTypeMap::GetValue(world, type).m_SoundSwitchValue;
  if (sound.IsValid()) sound.SetSwitch(emitter);
  return true;
}

void SkateGround::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, true, 1000);
  m_skates = GetNode().Find<SkateSounds>();
  if (m_skates) m_skates->m_scraped.Add(Bind<&SkateGround::WhenScraped>(this));
}

void SkateGround::OnUpdate(float) {
  constexpr float Above = 0.5f, Reach = 3;  // start of the ray above the skater's position, and its length, in metres
  // Above this height in metres, a skater is in the air; on steps and ramps they stay below it.
  constexpr float InAir = 0.25f;
  const Ray down{GetNode().Position() + Vec3::Up * Above, -Vec3::Up};
  const auto hit = m_skates ? GroundSurface::Cast(GetWorld(), down, Reach) : std::nullopt;
  const bool isInAir = !hit || hit->m_distance > Above + InAir;
  if (!isInAir && m_ground.Set(Utils::GetCollisionSurfaceTypeAtCol(*hit), GetWorld(), m_skates->Emitter())) {
    m_skates->ChangeSurface();
  }
  if (std::exchange(m_isInAir, isInAir) && !isInAir) m_skates->Land();
}

void SkateGround::TakeBlow() {
  if (m_skates && !m_isInAir) m_skates->Scuff();
}

void SkateGround::WhenScraped() {
  CollisionSurfaceTypeMap::GetValue(GetWorld(), m_ground.Type()).ThrowUp(GetWorld(), GetNode().Position());
}

void CollisionSurfaceTypeData::ThrowUp(const World& world, Vec3 at) const {
  const GameFXPooler* pooler = world.Get<GameFXPooler>();
  if (pooler && m_PlantAndTurnVFX.m_ZanterFxTemplate) pooler->PlayAt(at, m_PlantAndTurnVFX.m_ZanterFxTemplate);
}

void CollisionSurfaceTypeData::Describe(Schema<CollisionSurfaceTypeData>& schema) {
  schema.Fields<&CollisionSurfaceTypeData::m_SoundSwitchValue, &CollisionSurfaceTypeData::m_PlantAndTurnVFX>();
}

void CollisionSurfaceTypeMap::Describe(Schema<CollisionSurfaceTypeMap>& schema) {
  schema.Fields<&CollisionSurfaceTypeMap::m_data>();
}

void CollisionSurfacesContainer::SubMeshCollisionSurfacePair::Describe(Schema<SubMeshCollisionSurfacePair>& schema) {
  using T = SubMeshCollisionSurfacePair;
  schema.Fields<&T::m_subMeshId, &T::m_subMeshMaterialName, &T::m_collisionSurfaceType>();
}

void CollisionSurfacesContainer::Describe(Schema<CollisionSurfacesContainer>& schema) {
  schema.Fields<&CollisionSurfacesContainer::m_subMeshCollisionSurfacePairs>();
}

}  // namespace Zanter
