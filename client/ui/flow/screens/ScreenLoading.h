#pragma once
#include "client/ui/flow/screens/BaseScreen.h"
#include "engine/world/Routine.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"

namespace Engine {
class Image;
class Sprite;
}  // namespace Engine

namespace Zanter {

/// Covers the screen while a match loads. Shows a picture, a description of the game mode, and changing hints. If the
/// server doesn't respond, the player can leave.
class ScreenLoading : public BaseScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  bool SelectFirstSelectable() override { return ClearSelection(); }

  void SetBackground(bool isTutorial);
  void SetTitleAndSubText(bool isTutorial);
  /// Starts to show hints, which change until the screen is destroyed: the tutorial's hints in order, all others at
  /// random.
  void SetLoadingHint(bool tutorial);

  static void Describe(Schema<ScreenLoading>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void OnDestroying() override;
  bool BackInternal() override { return false; }
  void LeaveMatch();
  Routine ShowHints(bool tutorial);

  Ref<Sprite> m_TutorialBackgroundSprite;
  std::vector<Ref<Sprite>> m_BackgroundSprites;
  Ref<Image> m_Background;
  Ref<Node> m_connection;  // shown while the server doesn't respond, with a button to leave
  Ref<LocalizedUIText> m_LoadingText, m_Title, m_SubText;
  float m_DelayBetweenHints = 3;  // seconds of real time
  RoutineHandle m_hints;
};

}  // namespace Zanter
