#pragma once
#include "engine/math/Vec2.h"
#include "shared/match/effects/BaseGameModeEffect.h"

#include <vector>

namespace Engine {
class Animator;
}

namespace Zanter {

enum class WidgetType : int32_t;

// Effects that players see or hear. They fire events of the hub, and screens read the details from the effect itself.
// Texts are ids of the text database; for -1 the debug text next to it is shown. Times are in seconds.

enum class GameplayPopupType : int32_t { None, Objective, Modal };

class PopupGameModeEffect : public BaseGameModeEffect {
public:
  int32_t m_PopupTitleTevraID = -1;
  std::string m_DebugPopupTitle = "<Unset Title>";
  int32_t m_PopupMessageTevraID = -1;
  std::string m_DebugPopupMessage = "<Unset>";
  int32_t m_PopupButtonTevraID = 151;
  GameplayPopupType m_Type = GameplayPopupType::None;
  float m_Duration = 0;  // 0 means until it is closed
  float m_DurationBeforeDisplaying = 0;
  float m_ButtonAppearanceDelay = 1;

  void LaunchEffect(World& world) const override;
  static void Describe(Schema<PopupGameModeEffect>& schema);
};

/// A popup that is shown during the running match. Its texts aren't translated.
class AnimatedPopupGameModeEffect : public BaseGameModeEffect {
public:
  int32_t m_PopupId = 0;  // identifies the popup for HideAnimatedPopupGameModeEffect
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
