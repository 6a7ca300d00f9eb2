#include "client/game/vfx/effects/CollisionSurfaces.h"

#include "base/utils/LayerInfo.h"
#include "base/utils/Utils.h"
#include "client/game/vfx/effects/ZanterFXBase.h"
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

Ref<CollisionSurfaceTypeMap> CollisionSurfaceTypeMap::Value(const World& world) {
  return world.Get<Content>()->Load<CollisionSurfaceTypeMap>("EnumMapper/Generated/CollisionSurfaceTypeMap");
}

const CollisionSurfaceTypeData& CollisionSurfaceTypeMap::GetValue(const World& world, CollisionSurfaceType type) {
  return Value(world)->m_data.at(type);
}

std::optional<RayHit> GroundSurface::Cast(World& world, const Ray& ray, float distance) {
  return Physics::Of(world).CastRay(ray, distance, {.m_layers = 1u << LayerInfo::m_collisionSurfaceLayerID});
}

void GroundSurface::Set(CollisionSurfaceType type, const World& world,
                        const Ref<Tessaryn::Sound::SoundEmitter>& emitter) {
  if (std::exchange(m_type, type) == type) return;
  const auto& sound = CollisionSurfaceTypeMap::GetValue(world, type).m_SoundSwitchValue;
  if (sound.IsValid()) sound.SetSwitch(emitter);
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
