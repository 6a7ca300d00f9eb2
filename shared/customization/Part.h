#pragma once
#include "shared/customization/Bundle.h"
#include "shared/customization/PlayerCustom.h"
#include "shared/customization/ToneCombination.h"

#include <vector>

namespace Engine {
class Material;
class Node;
class Texture;
}  // namespace Engine

namespace Zanter {

class AudioPresetOverride;

/// Types of clothing and equipment.
enum class Parts : int32_t {
  Accessories,
  Top,
  Bottom,
  ElbowPad,
  Glove,
  Hat,
  Hair,
  Helmet,
  KneePad,
  ShoulderPad,
  Shoes,
  Skates,
};

/// Categories by which the editing tools sort parts.
enum class PartThematic : int32_t { Default, Brannow, Sport, Urban, SciFi };

namespace CharacterCustomization {

/// Differences between several parts that use the same template. Null values keep those of the template.
struct PartOverrides {
  Ref<Material> m_sourceMaterial;
  Ref<Texture> m_regionMask;  // defines which tone is used for which region
  Ref<ToneCombination> m_mainTone, m_logoTone;

  static void Describe(Schema<PartOverrides>& schema);
};

}  // namespace CharacterCustomization

/// A piece of clothing or equipment, with a model for each type of body.
class Part : public Bundle {
public:
  Zanter::BundleType BundleType() const override { return BundleType::Part; }

  /// Returns null if there is no model for this type of body.
  Ref<Node> GetTemplate(BodyType body) const;
  /// Returns whether a preset for this slot may contain this type of part. A full outfit may contain any type.
  static bool IsPartCompatible(Zanter::Parts part, Presets slot);

  Zanter::Parts m_Parts = Parts::Accessories;
  Ref<Node> m_AverageFemaleTemplate, m_ChubbyFemaleTemplate, m_SkinnyFemaleTemplate;
  Ref<Node> m_AverageMaleTemplate, m_ChubbyMaleTemplate, m_SkinnyMaleTemplate;
  std::vector<Ref<AudioPresetOverride>> m_AudioPresetOverrides;  // sounds that change when the part is worn
  CharacterCustomization::PartOverrides m_PartOverrides;

  static void Describe(Schema<Part>& schema);
};

}  // namespace Zanter
