#pragma once
#include "base/binding/LoomarkController.h"
#include "engine/canvas/widgets/ScrollView.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Adds pages to the scroll view on the same node. Its content must consist of evenly spaced widgets. When the player
/// releases the view, it scrolls to the nearest widget, or to the next one after a swipe. Does nothing if there are
/// fewer than two widgets.
class UIScrollViewSnap : public Component, public IDrag {
public:
  float m_scrollSnapSpeed = 4;  // maximum speed in pages per second
  float m_swipeThreshold = 1;   // minimum speed of a swipe in pages per second
  float m_softDampen = 3;       // each frame scrolls by the remaining distance divided by this value

  /// Scrolls to the widget with this index, counted from the left or from the top.
  void SnapToWidget(int index);
  void ScrollToWidget(int index);
  int activeWidgetCount() const;
  int maxWidgetIndex() const { return activeWidgetCount() - 1; }
  /// Returns the index counted from the left or from the bottom, which is how the scroll view counts.
  int targetWidgetIndex() const { return m_targetWidgetIndex; }
  /// Converts between counting from the top and counting from the bottom.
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
  float m_multiStepBoost = 1;  // speed factor for scrolling across several widgets
  Loomark::ControllerSubscription m_update;
};

/// Shows a dot for each page of a UIScrollViewSnap, and highlights the current one.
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
