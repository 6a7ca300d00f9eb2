#pragma once
#include "base/core/ZanterBehaviour.h"
#include "shared/customization/Part.h"
#include "shared/customization/Preset.h"

#include <span>

namespace Zanter {

/// Turns presets into the models that a skater of some build wears. Main has the only one.
class CustomizationManager : public ZanterBehaviour {
public:
  /// Which tone of a skater's top his fans wear.
  enum class FanShirtTone : int32_t { None, Light, Medium, Dark };
  using PresetList = std::span<const Ref<Preset>>;

  /// A part, cut for one body. Parts share templates, so what makes the part is put on each instance.
  struct PartTemplate {
    Ref<Part> m_part;
    Ref<Node> m_template;
    Ref<Node> Instantiate(Node& parent) const;
  };
  using Templates = std::vector<PartTemplate>;

  struct Tones {
    Colour m_lightTone, m_midTone, m_darkTone;
    FanShirtTone m_shirtTone = FanShirtTone::None;
  };

  /// Dresses and bakes a model that has a child "Baker". Any other, and a body that doesn't exist, stays as it is.
  void CustomizeCharacter(Node& model, PresetList presets, BodyType bodyType) const;
  /// The bare body below `parent`. None, and a line in the log, for a type that has none.
  static Ref<Node> InstantiateBody(BodyType bodyType, Node& parent);

  /// Those of the outfit; without one, those of the four slots.
  Templates GetSkaterTemplates(PresetList presets, BodyType bodyType) const;
  /// Of the first preset for that slot.
  Templates GetPresetTemplates(PresetList presets, Presets slot, BodyType bodyType) const;
  /// A preset is worn whole or not at all: then its slot's defaults are.
  Templates GetPresetTemplates(const Preset& preset, BodyType bodyType) const;
  Templates GetPresetDefaultTemplates(Presets slot, BodyType bodyType) const;
  std::span<const Ref<Part>> GetDefaultParts(Presets slot) const;
  Tones GetTopTones(PresetList presets, BodyType bodyType) const;

  std::vector<Ref<Part>> m_DefaultHeadParts, m_DefaultBodyParts, m_DefaultHandsParts, m_DefaultFeetParts;
  static void Describe(Schema<CustomizationManager>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
};

/// Marks a place on a body where something can be attached.
class CustomizationSocketBodyPart : public ZanterBehaviour {
public:
  enum class bodyParts : int32_t { head, skate };
  bodyParts m_bodyPart = bodyParts::head;
  std::string_view getBodyPart() const { return NameOf(m_bodyPart); }

  static void Describe(Schema<CustomizationSocketBodyPart>& schema) {
    schema.Fields<&CustomizationSocketBodyPart::m_bodyPart>();
  }

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
};

}  // namespace Zanter
