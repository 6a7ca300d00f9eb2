#include "client/ui/input/touch/SwipePad.h"

#include "base/debug/ZanterConsole.h"
#include "base/logging/Logs.h"
#include "client/ui/input/touch/SwipeVisuals.h"
#include "engine/canvas/debug/DebugGui.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

bool IsInPadCircle(const SwipePoint& point) { return point.SwipePosition.SquaredLength() < 1; }

/// Returns false and logs an error if the list is full.
bool AddPoint(std::vector<SwipePoint>& list, const SwipePoint& point, std::string_view name) {
  if (list.size() < list.capacity()) return list.push_back(point), true;
  Logs::LogError(Logs::Cat::GAMEPLAY, "SwipePad: {0} pool is full - now has {1} points.", name, list.size());
  return false;
}

}  // namespace

// SwipeUnit

SwipeUnit::SwipeUnit(SwipePad& pad, const Ref<CanvasLineRenderer>& line)
    : m_parentSwipePad(&pad), m_SwipeUnitLineRenderer(line) {
  m_swipePoints.reserve(size_t(std::max(pad.Settings()->SwipeUnitPointPoolSize, 0)));
  line->m_tint = {0, 0, 1, line->m_tint.a};
}

void SwipeUnit::Activate(std::vector<SwipePoint>& points, int index, int number, SwipeUnitSplitReason reason) {
  m_swipePoints.assign(points.begin(), points.begin() + ptrdiff_t(std::min(points.size(), m_swipePoints.capacity())));
  CanvasLineRenderer& line = *m_SwipeUnitLineRenderer;
  line.Clear();
  line.SetEnabled(true);
  if (points.size() > 1) {
    const Vec2 first = points.front().ScreenPosition, last = points.back().ScreenPosition;
    const Vec2 beyond = last + m_parentSwipePad->GetBufferedPointDisplacement((last - first).Normalized());
    for (const Vec2 pixel : {first, last, beyond}) line.Add(line.PointAt(pixel));
  }
  points.clear();
  m_isActive = true;
  m_activationTime = m_parentSwipePad->Now();
  m_creationTime = m_swipePoints.empty() ? m_activationTime : m_parentSwipePad->m_firstPointTime;
  m_swipeUnitIndex = index;
  m_swipeUnitUID = number;
  m_splitReason = reason;
  m_swipeUnitCommand = ComputeSwipePadCommand();
}

void SwipeUnit::Deactivate() {
  m_isActive = false;
  m_SwipeUnitLineRenderer->SetEnabled(false);
}

void SwipeUnit::Update() {
  if (!m_isActive || m_swipeUnitCommand == SwipePadCommand::Hold) return;
  if (m_parentSwipePad->Now() - m_activationTime > m_parentSwipePad->Settings()->SwipeTrailDisplayTime) Deactivate();
}

SwipePadCommand SwipeUnit::ComputeSwipePadCommand() const {
  using enum SwipePadCommand;
  const SwipePadSettings& settings = *m_parentSwipePad->Settings();
  if (m_swipePoints.size() < 2 || Length() < settings.MinAttackSwipeDistance) {
    if (m_swipeUnitIndex > 0) return Unset;
    if (m_splitReason == SwipeUnitSplitReason::TouchHold) return Hold;
    return Lifetime() <= settings.TapInputMaxValidDelay ? Tap : Unset;
  }
  const Vec2 swipe = SwipeEndPoint() - SwipeStartPoint();
  const bool isVertical =
      m_parentSwipePad->m_useSwipePadVerticalAngleThreshHold
          ? Atan2(Abs(swipe.y), Abs(swipe.x)) * DegreesPerRadian > settings.VerticalSwipeAngleThreshold
          : Abs(swipe.y) > Abs(swipe.x);
  if (isVertical) return swipe.y > 0 ? Up : Down;
  return swipe.x > 0 ? Right : Left;
}

std::string SwipeUnit::ComputeSwipeUnitDescription() const {
  return Format(
      "Swipe Unit #{0}\nCommand : {1}\nSplit Reason : {2}\nPoint count : {3}\nLength : {4}\nLifetime : {5}\nSpeed : "
      "{6}\n"
      "Creation Time : {7}\nUnit Index : {8}\n",
      m_swipeUnitUID, m_swipeUnitCommand, m_splitReason, m_swipePoints.size(), Length(), Lifetime(), Speed(),
      m_creationTime, m_swipeUnitIndex);
}

Ref<Texture> SwipeUnit::DebugPointTexture() const {
  const SwipePadSettings& settings = *m_parentSwipePad->Settings();
  switch (m_splitReason) {
    case SwipeUnitSplitReason::None: return settings.UnsetSwipePointTexture;
    case SwipeUnitSplitReason::Angle: return settings.AngleSwipePointTexture;
    case SwipeUnitSplitReason::Speed: return settings.SpeedSwipePointTexture;
    case SwipeUnitSplitReason::Distance: return settings.DistanceSwipePointTexture;
    case SwipeUnitSplitReason::TouchStopped: return settings.TouchStopSwipePointTexture;
    default: return {};
  }
}

void SwipeUnit::DrawDebug(DebugGui& gui) const {
  if (m_swipePoints.empty()) return;
  const SwipePadSettings& settings = *m_parentSwipePad->Settings();
  const Vec2 screen = gui.ScreenSize();
  const float padding = screen.x / 100;
  Vec2 low = screen, high;
  for (const SwipePoint& point : m_swipePoints) {
    const Vec2 at = point.ScreenPositionGui(screen.y);
    low = {Min(low.x, at.x - padding), Min(low.y, at.y - padding)};
    high = {Max(high.x, at.x + padding), Max(high.y, at.y + padding)};
  }
  if (settings.DisplaySwipeUnitBoundingBox) {
    gui.Box({low.x, low.y, high.x - low.x, high.y - low.y}, Format("Swipe #{0}", m_swipeUnitUID));
  }
  if (settings.DisplaySwipeUnitDetails) {
    gui.Box({low.x + padding, low.y - screen.y / 4, screen.x / 5, screen.y / 4}, ComputeSwipeUnitDescription());
  }
  const Ref<Texture> texture = settings.DisplaySwipePoints ? DebugPointTexture() : nullptr;
  if (!texture) return;
  const Vec2 size = Vec2{float(texture->Width()), float(texture->Height())} * settings.PointScaleFactor;
  for (const SwipePoint& point : m_swipePoints) {
    const Vec2 corner = point.ScreenPositionGui(screen.y) - size / 2;
    gui.Fill({corner.x, corner.y, size.x, size.y}, Colour::White, texture);
  }
}

// SwipePad

void SwipePad::OnStart() {
  ZanterDevConsole::ZanterConsole::Add(
      "SwipePadDebug", +[] { s_drawsDebug = !s_drawsDebug; });
  if (!m_swipePadSettings) return;
  const size_t points = size_t(std::max(m_swipePadSettings->SwipePadPointPoolSize, 0));
  m_activeSwipePoints.reserve(points);
  m_queuedUnitSwipePoints.reserve(points);
  for (int i = 0; i < m_swipePadSettings->SwipeUnitPoolSize; ++i) {
    m_swipeUnitList.emplace_back(*this, GetWorld().Instantiate(m_CanvasLineRenderer, {.m_parent = &GetNode()}));
  }
  for (const auto& pulse : GetNode().FindAll<SwipeIndicatorPulse>()) pulse->Initialize(*this);
  m_useSwipePadVerticalAngleThreshHold = m_swipePadSettings->UseSwipePadVerticalAngleThreshHold;
}

CanvasLineRenderer& SwipePad::Trail() const { return *m_CanvasLineRenderer; }

double SwipePad::Now() const { return GetWorld().GetTime().Total(); }

Vec2 SwipePad::ConvertScreenPositionToSwipePosition(Vec2 pixel) const {
  const Rect pad = ScreenRect();
  const Vec2 offset = (pixel - pad.Centre()) * 2;
  return pad.IsEmpty() ? Vec2() : Vec2{offset.x / pad.Size().x, offset.y / pad.Size().y};
}

void SwipePad::OnPointerDown(const PointerEvent& event) {
  if (m_activePointerID != InvalidPointerIndex) return;
  m_activePointerID = event.m_pointer;
  OnDrag(event);
  m_swipeUnitIndex = 0;
  m_currentSwipeTrackingState = SwipeTrackingState::Inactive;
  ClearPoints();
  ClearTrail();
}

void SwipePad::OnDrag(const PointerEvent& event) {
  if (event.m_pointer != m_activePointerID) return;
  m_currentSwipePoint = {ConvertScreenPositionToSwipePosition(event.m_position), event.m_position};
}

void SwipePad::OnPointerUp(const PointerEvent& event) {
  if (event.m_pointer != m_activePointerID) return;
  bool hasHeld = false;
  for (SwipeUnit& unit : m_swipeUnitList) {
    if (!unit.IsActive() || unit.SplitReason() != SwipeUnitSplitReason::TouchHold) continue;
    if (m_SwipeHoldIndicator) m_SwipeHoldIndicator->StopIndicator(m_SwipeGlowImage);
    unit.Deactivate();
    hasHeld = true;
  }
  const auto& queue = m_queuedUnitSwipePoints;
  const bool isFirst = m_swipeUnitIndex == 0 && !queue.empty();
  if (!hasHeld && (isFirst ? IsInPadCircle(queue.front()) : queue.size() >= MinSwipePointCount)) {
    CreateSwipeUnit(SwipeUnitSplitReason::TouchStopped);
  }
  m_currentSwipeTrackingState = SwipeTrackingState::Inactive;
  m_activePointerID = InvalidPointerIndex;
  ClearPoints();
  ScheduleTrailClear();
}

void SwipePad::OnUpdate(float deltatime) {
  if (m_trailClearTime && Now() >= *m_trailClearTime) ClearTrail();
  if (!m_swipePadSettings) return;
  if (m_activePointerID != InvalidPointerIndex &&
      (m_swipePadSettings->EnableContinuousDetection || m_swipeUnitIndex == 0)) {
    SampleSpeed(deltatime);
    QueuePoint();
    if (m_currentSwipeTrackingState != SwipeTrackingState::Holding) Segment();
  }
  for (SwipeUnit& unit : m_swipeUnitList) unit.Update();
  if (s_drawsDebug) DrawDebug();
}

void SwipePad::DrawDebug() {
  DebugGui& gui = DebugGui::Of(GetWorld());
  m_swipeUnitDebugDescription.clear();
  for (const SwipeUnit& unit : m_swipeUnitList) {
    if (!unit.IsActive()) continue;
    unit.DrawDebug(gui);
    m_swipeUnitDebugDescription = unit.ComputeSwipeUnitDescription();
  }
  gui.Box({10, gui.ScreenSize().y / 3, 300, 300}, BuildTrackingDescription());
}

void SwipePad::SampleSpeed(float deltatime) {
  const Vec2 at = m_currentSwipePoint.SwipePosition;
  if (m_activeSwipePoints.empty()) {
    if (m_currentSwipeTrackingState != SwipeTrackingState::WaitingForReset) m_currentSwipeSpeed = 0;
  } else {
    const float moved = Distance(m_activeSwipePoints.back().SwipePosition, at);
    const bool isResting = moved < m_swipePadSettings->SwipePointMinimumTrackingDistance &&
                           m_activeSwipePoints.size() >= 2 && m_activeSwipePoints.end()[-2].SwipePosition == at;
    if (isResting) return;
    if (deltatime > 0) m_currentSwipeSpeed = moved / deltatime;
  }
  AddPoint(m_activeSwipePoints, m_currentSwipePoint, "ActiveSwipePoints");
}

void SwipePad::QueuePoint() {
  if (!m_queuedUnitSwipePoints.empty()) {
    const SwipePoint& last = m_queuedUnitSwipePoints.back();
    const float moved = (m_currentSwipePoint.SwipePosition - last.SwipePosition).SquaredLength();
    if (!IsInPadCircle(last) || moved <= m_swipePadSettings->MinSwipePointSqrDistance) return;
  }
  if (!AddPoint(m_queuedUnitSwipePoints, m_currentSwipePoint, "QueuedSwipePoints")) return;
  m_SwipePointTimeStart = Now();
  if (m_queuedUnitSwipePoints.size() == 1) m_firstPointTime = Now();
  Trail().Add(Trail().PointAt(m_currentSwipePoint.ScreenPosition));
}

void SwipePad::Segment() {
  using enum SwipeTrackingState;
  if (Now() > m_SwipePointTimeStart + m_swipePadSettings->SwipePointHoldTimeStart) {
    CreateSwipeUnit(SwipeUnitSplitReason::TouchHold);
    m_currentSwipeTrackingState = Holding;
    return;
  }
  AdvanceTrackingState();
  const SwipeUnitSplitReason reason = FindSplitReason();
  if (reason == SwipeUnitSplitReason::None) return;
  if (m_currentSwipeTrackingState != WaitingForReset) CreateSwipeUnit(reason);
  ClearPoints();
  ClearTrail();
  m_currentSwipeTrackingState = reason == SwipeUnitSplitReason::Angle ? Inactive : WaitingForReset;
}

void SwipePad::AdvanceTrackingState() {
  using enum SwipeTrackingState;
  SwipeTrackingState& state = m_currentSwipeTrackingState;
  const bool hasStopped = m_currentSwipeSpeed <= m_swipePadSettings->SwipeDeactivationSpeed;
  if (state == WaitingForReset && hasStopped) {
    ClearPoints();
    ScheduleTrailClear();
    state = Inactive;
  } else if (state == Swiping && hasStopped) {
    state = SwipeDone;
  } else if (state == Inactive && m_currentSwipeSpeed >= m_swipePadSettings->SwipeActivationSpeed) {
    state = Swiping;
  }
}

SwipeUnitSplitReason SwipePad::FindSplitReason() const {
  const SwipePadSettings& settings = *m_swipePadSettings;
  const size_t count = m_queuedUnitSwipePoints.size();
  if (m_currentSwipeTrackingMode == SwipeTrackingMode::noTracking || count < MinSwipePointCount)
    return SwipeUnitSplitReason::None;
  const auto displacement = [&](size_t from, size_t to) {
    return m_queuedUnitSwipePoints[to].SwipePosition - m_queuedUnitSwipePoints[from].SwipePosition;
  };
  const Vec2 first = displacement(0, 1).Normalized(), last = displacement(count - 2, count - 1).Normalized();
  if (settings.UseSwipeUnitAngleSegmentation && first != Vec2() && last != Vec2() &&
      Dot(first, last) <= std::cos(settings.SwipeSplitAngle * RadiansPerDegree)) {
    return SwipeUnitSplitReason::Angle;
  }
  if (settings.UseSwipeUnitSpeedSegmentation && m_currentSwipeTrackingState == SwipeTrackingState::SwipeDone) {
    return SwipeUnitSplitReason::Speed;
  }
  const bool isLongEnough = settings.UseSwipeUnitDistanceSegmentation &&
                            m_currentSwipeTrackingState != SwipeTrackingState::WaitingForReset &&
                            displacement(0, count - 1).Length() >= settings.SwipeUnitSegmentationDistance;
  return isLongEnough ? SwipeUnitSplitReason::Distance : SwipeUnitSplitReason::None;
}

void SwipePad::CreateSwipeUnit(SwipeUnitSplitReason reason) {
  const auto unit = std::ranges::find(m_swipeUnitList, false, &SwipeUnit::IsActive);
  if (unit == m_swipeUnitList.end()) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "SwipePad - Unable to create new SwipeUnit");
  }
  unit->Activate(m_queuedUnitSwipePoints, m_swipeUnitIndex++, m_swipeUnitUniqueID++, reason);
  ClearPoints();
  ScheduleTrailClear();
  ShowFeedback(unit->ComputedSwipeCommand());
}

void SwipePad::ShowFeedback(SwipePadCommand command) {
  // In the order of SwipePadCommand
  SwipeIndicatorPulse* const indicators[] = {m_swipeUpIndicator.Get(),   m_swipeRightIndicator.Get(),
                                             m_swipeDownIndicator.Get(), m_swipeLeftIndicator.Get(),
                                             m_swipeTapIndicator.Get(),  m_SwipeHoldIndicator.Get()};
  if (!m_swipePadSettings->EnableSwipeUIFeedback || command == SwipePadCommand::Unset) return;
  if (std::ranges::count(indicators, nullptr) > 0) return;
  SwipeIndicatorPulse& indicator = *indicators[size_t(command) - 1];
  if (command < SwipePadCommand::Tap) return indicator.StartIndicator(*this, command);
  if (m_SwipeGlowImage)
    m_SwipeGlowImage->m_tint = command == SwipePadCommand::Tap ? m_SwipeGlowTapColor : m_SwipeGlowHoldColor;
  indicator.MoveTo(*this);
  indicator.StartIndicator(*this, command, m_SwipeGlowImage);
}

void SwipePad::ClearPoints() {
  m_activeSwipePoints.clear();
  m_queuedUnitSwipePoints.clear();
}

void SwipePad::ClearTrail() {
  m_trailClearTime.reset();  // otherwise it would clear the next swipe
  Trail().Clear();
}

void SwipePad::ScheduleTrailClear() {
  if (!IsActive()) return ClearTrail();
  m_trailClearTime = Now() + double(m_SwipeTrailDisplayDuration);
}

std::string SwipePad::BuildTrackingDescription() const {
  const Vec2 at = m_currentSwipePoint.SwipePosition;
  return Format("Swipe Pos: ({0}, {1})\nSpeed : {2}\nState : {3}\nPoint Count = {4}\n{5}Tracking State: {3}\n", at.x,
                at.y, m_currentSwipeSpeed, m_currentSwipeTrackingState, m_activeSwipePoints.size(),
                m_swipeUnitDebugDescription);
}

void SwipePad::Describe(Schema<SwipePad>& schema) {
  using T = SwipePad;
  schema.Fields<&T::m_swipePadSettings, &T::m_CanvasLineRenderer, &T::m_SwipeTrailDisplayDuration,
                &T::m_SwipeGlowTapColor, &T::m_SwipeGlowHoldColor>();
  schema.Optional<&T::m_swipeUpIndicator, &T::m_swipeDownIndicator, &T::m_swipeRightIndicator, &T::m_swipeLeftIndicator,
                  &T::m_swipeTapIndicator, &T::m_SwipeHoldIndicator, &T::m_SwipeGlowImage>();
}

}  // namespace Zanter
