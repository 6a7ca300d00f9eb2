#pragma once
#include "engine/content/Asset.h"
#include "shared/customization/PlayerCustom.h"

#include <vector>

namespace Engine {
class Node;
}

namespace Zanter {

/// The body models of skaters, without clothes.
class CharacterPhysicalAspectData : public Asset {
public:
  struct BodyTypeData {
    BodyType m_bodytype = BodyType::AverageFemale;
    Ref<Node> m_bodyTypeTemplate;
    static void Describe(Schema<BodyTypeData>& schema);
  };

  /// Returns null if there is no such body.
  Ref<Node> GetBodyTypeTemplate(BodyType type) const;

  std::vector<BodyTypeData> m_bodyTypeList;

  static void Describe(Schema<CharacterPhysicalAspectData>& schema);
};

}  // namespace Zanter
