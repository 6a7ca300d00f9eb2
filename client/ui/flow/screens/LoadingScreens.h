#pragma once
#include "client/ui/flow/screens/BaseScreen.h"
#include "engine/world/Routine.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"

namespace Engine {
class Image;
class Sprite;
}  // namespace Engine

namespace Zanter {

/// Covers the screen while a match loads: a picture, what the game mode is about, and a hint that changes.
class ScreenLoading : public BaseScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  bool SelectFirstSelectable() override { return ClearSelection(); }

  void SetBackground(bool isTutorial);
  void SetTitleAndSubText(bool isTutorial);
  /// Goes on until the screen is gone: the tutorial's hints in their order, the others at random.
  void SetLoadingHint(bool tutorial);

  static void Describe(Schema<ScreenLoading>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  bool BackInternal() override { return false; }
  Routine ShowHints(bool tutorial);

  Ref<Sprite> m_TutorialBackgroundSprite;
  std::vector<Ref<Sprite>> m_BackgroundSprites;
  Ref<Image> m_Background;
  Ref<LocalizedUIText> m_LoadingText, m_Title, m_SubText;
  float m_DelayBetweenHints = 3;  // real seconds
  Running m_hints;
};

/// A cover that lets nothing through, not even the back input.
class ScreenLoadingBlocker : public BaseScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  bool SelectFirstSelectable() override { return true; }

private:
  bool BackInternal() override { return true; }
};

class ScreenLoadingMenu : public BaseScreen {
  bool BackInternal() override { return false; }
};

class ScreenLoadingFTUETutorial : public BaseScreen {
  bool BackInternal() override { return false; }
};

}  // namespace Zanter
