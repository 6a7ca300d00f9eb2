#pragma once
#include "client/ui/flow/screens/Panels.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/world/Routine.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"

namespace Zanter {

/// Base class of the slides of the slideshow.
class UIPanelMainMenuDynamicSlideshowBase : public UIPanelBase {
public:
  int32_t SlideTitle() const { return m_slideTitleLocalization; }
  void SetSlideTitle(int32_t localizationKey) { m_slideTitleLocalization = localizationKey; }
  virtual void OnPanelClicked() = 0;

protected:
  void OnPanelAwaked(ZanterBehaviourRegister&) override {}
  void OnDestroyingPanel() override {}

private:
  int32_t m_slideTitleLocalization = -1;
};

/// Slide that opens the leaderboard when clicked.
class UIPanelMainMenuDynamicSlideshowLeaderboard : public UIPanelMainMenuDynamicSlideshowBase {
public:
  void AddPlayerEntry(std::string_view playerName, std::string_view rating);
  void OnPanelClicked() override;
  static void Describe(Schema<UIPanelMainMenuDynamicSlideshowLeaderboard>& schema);

private:
  void OnPanelAwaked(ZanterBehaviourRegister& rbr) override;
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void OnDataUpdated() {}  // does nothing, because the services have no rankings

  Ref<Node> m_playerEntryTemplate;  // has two labels: the name, then the rating
};

/// Slide that opens the wardrobe when clicked.
class UIPanelMainMenuDynamicSlideshowPromo : public UIPanelMainMenuDynamicSlideshowBase {
public:
  void OnPanelClicked() override;

private:
  void OnPanelAwaked(ZanterBehaviourRegister& rbr) override;
};

/// Shows its slides in turn. One button below them performs the action of the current slide.
class UIPanelMainMenuDynamicSlideshow : public UIPanelBase {
public:
  /// Shows the first slide and starts the slideshow.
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
  UIPanelManager* m_panelManager = nullptr;  // owned by the screen that contains the slideshow
  RoutineHandle m_rotation;
};

}  // namespace Zanter
