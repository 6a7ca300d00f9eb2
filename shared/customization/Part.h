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

/// What kind of clothing or equipment a part is.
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

/// By which parts are sorted while they are made.
enum class PartThematic : int32_t { Default, Brannow, Sport, Urban, SciFi };

namespace CharacterCustomization {

/// What makes one part of several that share a template. What is none stays as in the template.
struct PartOverrides {
  Ref<Material> m_sourceMaterial;
  Ref<Texture> m_regionMask;  // which tone colours which region
  Ref<ToneCombination> m_mainTone, m_logoTone;

  static void Describe(Schema<PartOverrides>& schema);
};

}  // namespace CharacterCustomization

/// One piece of clothing or equipment, cut for each body.
class Part : public Bundle {
public:
  Zanter::BundleType BundleType() const override { return BundleType::Part; }

  /// None when it isn't made for that body.
  Ref<Node> GetTemplate(BodyType body) const;
  /// Whether a preset of that slot may hold such a part. A whole outfit may hold any.
  static bool IsPartCompatible(Zanter::Parts part, Presets slot);

  Zanter::Parts m_Parts = Parts::Accessories;
  Ref<Node> m_AverageFemaleTemplate, m_ChubbyFemaleTemplate, m_SkinnyFemaleTemplate;
  Ref<Node> m_AverageMaleTemplate, m_ChubbyMaleTemplate, m_SkinnyMaleTemplate;
  std::vector<Ref<AudioPresetOverride>> m_AudioPresetOverrides;  // what sounds different when it is worn
  CharacterCustomization::PartOverrides m_PartOverrides;

  static void Describe(Schema<Part>& schema);
};

}  // namespace Zanter
