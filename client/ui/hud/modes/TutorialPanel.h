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

/// Shows the name and the progress of the current workshop (a lesson of the tutorial), and which keys or buttons to
/// press on the device in use.
class UiHudGameModeTutorial : public UiHudGameModeBase {
public:
  struct TutoObjectiveData {
    Ref<TutorialWorkshop> m_Workshop;
    int32_t m_TitleLocalizationId = -1;
    // Instruction for touch screens, and the icon of the control to touch
    int32_t m_ContentLocalizationId = -1;
    Ref<Sprite> m_InputOverlay;
    Ref<Node> m_KeyHints, m_PadHints;  // may be the same node
    Ref<VideoClip> m_CapsuleVideo;
    std::string m_WayPoint;  // id of the way point that is marked during this objective

    static void Describe(Schema<TutoObjectiveData>& schema);
  };

  void Initialize(ScreenHud& screenHud) override;
  /// Plays the clip in a loop. Hides the video if `clip` is null.
  void ShowVideo(bool shouldShow, const Ref<VideoClip>& clip);

  static void Describe(Schema<UiHudGameModeTutorial>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void OnWorkshopStart(TutorialWorkshop* workshop);
  void OnWorkshopEnd(TutorialWorkshop* workshop);
  void OnObjectiveUpdated(int32_t objectiveId, int32_t count);
  void MarkWayPoint(const std::string& identifier);

  std::vector<TutoObjectiveData> m_tutoObjectiveDatas;
  const TutoObjectiveData* m_current = nullptr;  // null between workshops
  Ref<Node> m_markedWayPoint;
  Ref<Group> m_panelTutorialObjective, m_panelTutorialControls;
  Ref<Tessaryn::Localization::LocalizedUIText> m_objectiveTitleTxt, m_objectiveContentTxt;
  Ref<Label> m_stepTxt;
  Ref<Node> m_pips;  // has one child for each repetition of the exercise, with a child "done" that marks it as done
  Ref<Node> m_touchHints;
  Ref<Image> m_ControlsInputOverlay;
  Ref<VideoPlayer> m_videoPlayer;
};

/// Shows the first objective of the current workshop. Its animator uses one trigger for both showing and hiding.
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
