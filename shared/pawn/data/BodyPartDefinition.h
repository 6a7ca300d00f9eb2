#pragma once
#include "engine/object/Component.h"
#include "engine/type/Schema.h"
#include "shared/abilities/data/ColliderPart.h"

namespace Zanter {
using namespace Engine;

/// Component of a collider that defines which parts of the body it represents.
class BodyPartDefinition : public Component {
public:
  ColliderParts Part() const { return m_Part; }
  void SetPart(ColliderParts part) { m_Part = part; }

  static void Describe(Schema<BodyPartDefinition>& schema) { schema.Fields<&BodyPartDefinition::m_Part>(); }

private:
  ColliderParts m_Part = ColliderParts::None;
};

}  // namespace Zanter
