#pragma once
#include "client/game/online/social/NewsModule.h"
#include "client/ui/flow/screens/Panels.h"
#include "engine/world/Routine.h"

namespace Engine {
class Animator;
class Image;
class Label;
}  // namespace Engine

namespace Zanter {

/// Shows the items of the news one after the other.
class UIPanelMainMenuNewsFeed : public UIPanelBase {
public:
  /// Shows the next item. Called by the feed's animation while the texts are invisible.
  void UpdateDisplay();
  static void Describe(Schema<UIPanelMainMenuNewsFeed>& schema);

private:
  static constexpr double SecondsPerItem = 6;

  void OnPanelAwaked(ZanterBehaviourRegister& rbr) override;
  void OnDestroyingPanel() override {}
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void OnDataUpdated();
  void OnNewsArrived();
  void Show(const NewsModule::NewsItem& item);
  Routine CycleBetweenNews();
  const NewsModule::NewsItem& GetNextNews();

  Ref<Animator> m_animator;
  Ref<Image> m_newsImg;
  Ref<Label> m_newsTxtTitle, m_newsTxtBody;
  int32_t m_currentNewsIndex = 0;
};

}  // namespace Zanter
