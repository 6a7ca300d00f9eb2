#include "shared/customization/Part.h"

#include "engine/object/Node.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"

namespace Zanter {

Ref<Node> Part::GetTemplate(BodyType body) const {
  switch (body) {
    case BodyType::AverageFemale: return m_AverageFemaleTemplate;
    case BodyType::ChubbyFemale: return m_ChubbyFemaleTemplate;
    case BodyType::SkinnyFemale: return m_SkinnyFemaleTemplate;
    case BodyType::AverageMale: return m_AverageMaleTemplate;
    case BodyType::ChubbyMale: return m_ChubbyMaleTemplate;
    case BodyType::SkinnyMale: return m_SkinnyMaleTemplate;
  }
  return {};
}

bool Part::IsPartCompatible(Zanter::Parts part, Presets slot) {
  if (slot == Presets::Full) return true;
  switch (part) {
    case Parts::Accessories: return true;
    case Parts::Top:
    case Parts::Bottom:
    case Parts::ElbowPad:
    case Parts::KneePad:
    case Parts::ShoulderPad: return slot == Presets::Body;
    case Parts::Glove: return slot == Presets::Hands;
    case Parts::Hat:
    case Parts::Hair:
    case Parts::Helmet: return slot == Presets::Head;
    case Parts::Shoes:
    case Parts::Skates: return slot == Presets::Feet;
  }
  return false;
}

void Part::Describe(Schema<Part>& schema) {
  schema.Fields<&Part::m_IsValidated, &Part::m_Parts, &Part::m_AudioPresetOverrides, &Part::m_PartOverrides>();
  schema.Optional<&Part::m_AverageFemaleTemplate, &Part::m_ChubbyFemaleTemplate, &Part::m_SkinnyFemaleTemplate,
                  &Part::m_AverageMaleTemplate, &Part::m_ChubbyMaleTemplate, &Part::m_SkinnyMaleTemplate>();
}

void CharacterCustomization::PartOverrides::Describe(Schema<PartOverrides>& schema) {
  using T = PartOverrides;
  schema.Optional<&T::m_sourceMaterial, &T::m_regionMask, &T::m_mainTone, &T::m_logoTone>();
}

}  // namespace Zanter
