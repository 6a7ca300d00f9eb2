#pragma once
#include "base/core/ZanterBehaviour.h"
#include "shared/customization/Part.h"
#include "shared/customization/Preset.h"

#include <span>

namespace Zanter {

/// Creates the models of the clothing that a skater wears, from presets and the skater's body type. Main owns the only
/// instance.
class CustomizationManager : public ZanterBehaviour {
public:
  /// The colour tone of a skater's top that their fans wear.
  enum class FanShirtTone : int32_t { None, Light, Medium, Dark };
  using PresetList = std::span<const Ref<Preset>>;

  /// A part of the clothing in the version for one body type. Several parts can share a template, so properties of the
  /// part are applied to each instance.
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

  /// Dresses the model and bakes it into one mesh. Does nothing if the model has no child "Baker" or the body type
  /// doesn't exist.
  void CustomizeCharacter(Node& model, PresetList presets, BodyType bodyType) const;
  /// Creates the body without clothing below `parent`. Returns null and logs an error if the type has no body.
  static Ref<Node> InstantiateBody(BodyType bodyType, Node& parent);

  /// Parts of the full outfit, or of the four slots if none is worn.
  Templates GetSkaterTemplates(PresetList presets, BodyType bodyType) const;
  /// Parts of the first preset that belongs to the slot, or the slot's default parts if there is none.
  Templates GetPresetTemplates(PresetList presets, Presets slot, BodyType bodyType) const;
  /// Parts of the preset. If the preset isn't fully loaded or one of its parts isn't available for this body
  /// type, returns the default parts of its slot instead.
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

/// Marks a position on a body to which objects can be attached.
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
