#pragma once
#include "client/ui/input/touch/SwipePadSettings.h"
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/core/Rect.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/input/Pointers.h"

#include <span>

namespace Engine {
class DebugGui;
}

namespace Zanter {

class CanvasLineRenderer;
class SwipeIndicatorPulse;
class SwipePad;

struct SwipePoint {
  Vec2 SwipePosition;   // in pad units
  Vec2 ScreenPosition;  // in pixels

  /// From the upper left.
  Vec2 ScreenPositionGui(float screenHeight) const { return {ScreenPosition.x, screenHeight - ScreenPosition.y}; }
};

enum class SwipePadCommand : int32_t { Unset, Up, Right, Down, Left, Tap, Hold, Count };
enum class SwipeUnitSplitReason : int32_t { None, Angle, Speed, Distance, TouchHold, TouchStopped };

/// One stroke, tap or hold, and the line that shows it. A pad has a few and uses them again.
class SwipeUnit {
public:
  SwipeUnit(SwipePad& pad, const Ref<CanvasLineRenderer>& line);

  /// Empties `points`. `index` counts the units of the touch, `number` those of the pad.
  void Activate(std::vector<SwipePoint>& points, int index, int number, SwipeUnitSplitReason reason);
  void Deactivate();
  void Update();
  SwipePadCommand ComputeSwipePadCommand() const;
  std::string ComputeSwipeUnitDescription() const;
  void DrawDebug(DebugGui& gui) const;

  bool IsActive() const { return m_isActive; }
  SwipePadCommand ComputedSwipeCommand() const { return m_swipeUnitCommand; }
  SwipeUnitSplitReason SplitReason() const { return m_splitReason; }
  Vec2 SwipeStartPoint() const { return m_swipePoints.empty() ? Vec2() : m_swipePoints.front().SwipePosition; }
  Vec2 SwipeEndPoint() const { return m_swipePoints.empty() ? Vec2() : m_swipePoints.back().SwipePosition; }
  float Length() const { return Distance(SwipeStartPoint(), SwipeEndPoint()); }
  /// Seconds from its first point until it was made.
  float Lifetime() const { return float(m_activationTime - m_creationTime); }
  /// Pad units in a second.
  float Speed() const { return Lifetime() > 0 ? Length() / Lifetime() : 0; }

private:
  Ref<Texture> DebugPointTexture() const;

  SwipePad* m_parentSwipePad;
  Ref<CanvasLineRenderer> m_SwipeUnitLineRenderer;
  std::vector<SwipePoint> m_swipePoints;
  double m_creationTime = 0, m_activationTime = 0;
  int m_swipeUnitIndex = 0, m_swipeUnitUID = 0;
  bool m_isActive = false;
  SwipePadCommand m_swipeUnitCommand = SwipePadCommand::Unset;
  SwipeUnitSplitReason m_splitReason = SwipeUnitSplitReason::None;
};

/// Follows one finger, cuts its way into units, and shows what each of them was. It only draws: no command comes of it.
/// The RightTouchControl hands it the finger.
class SwipePad : public UIBehaviour {
public:
  enum class SwipeTrackingState : int32_t { Inactive, Holding, Swiping, SwipeDone, WaitingForReset };
  enum class SwipeTrackingMode : int32_t { fullTracking, only2D, noTracking };  // the last splits nothing
  static constexpr int InvalidPointerIndex = -10;
  static constexpr size_t MinSwipePointCount = 3;

  void OnPointerDown(const PointerEvent& event);
  void OnDrag(const PointerEvent& event);
  void OnPointerUp(const PointerEvent& event);

  Ref<SwipePadSettings> Settings() const { return m_swipePadSettings; }
  CanvasLineRenderer& Trail() const;
  const SwipePoint& CurrentSwipePoint() const { return m_currentSwipePoint; }
  SwipeTrackingState CurrentSwipeTrackingState() const { return m_currentSwipeTrackingState; }
  std::span<const SwipePoint> ActiveSwipePoints() const { return m_activeSwipePoints; }
  std::span<const SwipeUnit> SwipeUnitList() const { return m_swipeUnitList; }
  std::string BuildTrackingDescription() const;

  static Vec2 GetScreenPointOnCanvas(const Rect& rect, Vec2 pixel) { return rect.FromScreen(pixel).value_or(Vec2()); }
  Vec2 ConvertScreenPositionToSwipePosition(Vec2 pixel) const;
  /// So many pixels that it crosses the pad in that direction.
  Vec2 GetBufferedPointDisplacement(Vec2 direction) const { return Scale(direction, OnScreen().Size()); }

  static void Describe(Schema<SwipePad>& schema);

  bool m_useSwipePadVerticalAngleThreshHold = false;  // at first as in the settings
  SwipeTrackingMode m_currentSwipeTrackingMode = SwipeTrackingMode::fullTracking;
  static inline bool s_drawsDebug = false;  // the console command "SwipePadDebug" switches it

private:
  friend class SwipeUnit;

  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnStart() override;
  void OnUpdate(float deltatime) override;
  Area OnScreen() const { return Rect::Of(GetNode())->OnScreen(); }
  double Now() const;
  void SampleSpeed(float deltatime);
  void QueuePoint();
  void Segment();
  void AdvanceTrackingState();
  SwipeUnitSplitReason FindSplitReason() const;
  void CreateSwipeUnit(SwipeUnitSplitReason reason);
  void ShowFeedback(SwipePadCommand command);
  void ClearPoints();
  void ClearTrail();
  void ScheduleTrailClear();
  void DrawDebug();

  Ref<SwipePadSettings> m_swipePadSettings;
  Ref<CanvasLineRenderer> m_CanvasLineRenderer;
  float m_SwipeTrailDisplayDuration = 1;  // seconds
  // Centred on the pad, as the trail is
  Ref<SwipeIndicatorPulse> m_swipeUpIndicator, m_swipeDownIndicator, m_swipeRightIndicator, m_swipeLeftIndicator,
      m_swipeTapIndicator, m_SwipeHoldIndicator;
  Ref<Image> m_SwipeGlowImage;
  Colour m_SwipeGlowTapColor, m_SwipeGlowHoldColor;

  int m_activePointerID = InvalidPointerIndex;
  SwipePoint m_currentSwipePoint;
  float m_currentSwipeSpeed = 0;  // pad units in a second
  SwipeTrackingState m_currentSwipeTrackingState = SwipeTrackingState::Inactive;
  int m_swipeUnitIndex = 0, m_swipeUnitUniqueID = 0;
  double m_firstPointTime = 0, m_SwipePointTimeStart = 0;  // when the first and the last point were queued
  std::string m_swipeUnitDebugDescription;
  // These never grow beyond what the settings say.
  std::vector<SwipePoint> m_activeSwipePoints;      // every sample, for the speed
  std::vector<SwipePoint> m_queuedUnitSwipePoints;  // of the unit that is forming
  std::vector<SwipeUnit> m_swipeUnitList;
  std::optional<double> m_trailClearTime;
};

}  // namespace Zanter
