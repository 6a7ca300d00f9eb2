#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Vec3.h"
#include "shared/abilities/data/ColliderPart.h"

#include <vector>

namespace Zanter {
using namespace Engine;

/// The areas where a character can be hit, as simple shapes attached to its bones. Used by the server's combat code.
class ColliderSettings : public Asset {
public:
  enum class ColliderType : int32_t { Box, Sphere, Mesh };

  struct ColliderPartInfo {
    bool m_Disable = false;
    ColliderPart m_Part = ColliderPart::Invalid;
    ColliderType m_Type = ColliderType::Box;
    Vec3 m_Offset;  // relative to the bone
    float m_Radius = 0;
    Vec3 m_Size;

    static void Describe(Schema<ColliderPartInfo>& schema);
  };

  std::vector<ColliderPartInfo> m_ColliderPartInfos;

  static void Describe(Schema<ColliderSettings>& schema);
};

}  // namespace Zanter
