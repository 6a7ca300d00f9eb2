#include "client/game/match/arena/WarmupZone.h"

#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "engine/object/Node.h"
#include "engine/render/Drawable.h"
#include "engine/type/Schema.h"

namespace Zanter {

void WarmupZone::Describe(Schema<WarmupZone>& schema) {
  schema.Fields<&WarmupZone::m_TeamId>();
  schema.Optional<&WarmupZone::m_Floor>();
}

void WarmupZone::Activate() {
  BaseMapIngredient::Activate();
  if (m_Floor) m_Floor->SetValue("colour", CustomizationUtilities::RetrieveTeamColor(uint8_t(m_TeamId)));
  GetNode().SetActive(true);
}

void WarmupZone::Deactivate() {
  BaseMapIngredient::Deactivate();
  GetNode().SetActive(false);
}

}  // namespace Zanter
