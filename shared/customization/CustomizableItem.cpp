#include "shared/customization/CustomizableItem.h"

#include "engine/object/Node.h"
#include "engine/render/Texture.h"
#include "engine/type/Schema.h"

namespace Zanter {

void CustomizableItem::ProjectionSettings::Describe(Schema<ProjectionSettings>& schema) {
  using T = ProjectionSettings;
  schema
      .Fields<&T::m_decalType, &T::m_near, &T::m_far, &T::m_FoV, &T::m_aspectRatio, &T::m_projectionType,
              &T::m_orthographicSize, &T::m_decalTexture, &T::m_backgroundAdjustMode, &T::m_position, &T::m_rotation>();
}

void CustomizableItem::Describe(Schema<CustomizableItem>& schema) {
  using T = CustomizableItem;
  schema.Fields<&T::m_itemSlot, &T::m_projectors, &T::m_baseMeshTemplate, &T::m_baseTexture>();
  schema.Optional<&T::m_baseColorMaskTexture>();
}

void PaletteDescription::Describe(Schema<PaletteDescription>& schema) {
  using T = PaletteDescription;
  schema.Fields<&T::m_LightTones, &T::m_MidTones, &T::m_DarkTones, &T::m_SkinTones>();
}

void SurfaceDefinition::Describe(Schema<SurfaceDefinition>& schema) {
  using T = SurfaceDefinition;
  schema.Fields<&T::m_initialID, &T::m_normalIntensity, &T::m_roughnessStrength, &T::m_emissiveAmount,
                &T::m_roughnessRangeMin, &T::m_roughnessRangeMax, &T::m_isMetallic, &T::m_isCloth, &T::m_isEmissive>();
  schema.Optional<&T::m_normalMap>();
}

void PerMaterialSurfaceInfo::Describe(Schema<PerMaterialSurfaceInfo>& schema) {
  using T = PerMaterialSurfaceInfo;
  schema.Fields<&T::m_baseSurf, &T::m_lightSurf, &T::m_mediumSurf, &T::m_darkSurf, &T::m_accentSurf, &T::m_logo1Surf,
                &T::m_logo2Surf, &T::m_logo3Surf, &T::m_logo4Surf, &T::m_toneCombination, &T::m_logoToneCombination>();
}

}  // namespace Zanter
