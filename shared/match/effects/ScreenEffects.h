#pragma once
#include "engine/math/Vec2.h"
#include "shared/match/effects/BaseGameModeEffect.h"

#include <vector>

namespace Engine {
class Animator;
}

namespace Zanter {

enum class WidgetType : int32_t;

// What players see and hear of a script. The screens listen to the hub and take the rest from the effect itself. Texts
// are lines of the text database; -1 is none, and the text beside it is shown instead. Times are seconds.

enum class GameplayPopupType : int32_t { None, Objective, Modal };

class PopupGameModeEffect : public BaseGameModeEffect {
public:
  int32_t m_PopupTitleTevraID = -1;
  std::string m_DebugPopupTitle = "<Unset Title>";
  int32_t m_PopupMessageTevraID = -1;
  std::string m_DebugPopupMessage = "<Unset>";
  int32_t m_PopupButtonTevraID = 151;
  GameplayPopupType m_Type = GameplayPopupType::None;
  float m_Duration = 0;  // 0: until it is closed
  float m_DurationBeforeDisplaying = 0;
  float m_ButtonAppearanceDelay = 1;

  void LaunchEffect(World& world) const override;
  static void Describe(Schema<PopupGameModeEffect>& schema);
};

/// A popup over the running match. Its texts are shown as they stand.
class AnimatedPopupGameModeEffect : public BaseGameModeEffect {
public:
  int32_t m_PopupId = 0;  // by which another effect hides it
  std::string m_PopupTitle = "<Unset Title>", m_PopupMessage = "<Unset>";
  float m_PopupDuration = 5;
  Vec2 m_PopupPosition{500, 500}, m_PopupAnchorMin, m_PopupAnchorMax;
  Ref<Animator> m_AnimationController;
  bool m_WaitUntilModalPopupClose = false;

  void LaunchEffect(World& world) const override;
  static void Describe(Schema<AnimatedPopupGameModeEffect>& schema);
};

class HideAnimatedPopupGameModeEffect : public BaseGameModeEffect {
public:
  int32_t m_PopupId = 0;

  void LaunchEffect(World& world) const override;
  static void Describe(Schema<HideAnimatedPopupGameModeEffect>& schema);
};

class ToggleWidgetVisibilityGameModeEffect : public BaseGameModeEffect {
public:
  bool m_IsVisible = true;
  std::vector<WidgetType> m_ToggledWidgets;

  void LaunchEffect(World& world) const override;
  static void Describe(Schema<ToggleWidgetVisibilityGameModeEffect>& schema);
};

}  // namespace Zanter
