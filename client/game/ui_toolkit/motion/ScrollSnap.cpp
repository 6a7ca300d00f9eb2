#include "client/game/ui_toolkit/motion/ScrollSnap.h"

#include "base/binding/Extensions.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/type/Schema.h"

namespace Velk::Corvale::Orvix {

int UIScrollViewSnap::activeWidgetCount() const {
  return Loomark::EngineExtensions::ActiveChildCount(m_scrollRect->m_content->GetNode());
}

float UIScrollViewSnap::Position() const {
  return m_scrollRect->m_horizontal ? m_scrollRect->Position().x : m_scrollRect->Position().y;
}

void UIScrollViewSnap::SetPosition(float position) {
  Vec2 both = m_scrollRect->Position();
  (m_scrollRect->m_horizontal ? both.x : both.y) = position;
  m_scrollRect->SetPosition(both);
}

void UIScrollViewSnap::ScrollToWidget(int index) {
  if (activeWidgetCount() < 2) return;
  const int target = Reversed(std::clamp(index, 0, maxWidgetIndex()));
  m_multiStepBoost = float(std::max(1, std::abs(m_targetWidgetIndex - target)));
  m_targetWidgetIndex = target;
}

void UIScrollViewSnap::SnapToWidget(int index) {
  ScrollToWidget(index);
  if (activeWidgetCount() >= 2) SetPosition(float(m_targetWidgetIndex) / float(maxWidgetIndex()));
}

void UIScrollViewSnap::WhenEnabled() {
  Loomark::Initalisation::CreateLoomarkController(GetWorld());
  m_update.Begin(Loomark::LoomarkController::onUpdate, Bind<&UIScrollViewSnap::Update>(this));
}

void UIScrollViewSnap::Update() {
  const int count = activeWidgetCount();
  if (count < 2) return;
  const bool wasScrolling = std::exchange(m_lastUserScrolling, m_userScrolling);
  if (m_userScrolling && !wasScrolling) {
    m_startScrollPos = Position();
    m_startScrollTime = GetWorld().GetTime().Total();
  }
  if (m_userScrolling) return;
  if (wasScrolling) ChooseTarget(count);
  m_targetWidgetIndex = std::clamp(m_targetWidgetIndex, 0, count - 1);
  Glide(count);
}

void UIScrollViewSnap::ChooseTarget(int count) {
  int target = RoundToInt(Position() * float(count - 1));
  if (target == m_targetWidgetIndex) {
    const auto seconds = float(GetWorld().GetTime().Total() - m_startScrollTime);
    const float speed = (Position() - m_startScrollPos) * float(count) / (seconds > 0 ? seconds : 1);
    if (Abs(speed) > m_swipeThreshold) target += int(Sign(speed));
  }
  m_targetWidgetIndex = target;
  m_multiStepBoost = 1;
}

void UIScrollViewSnap::Glide(int count) {
  const float max = GetWorld().GetTime().Delta() * m_scrollSnapSpeed * m_multiStepBoost / float(count);
  const float distance = float(m_targetWidgetIndex) / float(count - 1) - Position();
  SetPosition(Position() + Clamp(distance / Max(m_multiStepBoost * m_softDampen, 1), -max, max));
}

void UIScrollViewSnap::Describe(Schema<UIScrollViewSnap>& s) {
  using Self = UIScrollViewSnap;
  s.Fields<&Self::m_scrollSnapSpeed, &Self::m_swipeThreshold, &Self::m_softDampen>();
  s.Calls<&Self::SnapToWidget, &Self::ScrollToWidget>();
}

// Pips

void UIScrollSnapPips::WhenEnabled() {
  Loomark::Initalisation::CreateLoomarkController(GetWorld());
  m_update.Begin(Loomark::LoomarkController::onUpdate, Bind<&UIScrollSnapPips::Update>(this));
  Update();
}

void UIScrollSnapPips::Update() {
  const int count = m_uIScrollViewSnap->activeWidgetCount();
  for (; std::ssize(m_pips) > count; m_pips.pop_back()) {
    Destroy(m_pips.back().m_plain);
    Destroy(m_pips.back().m_highlighted);
  }
  while (std::ssize(m_pips) < count) {
    m_pips.push_back({GetWorld().Instantiate(m_pipTemplate, {m_pipParent}),
                      GetWorld().Instantiate(m_pipHighlightedTemplate, {m_pipParent})});
  }
  const int current = m_uIScrollViewSnap->Reversed(std::min(m_uIScrollViewSnap->targetWidgetIndex(), count - 1));
  for (int i = 0; i < count; ++i) {
    m_pips[i].m_plain->SetActive(i != current);
    m_pips[i].m_highlighted->SetActive(i == current);
  }
}

void UIScrollSnapPips::Describe(Schema<UIScrollSnapPips>& s) {
  using Self = UIScrollSnapPips;
  s.Named<&Self::m_uIScrollViewSnap>("view");
  s.Fields<&Self::m_pipTemplate, &Self::m_pipHighlightedTemplate, &Self::m_pipParent>();
}

}  // namespace Velk::Corvale::Orvix
