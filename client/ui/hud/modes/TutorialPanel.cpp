#include "client/ui/hud/modes/TutorialPanel.h"

#include "client/ui/hud/models/GameModeDataManager.h"
#include "client/ui/hud/root/ScreenHud.h"
#include "engine/input/Input.h"
#include "shared/bots/patrol/WayPoint.h"
#include "shared/match/arena/GameModeItemManager.h"
#include "shared/match/data/TutorialWorkshop.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"

namespace Zanter {

void UiHudGameModeTutorial::TutoObjectiveData::Describe(Schema<TutoObjectiveData>& schema) {
  using T = TutoObjectiveData;
  schema.Fields<&T::m_Workshop, &T::m_TitleLocalizationId, &T::m_ContentLocalizationId, &T::m_InputOverlay,
                &T::m_KeyHints, &T::m_PadHints>();
  schema.Optional<&T::m_CapsuleVideo, &T::m_WayPoint>();
}

void UiHudGameModeTutorial::Describe(Schema<UiHudGameModeTutorial>& schema) {
  using T = UiHudGameModeTutorial;
  schema.Fields<&T::m_tutoObjectiveDatas, &T::m_panelTutorialObjective, &T::m_panelTutorialControls,
                &T::m_objectiveTitleTxt, &T::m_objectiveContentTxt, &T::m_stepTxt, &T::m_pips, &T::m_touchHints,
                &T::m_ControlsInputOverlay, &T::m_videoPlayer>();
}

void UiHudGameModeTutorial::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, HudPriority);
  Listen<&UiHudGameModeTutorial::OnWorkshopStart>(Gameplay::LaunchTutorialWorkshopStart);
  Listen<&UiHudGameModeTutorial::OnWorkshopEnd>(Gameplay::LaunchTutorialWorkshopEnd);
  Listen<&UiHudGameModeTutorial::OnObjectiveUpdated>(UI::TutorialObjectiveUpdated);
}

void UiHudGameModeTutorial::Initialize(ScreenHud& screenHud) {
  UiHudGameModeBase::Initialize(screenHud);
  m_videoPlayer->m_loops = true;
  m_panelTutorialObjective->m_opacity = 0;
  OnWorkshopEnd(nullptr);
}

void UiHudGameModeTutorial::ShowVideo(bool shouldShow, const Ref<VideoClip>& clip) {
  m_videoPlayer->GetNode().SetActive(shouldShow && clip);
  if (!shouldShow || !clip) return;
  m_videoPlayer->m_clip = clip;
  m_videoPlayer->Play();
}

void UiHudGameModeTutorial::OnWorkshopStart(TutorialWorkshop* workshop) {
  const auto found = std::ranges::find(m_tutoObjectiveDatas, workshop,
                                       [](const TutoObjectiveData& data) { return data.m_Workshop.Get(); });
  if (!workshop || found == m_tutoObjectiveDatas.end()) return;
  m_current = &*found;
  m_panelTutorialObjective->m_opacity = 1;
  m_panelTutorialControls->GetNode().SetActive(true);
  m_stepTxt->SetText(Format("{0}/{1}", found - m_tutoObjectiveDatas.begin() + 1, m_tutoObjectiveDatas.size()));
  m_objectiveTitleTxt->UpdateLocalization(found->m_TitleLocalizationId);
  m_objectiveContentTxt->UpdateLocalization(found->m_ContentLocalizationId);
  m_ControlsInputOverlay->m_sprite = found->m_InputOverlay;
  ShowVideo(true, found->m_CapsuleVideo);
  MarkWayPoint(found->m_WayPoint);

  int32_t needed = workshop->m_Objectives.empty() ? 0 : workshop->m_Objectives.front()->m_MaxCount;
  for (const auto& pip : m_pips->Children()) pip->SetActive(needed-- > 0);
  OnObjectiveUpdated(0, 0);
}

void UiHudGameModeTutorial::OnWorkshopEnd(TutorialWorkshop*) {
  m_current = nullptr;
  m_panelTutorialControls->GetNode().SetActive(false);
  ShowVideo(false, nullptr);
  MarkWayPoint("");
}

void UiHudGameModeTutorial::MarkWayPoint(const std::string& identifier) {
  if (m_markedWayPoint) m_screenHud->RemoveOffscreenIndicator(m_markedWayPoint);
  const auto wayPoint =
      GetWorld().Get<GameModeItemManager>()->GetIdentifiedItem<WayPoint>(GameModeItemType::Waypoint, identifier);
  m_markedWayPoint = wayPoint ? &wayPoint->GetNode() : nullptr;
  m_screenHud->AddOffscreenIndicator(m_markedWayPoint, UIIndicatorType::Objective, true);
}

void UiHudGameModeTutorial::OnObjectiveUpdated(int32_t objectiveId, int32_t count) {
  if (objectiveId != 0) return;
  for (int32_t index = 0; const auto& pip : m_pips->Children()) pip->Child("done")->SetActive(index++ < count);
}

void UiHudGameModeTutorial::OnUpdate(float) {
  if (!m_current) return;
  const Controller* device = GetWorld().Get<Input>()->LastActive();
  const ControllerKind kind = device ? device->m_kind : ControllerKind::Keyboard;
  const Ref<Node> hints = kind == ControllerKind::Custom     ? m_touchHints
                          : kind == ControllerKind::Joystick ? m_current->m_PadHints
                                                             : m_current->m_KeyHints;
  for (const auto& row : m_panelTutorialControls->GetNode().Children()) row->SetActive(hints == row.get());
}

// The objective

void UIObjectiveLog::Describe(Schema<UIObjectiveLog>& schema) {
  schema.Fields<&UIObjectiveLog::m_Animator>().Calls<&UIObjectiveLog::OnPanelAnimOutroCompleted>();
}

void UIObjectiveLog::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  Listen<&UIObjectiveLog::OnWorkshopStart>(Gameplay::LaunchTutorialWorkshopStart);
  Listen<&UIObjectiveLog::OnWorkshopEnd>(Gameplay::LaunchTutorialWorkshopEnd);
}

void UIObjectiveLog::OnWorkshopStart(TutorialWorkshop* workshop) {
  if (!workshop) return;
  m_CurrentWorkshopData = workshop;
  GameModeDataManager::Get().SetObjectiveLogVisibility(true);
  m_Animator->Set(PlayAnimationTrigger, 1);
  if (workshop->m_Objectives.empty()) return;
  m_objective.Compose(Bind(this, [first = workshop->m_Objectives.front()] {
    GameModeDataManager::Get().SetObjectiveText(
        LocalizationDB::LocalizeFormat(first->m_TextTevraID, 0, first->m_MaxCount));
  }));
}

void UIObjectiveLog::OnWorkshopEnd(TutorialWorkshop* workshop) {
  if (workshop && workshop == m_CurrentWorkshopData) m_Animator->Set(PlayAnimationTrigger, 1);
}

void UIObjectiveLog::OnPanelAnimOutroCompleted() { GameModeDataManager::Get().SetObjectiveLogVisibility(false); }

}  // namespace Zanter
