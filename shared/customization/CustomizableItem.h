// Data from which the textures of clothes are generated.
#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Colour.h"
#include "engine/math/Quat.h"
#include "shared/customization/PlayerCustom.h"

#include <string>
#include <vector>

namespace Engine {
class Node;
class Texture;
}  // namespace Engine

namespace Zanter {

/// An item of clothing that is coloured with the player's tones, and onto which logos are projected.
class CustomizableItem : public Asset {
public:
  enum class DecalType : int32_t { Invalid, Logo, Sponsor, Number, Name };
  enum class ProjectionType : int32_t { Invalid, Orthographic, Perspective };
  enum class ColorTone : int32_t { INVALID, Dark, Mid, Light };
  /// Defines when the light and dark tones of a decal are swapped.
  enum class BackgroundAdjustMode : int32_t { INVALID, Ignore, AlwaysInvert, InvertForDark };

  /// A projector for one decal. It projects along its forward axis.
  struct ProjectionSettings {
    DecalType m_decalType = DecalType::Invalid;
    float m_near = 0, m_far = 0;  // metres
    float m_FoV = 0;              // degrees
    float m_aspectRatio = 0;
    ProjectionType m_projectionType = ProjectionType::Invalid;
    float m_orthographicSize = 0;  // half of the height, in metres
    Ref<Texture> m_decalTexture;   // the red, green and blue channels are masks for the three tones
    BackgroundAdjustMode m_backgroundAdjustMode = BackgroundAdjustMode::Ignore;
    Vec3 m_position;
    Quat m_rotation;

    static void Describe(Schema<ProjectionSettings>& schema);
  };

  Presets m_itemSlot = Presets::Head;
  std::vector<ProjectionSettings> m_projectors;
  Ref<Node> m_baseMeshTemplate;
  Ref<Texture> m_baseTexture;
  Ref<Texture> m_baseColorMaskTexture;  // each channel is the mask for one base colour

  static void Describe(Schema<CustomizableItem>& schema);
};

struct PaletteDescription : Asset {
  std::vector<Colour> m_LightTones, m_MidTones, m_DarkTones, m_SkinTones;

  static void Describe(Schema<PaletteDescription>& schema);
};

struct SurfaceDefinition : Asset {
  int32_t m_initialID = 0;
  Ref<Texture> m_normalMap;
  float m_normalIntensity = 1, m_roughnessStrength = 0.99f, m_emissiveAmount = 0.99f;
  float m_roughnessRangeMin = 0, m_roughnessRangeMax = 0.99f;
  bool m_isMetallic = false, m_isCloth = false, m_isEmissive = false;

  static void Describe(Schema<SurfaceDefinition>& schema);
};

/// Names of the surfaces and tone combinations for the regions of one material.
struct PerMaterialSurfaceInfo {
  std::string m_baseSurf, m_lightSurf, m_mediumSurf, m_darkSurf, m_accentSurf;
  std::string m_logo1Surf, m_logo2Surf, m_logo3Surf, m_logo4Surf;
  std::string m_toneCombination, m_logoToneCombination;

  static void Describe(Schema<PerMaterialSurfaceInfo>& schema);
};

}  // namespace Zanter
