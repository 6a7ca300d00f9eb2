#pragma once
#include "client/game/online/social/NewsModule.h"
#include "client/ui/flow/screens/Panels.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/world/Routine.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"

namespace Engine {
class Animator;
class Group;
}  // namespace Engine

namespace Zanter {

class UIControllerNews;

/// Two buttons that lead to the play menu. They take no input while the menu flow would refuse it.
class UIPanelMainMenuPlayActions : public UIPanelBase {
public:
  Ref<ZanterButton> PlayBtn() const { return m_playBtn; }
  static void Describe(Schema<UIPanelMainMenuPlayActions>& schema);

private:
  void OnPanelAwaked(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void OnDestroyingPanel() override {}
  void RegisterEvents() override;
  void OnUpdate(float deltatime) override;
  void PlayModeBtn_OnClick();
  void PlayBtn_OnClick() { PlayModeBtn_OnClick(); }

  Ref<Group> m_canvaGroup;
  Ref<ZanterButton> m_playModeBtn, m_playBtn;
};

/// Shows one item of the news after the other.
class UIPanelMainMenuNewsFeed : public UIPanelBase {
public:
  /// Shows the next item. The feed's animation calls it while the texts are faded out.
  void UpdateDisplay();
  static void Describe(Schema<UIPanelMainMenuNewsFeed>& schema);

private:
  static constexpr double SecondsPerItem = 6;

  void OnPanelAwaked(ZanterBehaviourRegister& rbr) override;
  void OnDestroyingPanel() override {}
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void OnDataUpdated();
  Routine CycleBetweenNews();
  const NewsModule::NewsItem& GetNextNews();

  Ref<Animator> m_animator;
  Ref<Image> m_newsImg;
  Ref<Label> m_newsTxtTitle, m_newsTxtBody;
  int32_t m_currentNewsIndex = 0;
};

/// A slide of the slideshow.
class UIPanelMainMenuDynamicSlideshowBase : public UIPanelBase {
public:
  int32_t SlideTitle() const { return m_slideTitleLocalization; }
  void SetSlideTitle(int32_t line) { m_slideTitleLocalization = line; }
  virtual void OnPanelClicked() = 0;

protected:
  void OnPanelAwaked(ZanterBehaviourRegister&) override {}
  void OnDestroyingPanel() override {}

private:
  int32_t m_slideTitleLocalization = -1;
};

/// Leads to the leaderboard.
class UIPanelMainMenuDynamicSlideshowLeaderboard : public UIPanelMainMenuDynamicSlideshowBase {
public:
  void AddPlayerEntry(std::string_view playerName, std::string_view rating);
  void OnPanelClicked() override;
  static void Describe(Schema<UIPanelMainMenuDynamicSlideshowLeaderboard>& schema);

private:
  void OnPanelAwaked(ZanterBehaviourRegister& rbr) override;
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void OnDataUpdated() {}  // the services have no rankings to show

  Ref<Node> m_playerEntryTemplate;  // with two labels: the name, then the rating
};

/// Leads to the wardrobe.
class UIPanelMainMenuDynamicSlideshowPromo : public UIPanelMainMenuDynamicSlideshowBase {
public:
  void OnPanelClicked() override;

private:
  void OnPanelAwaked(ZanterBehaviourRegister& rbr) override;
};

/// Shows its slides in turn, under one button that acts for the slide of the moment.
class UIPanelMainMenuDynamicSlideshow : public UIPanelBase {
public:
  /// Shows the first slide. Nothing turns before this.
  void InitializePanelManager(UIPanelManager& panelManager);
  static void Describe(Schema<UIPanelMainMenuDynamicSlideshow>& schema);

private:
  static constexpr double SecondsPerSlide = 5;

  void OnPanelAwaked(ZanterBehaviourRegister&) override { m_rotation = Run(SlideshowRotation()); }
  void OnDestroyingPanel() override { m_rotation.Stop(); }
  void RegisterEvents() override;
  Routine SlideshowRotation();
  void UpdateTitle();
  void BtnPanel_OnClick();
  UIPanelMainMenuDynamicSlideshowBase* CurrentSlide() const;

  Ref<ZanterButton> m_btnPanel;
  UIPanelManager::UiPanelGroup m_panelGroupSlides;
  Ref<Node> m_panelsContainer;
  Ref<LocalizedUIText> m_txtTitle;
  UIPanelManager* m_panelManager = nullptr;  // of the screen that it stands on
  Running m_rotation;
};

}  // namespace Zanter
