#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Vec3.h"
#include "shared/abilities/data/ColliderPart.h"

#include <vector>

namespace Zanter {
using namespace Engine;

/// Where a character can be hit: simple shapes on the bones of its body. The server's fights read it.
class ColliderSettings : public Asset {
public:
  enum class ColliderType : int32_t { Box, Sphere, Mesh };

  struct ColliderPartInfo {
    bool m_Disable = false;
    ColliderPart m_Part = ColliderPart::Invalid;
    ColliderType m_Type = ColliderType::Box;
    Vec3 m_Offset;  // from the bone
    float m_Radius = 0;
    Vec3 m_Size;

    static void Describe(Schema<ColliderPartInfo>& schema);
  };

  std::vector<ColliderPartInfo> m_ColliderPartInfos;

  static void Describe(Schema<ColliderSettings>& schema);
};

}  // namespace Zanter
