#include "client/ui/flow/postmatch/ScreenGenericUnlockReward.h"

#include "base/logging/Logs.h"
#include "client/ui/flow/manager/UIManager.h"
#include "client/ui/flow/models/ProgressionDataManager.h"
#include "client/ui/flow/postmatch/ProgressionElements.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void ScreenGenericUnlockReward::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  if (!info.has_value()) return;
  m_UnlockCelebrationData = std::any_cast<Ref<UnlockCelebrationTemplate>>(info);
  InitializeTexts();
  InitializeSprites();
}

void ScreenGenericUnlockReward::InitializeTexts() {
  constexpr int32_t MeetThemLine = 629, WearItNowLine = 558;
  m_UnlockName->SetText(LocalizationDB::Localize(m_UnlockCelebrationData->m_Title));
  m_UnlockDescription->SetText(LocalizationDB::Localize(m_UnlockCelebrationData->m_Description));
  const UnlockData* unlock = UIManager::Get().ProgressionDataManager()->CurrentUnlock();
  if (!unlock) return Logs::LogError(Logs::Cat::UI, "No unlock data specified ");
  const bool isCharacter = unlock->m_Type == UnlockData::UnlockType::Character;
  m_CallToAction->SetText(LocalizationDB::Localize(isCharacter ? MeetThemLine : WearItNowLine));
}

void ScreenGenericUnlockReward::InitializeSprites() {
  m_UnlockPortrait->m_sprite = LoadSpriteFromResources(GetWorld(), m_UnlockCelebrationData->m_UnlockArtwork);
  m_UnlockArchetypeIcon->m_sprite = LoadSpriteFromResources(GetWorld(), m_UnlockCelebrationData->m_ArchetypeIconImage);
}

void ScreenGenericUnlockReward::Describe(Schema<ScreenGenericUnlockReward>& schema) {
  using T = ScreenGenericUnlockReward;
  schema.Fields<&T::m_UnlockPortrait, &T::m_UnlockName, &T::m_UnlockDescription, &T::m_UnlockArchetypeIcon,
                &T::m_CallToAction>();
}

}  // namespace Zanter
