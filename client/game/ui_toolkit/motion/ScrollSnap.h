#pragma once
#include "base/binding/LoomarkController.h"
#include "engine/canvas/widgets/ScrollView.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Makes pages of the scroll view beside it, whose content holds evenly spaced widgets: let go, it glides to the
/// nearest, or after a flick to the next. With fewer than two it does nothing.
class UIScrollViewSnap : public Component, public IDrag {
public:
  float m_scrollSnapSpeed = 4;  // pages in a second, at most
  float m_swipeThreshold = 1;   // pages in a second that make a flick
  float m_softDampen = 3;       // each frame covers that part of the remaining way

  /// Widgets count from the left, or from the top.
  void SnapToWidget(int index);
  void ScrollToWidget(int index);
  int activeWidgetCount() const;
  int maxWidgetIndex() const { return activeWidgetCount() - 1; }
  /// As the view counts: from the left, or from the bottom.
  int targetWidgetIndex() const { return m_targetWidgetIndex; }
  /// From one way of counting to the other.
  int Reversed(int index) const { return m_scrollRect->m_horizontal ? index : maxWidgetIndex() - index; }
  const Ref<ScrollView>& scrollRect() const { return m_scrollRect; }

  void WhenDragBegins(const PointerEvent&) override { m_userScrolling = true; }
  void WhenDragEnds(const PointerEvent&) override { m_userScrolling = false; }
  void WhenLoaded() override { m_scrollRect = GetNode().Find<ScrollView>(); }
  static void Describe(Schema<UIScrollViewSnap>&);

protected:
  void WhenEnabled() override;
  void WhenStarted() override { SnapToWidget(0); }
  void WhenDisabled() override { m_update.End(); }

private:
  void Update();
  void ChooseTarget(int count);
  void Glide(int count);
  float Position() const;
  void SetPosition(float position);

  Ref<ScrollView> m_scrollRect;
  bool m_lastUserScrolling = false, m_userScrolling = false;
  float m_startScrollPos = 0;
  double m_startScrollTime = 0;
  int m_targetWidgetIndex = 0;
  float m_multiStepBoost = 1;  // a jump over several widgets glides so much faster
  Loomark::ControllerSubscription m_update;
};

/// A pip for each page of a snapping view; that of the current one is highlighted.
class UIScrollSnapPips : public Component {
public:
  Ref<UIScrollViewSnap> m_uIScrollViewSnap;
  Ref<Node> m_pipTemplate, m_pipHighlightedTemplate, m_pipParent;
  static void Describe(Schema<UIScrollSnapPips>&);

protected:
  void WhenEnabled() override;
  void WhenDisabled() override { m_update.End(); }

private:
  struct Pip {
    Ref<Node> m_plain, m_highlighted;
  };
  void Update();

  std::vector<Pip> m_pips;
  Loomark::ControllerSubscription m_update;
};

}  // namespace Velk::Corvale::Orvix
