// Defines the materials of the ground, which determine the sounds of skates and ball.
#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/game/audio/core/SoundHandles.h"
#include "client/game/audio/hooks/SkateSounds.h"
#include "engine/content/Asset.h"
#include "engine/physics/CollisionWorld.h"
#include "shared/vfx/CollisionSurfaceType.h"
#include "shared/vfx/FXPoolInfo.h"

#include <map>

namespace Engine {
class Content;
}

namespace Zanter {

struct CollisionSurfaceTypeData {
  Tessaryn::Sound::SoundSwitch m_SoundSwitchValue;
  FXPoolInfo m_PlantAndTurnVFX;

  /// Plays the effect of material that an object throws up when it scrapes or hits this surface, such as dust or
  /// sparks.
  void ThrowUp(const World& world, Vec3 at) const;
  static void Describe(Schema<CollisionSurfaceTypeData>& schema);
};
using CollisionSurfaceTypeMapData = std::map<CollisionSurfaceType, CollisionSurfaceTypeData>;

class CollisionSurfaceTypeMap : public Asset {
public:
  /// Returns the game's only map.
  static Ref<CollisionSurfaceTypeMap> Value(Content& content);
  /// Throws if the map doesn't contain the type.
  static const CollisionSurfaceTypeData& GetValue(const World& world, CollisionSurfaceType type);
  const CollisionSurfaceTypeMapData& Data() const { return m_data; }

  static void Describe(Schema<CollisionSurfaceTypeMap>& schema);

private:
  CollisionSurfaceTypeMapData m_data;
};

/// Defines the material of each submesh of a mesh collider on the same node.
class CollisionSurfacesContainer : public ZanterBehaviour {
public:
  struct SubMeshCollisionSurfacePair {
    int32_t m_subMeshId = 0;
    std::string m_subMeshMaterialName;
    CollisionSurfaceType m_collisionSurfaceType = CollisionSurfaceType::Default;

    bool operator==(const SubMeshCollisionSurfacePair&) const = default;
    int32_t GetHashCode() const { return int32_t(uint32_t(m_subMeshId) * 397) ^ int32_t(m_collisionSurfaceType); }
    static void Describe(Schema<SubMeshCollisionSurfacePair>& schema);
  };

  const std::vector<SubMeshCollisionSurfacePair>& SubMeshCollisionSurfacePairs() const {
    return m_subMeshCollisionSurfacePairs;
  }

  static void Describe(Schema<CollisionSurfacesContainer>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}

  // If a submesh occurs several times, only its first entry is used.
  std::vector<SubMeshCollisionSurfacePair> m_subMeshCollisionSurfacePairs;
};

/// The surface on which an object moves. Set updates the object's sound emitter when the surface changes.
class GroundSurface {
public:
  /// Casts a ray that only hits the layer of collision surfaces.
  static std::optional<RayHit> Cast(World& world, const Ray& ray, float distance);
  /// Returns true if the surface has changed.
  bool Set(CollisionSurfaceType type, const World& world, const Ref<Tessaryn::Sound::SoundEmitter>& emitter);
  CollisionSurfaceType Type() const { return m_type; }

private:
  CollisionSurfaceType m_type = CollisionSurfaceType::Default;
};

/// Determines the surface below a skater's body. It selects the sounds of skates and hits, and the effects of braking,
/// landing and being hit. The first-person body has this component too, because its node is also at the skater's feet.
class SkateGround : public ZanterBehaviour {
public:
  CollisionSurfaceType Type() const { return m_ground.Type(); }
  /// Plays the effect of skates that are pushed into the ground by a hit.
  void TakeBlow();

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnUpdate(float deltaTime) override;
  void WhenScraped();

  Ref<SkateSounds> m_skates;
  GroundSurface m_ground;
  bool m_isInAir = false;
};

}  // namespace Zanter
