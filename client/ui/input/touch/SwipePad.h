#pragma once
#include "client/ui/input/touch/SwipePadSettings.h"
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/core/RectTransform.h"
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

  /// Returns the position with the origin in the upper left corner, in pixels.
  Vec2 ScreenPositionGui(float screenHeight) const { return {ScreenPosition.x, screenHeight - ScreenPosition.y}; }
};

enum class SwipePadCommand : int32_t { Unset, Up, Right, Down, Left, Tap, Hold, Count };
enum class SwipeUnitSplitReason : int32_t { None, Angle, Speed, Distance, TouchHold, TouchStopped };

/// One swipe, tap or hold of a finger, and the line that displays it. A pad has a fixed number of units and reuses
/// them.
class SwipeUnit {
public:
  SwipeUnit(SwipePad& pad, const Ref<CanvasLineRenderer>& line);

  /// Takes the contents of `points`, which is empty afterwards. `index` is the unit's number within the touch, `number`
  /// its number on this pad.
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
  /// Seconds from the unit's first point until the unit was completed.
  float Lifetime() const { return float(m_activationTime - m_creationTime); }
  /// Average speed in pad units per second.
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

/// Tracks one finger, divides its path into units, and displays the command that each unit was recognised as. It only
/// displays commands and triggers none. The RightTouchControl passes the finger's events to it.
class SwipePad : public UIBehaviour {
public:
  enum class SwipeTrackingState : int32_t { Inactive, Holding, Swiping, SwipeDone, WaitingForReset };
  /// noTracking never ends a swipe unit while the finger moves. The other two modes are the same.
  enum class SwipeTrackingMode : int32_t { fullTracking, only2D, noTracking };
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

  static Vec2 GetScreenPointOnCanvas(const RectTransform& transform, Vec2 pixel) {
    return transform.FromScreen(pixel).value_or(Vec2());
  }
  Vec2 ConvertScreenPositionToSwipePosition(Vec2 pixel) const;
  /// Returns the pixel offset that crosses the whole pad in the given direction.
  Vec2 GetBufferedPointDisplacement(Vec2 direction) const { return Scale(direction, ScreenRect().Size()); }

  static void Describe(Schema<SwipePad>& schema);

  bool m_useSwipePadVerticalAngleThreshHold = false;  // initialized from the settings
  SwipeTrackingMode m_currentSwipeTrackingMode = SwipeTrackingMode::fullTracking;
  static inline bool s_drawsDebug = false;  // set by the console command "SwipePadDebug"

private:
  friend class SwipeUnit;

  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnStart() override;
  void OnUpdate(float deltatime) override;
  Rect ScreenRect() const { return RectTransform::Of(GetNode())->ScreenRect(); }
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
  // Centred on the pad, like the trail
  Ref<SwipeIndicatorPulse> m_swipeUpIndicator, m_swipeDownIndicator, m_swipeRightIndicator, m_swipeLeftIndicator,
      m_swipeTapIndicator, m_SwipeHoldIndicator;
  Ref<Image> m_SwipeGlowImage;
  Colour m_SwipeGlowTapColor, m_SwipeGlowHoldColor;

  int m_activePointerID = InvalidPointerIndex;
  SwipePoint m_currentSwipePoint;
  float m_currentSwipeSpeed = 0;  // pad units per second
  SwipeTrackingState m_currentSwipeTrackingState = SwipeTrackingState::Inactive;
  int m_swipeUnitIndex = 0, m_swipeUnitUniqueID = 0;
  double m_firstPointTime = 0, m_SwipePointTimeStart = 0;  // time at which the first and the latest point were added
  std::string m_swipeUnitDebugDescription;
  // The settings limit the sizes of these lists.
  std::vector<SwipePoint> m_activeSwipePoints;      // all samples, used to compute the speed
  std::vector<SwipePoint> m_queuedUnitSwipePoints;  // points of the current, unfinished unit
  std::vector<SwipeUnit> m_swipeUnitList;
  std::optional<double> m_trailClearTime;
};

}  // namespace Zanter
