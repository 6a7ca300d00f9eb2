#include "client/game/match/arena/WarmupZoneView.h"

#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "engine/object/Node.h"
#include "engine/render/Drawable.h"
#include "engine/type/Schema.h"
#include "shared/match/arena/WarmupZone.h"

namespace Zanter {

void WarmupZoneView::Describe(Schema<WarmupZoneView>& schema) { schema.Optional<&WarmupZoneView::m_Floor>(); }

void WarmupZoneView::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  GetNode().Find<WarmupZone>()->m_switched.Add(Bind<&WarmupZoneView::OnSwitched>(this));
}

void WarmupZoneView::OnSwitched(bool isActivated) {
  const auto team = uint8_t(GetNode().Find<WarmupZone>()->TeamId());
  if (isActivated && m_Floor) m_Floor->SetValue("colour", CustomizationUtilities::RetrieveTeamColor(team));
}

}  // namespace Zanter
