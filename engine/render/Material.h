#pragma once
#include "engine/content/Asset.h"
#include "engine/render/ShaderValues.h"

#include <map>

namespace Engine {

/// How a surface is combined with what was drawn before.
enum class Blend : uint8_t {
  Opaque,
  Decal,        // changes the surface's colour and is lit with it
  Transparent,  // depending on the alpha
  Additive,     // adds light
};

/// The look of a surface: a shader and its values. The engine has the shaders `lit` and `unlit`. Others are files in
/// `Shaders/` (see engine/render/Shader.h).
///
///     { "type": "Material", "shader": "lit", "colours": { "colour": "#3060FF" }, "numbers": { "roughness": 0.4 },
///       "textures": { "colourMap": "Textures/concrete" } }
class Material : public Asset {
public:
  Material() = default;
  explicit Material(std::string shader, Blend blend = Blend::Opaque) : m_shader(std::move(shader)), m_blend(blend) {}
  /// Creates a copy that can be modified. It belongs to no content file.
  Material(const Material& other)
      : m_shader(other.m_shader),
        m_blend(other.m_blend),
        m_twoSided(other.m_twoSided),
        m_values(other.m_values),
        m_keywords(other.m_keywords) {}

  const std::string& ShaderName() const { return m_shader; }
  Blend GetBlend() const { return m_blend; }
  bool IsTwoSided() const { return m_twoSided; }
  void SetTwoSided(bool isTwoSided) { m_twoSided = isTwoSided; }
  const ShaderValues& Values() const { return m_values; }
  void Set(NameId name, const ShaderValue& value) { m_values.Set(name, value); }
  /// Returns null if there is no texture of this name.
  Ref<Texture> GetTexture(NameId name) const;

  /// Turns an option of the shader on or off. The shader sees it as a number, 1 or 0.
  void SetKeyword(const char* keyword, bool isOn);
  /// Returns the keywords that are on, in alphabetical order.
  const std::vector<std::string>& Keywords() const { return m_keywords; }

  static void Describe(Schema<Material>&);

private:
  void WhenLoaded() override;

  std::string m_shader = "lit";
  Blend m_blend = Blend::Opaque;
  bool m_twoSided = false;
  ShaderValues m_values;
  std::vector<std::string> m_keywords;

  // Values from the content file
  std::map<std::string, float> m_numbers;
  std::map<std::string, Vec4> m_vectors;
  std::map<std::string, Colour> m_colours;
  std::map<std::string, Ref<Texture>> m_textures;
};

}  // namespace Engine
