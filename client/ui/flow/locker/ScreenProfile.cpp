#include "client/ui/flow/locker/ScreenProfile.h"

#include "client/ui/flow/manager/MenuAccess.h"
#include "client/ui/online/UiSponsorCard.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

void ScreenProfile::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  CreateDisplay();
}

void ScreenProfile::CreateDisplay() {
  for (int i = 0; i < EQUIPPED_SPONSOR_MAX; ++i)
    GetWorld().Instantiate(m_sponsorCardTemplate, {.m_parent = m_sponsorCardContainer});
}

bool ScreenProfile::BackInternal() {
  GoBackInMenuFlow();
  return true;
}

void ScreenProfile::Describe(Schema<ScreenProfile>& schema) {
  schema.Fields<&ScreenProfile::m_sponsorCardTemplate, &ScreenProfile::m_sponsorCardContainer>();
}

}  // namespace Zanter
