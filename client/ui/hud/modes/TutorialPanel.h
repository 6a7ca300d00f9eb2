#pragma once
#include "client/ui/hud/modes/GameModePanels.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/render/Video.h"

namespace Tessaryn::Localization {
class LocalizedUIText;
}

namespace Zanter {

/// Names the running workshop, shows how far it has come, and tells what to press on the device in use.
class UiHudGameModeTutorial : public UiHudGameModeBase {
public:
  struct TutoObjectiveData {
    Ref<TutorialWorkshop> m_Workshop;
    int32_t m_TitleLocalizationId = -1;
    // For fingers: what to do, and the sign on that control
    int32_t m_ContentLocalizationId = -1;
    Ref<Sprite> m_InputOverlay;
    Ref<Node> m_KeyHints, m_PadHints;  // may be the same
    Ref<VideoClip> m_CapsuleVideo;
    std::string m_Place;  // identifier of a way point that is marked meanwhile

    static void Describe(Schema<TutoObjectiveData>& schema);
  };

  void Initialize(ScreenHud& screenHud) override;
  /// Again and again. Without a clip it hides.
  void ShowVideo(bool shouldShow, const Ref<VideoClip>& clip);

  static void Describe(Schema<UiHudGameModeTutorial>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void OnWorkshopStart(TutorialWorkshop* workshop);
  void OnWorkshopEnd(TutorialWorkshop* workshop);
  void OnObjectiveUpdated(int32_t objectiveId, int32_t count);
  void MarkPlace(const std::string& identifier);

  std::vector<TutoObjectiveData> m_tutoObjectiveDatas;
  const TutoObjectiveData* m_current = nullptr;  // none between workshops
  Ref<Node> m_markedPlace;
  Ref<Group> m_panelTutorialObjective, m_panelTutorialControls;
  Ref<Tessaryn::Localization::LocalizedUIText> m_objectiveTitleTxt, m_objectiveContentTxt;
  Ref<Label> m_stepTxt;
  Ref<Node> m_pips;  // each child has a child "done"
  Ref<Node> m_touchHints;
  Ref<Image> m_ControlsInputOverlay;
  Ref<VideoPlayer> m_videoPlayer;
};

/// Shows what the running workshop asks for first. Its animator comes and goes with the same trigger.
class UIObjectiveLog : public UIHUDWidget {
public:
  static constexpr const char* PlayAnimationTrigger = "PlayAnimation";
  void OnPanelAnimOutroCompleted();
  static void Describe(Schema<UIObjectiveLog>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnWorkshopStart(TutorialWorkshop* workshop);
  void OnWorkshopEnd(TutorialWorkshop* workshop);

  Ref<Animator> m_Animator;
  const TutorialWorkshop* m_CurrentWorkshopData = nullptr;
  ComposedText m_objective;
};

}  // namespace Zanter
