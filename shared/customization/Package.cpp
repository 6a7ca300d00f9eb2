#include "shared/customization/Package.h"

#include "engine/canvas/drawing/Sprite.h"

namespace Zanter {

void Package::Describe(Schema<Package>& schema) {
  schema.Fields<&Package::m_IsValidated, &Package::m_Presets>();
  schema.Optional<&Package::m_Icon, &Package::m_Banner>();
}

}  // namespace Zanter
