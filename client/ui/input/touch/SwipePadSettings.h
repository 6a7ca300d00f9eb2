#pragma once
#include "engine/content/Asset.h"
#include "engine/render/Texture.h"
#include "engine/type/Schema.h"

namespace Zanter {
using namespace Engine;

/// Settings for the detection of swipes. Lengths are in pad units, in which the pad extends from -1 to 1. Times are in
/// seconds, angles in degrees.
class SwipePadSettings : public Asset {
public:
  bool EnableContinuousDetection = false;  // whether a touch can consist of more than one swipe unit
  float MinSwipePointSqrDistance = 0.01f;  // square of the distance after which the next point of a unit is recorded
  float SwipePointMinimumTrackingDistance = 10;  // samples of a resting finger are skipped if they are closer than this
  float SwipePointHoldTimeStart = 0.5f;          // a finger that rests for this time holds the pad

  // Conditions that end a swipe unit
  bool UseSwipeUnitSpeedSegmentation = true;
  float SwipeActivationSpeed = 1, SwipeDeactivationSpeed = 0;
  bool UseSwipeUnitAngleSegmentation = true;
  float SwipeSplitAngle = 0;
  bool UseSwipeUnitDistanceSegmentation = true;
  float SwipeUnitSegmentationDistance = 0.3f;

  // Conditions that decide which command a swipe unit is
  float TapInputMaxValidDelay = 0.4f;
  float MinAttackSwipeDistance = 0.2f;
  bool UseSwipePadVerticalAngleThreshHold = false;
  float VerticalSwipeAngleThreshold = 80;

  int32_t SwipeUnitPoolSize = 5, SwipeUnitPointPoolSize = 50, SwipePadPointPoolSize = 100;

  bool EnableSwipeUIFeedback = true;
  float SwipeTrailDisplayTime = 0.7f;
  float SwipeFadeInDuration = 0.25f, SwipeFadeOutDuration = 0.35f, SwipeFadePauseDuration = 1;

  // What the debug view of the pad displays, which the console command SwipePadDebug switches on. There is one texture
  // for each reason why a swipe unit can end. The points of a unit are drawn with the texture of its reason.
  bool DisplaySwipePoints = true, DisplaySwipeUnitDetails = false, DisplaySwipeUnitBoundingBox = false;
  float PointScaleFactor = 0.4f;
  Ref<Texture> UnsetSwipePointTexture, DistanceSwipePointTexture, AngleSwipePointTexture, SpeedSwipePointTexture,
      TouchStopSwipePointTexture;

  // Accepted in files, but not used.
  bool EnableDebugUI = true, DisplaySwipeUnitDebugControls = true, DisplaySwipePadTrackingDetails = true;
  bool DisplaySwipeDeadZone = false;
  Ref<Asset> CustomGUISkin;
  Ref<Texture> ActiveSwipePointTexture;
  float SwipeBufferPointFactor = 1, FeedbackPulseTime = 1, FeedbackPulseSizeMax = 80, FeedbackPulseSizeMin = 64;

  static void Describe(Schema<SwipePadSettings>& schema) {
    using T = SwipePadSettings;
    schema.Fields<&T::EnableContinuousDetection, &T::MinSwipePointSqrDistance, &T::SwipePointMinimumTrackingDistance,
                  &T::SwipePointHoldTimeStart, &T::UseSwipeUnitSpeedSegmentation, &T::SwipeActivationSpeed,
                  &T::SwipeDeactivationSpeed, &T::UseSwipeUnitAngleSegmentation, &T::SwipeSplitAngle,
                  &T::UseSwipeUnitDistanceSegmentation, &T::SwipeUnitSegmentationDistance>();
    schema.Fields<&T::MinAttackSwipeDistance, &T::UseSwipePadVerticalAngleThreshHold, &T::VerticalSwipeAngleThreshold,
                  &T::SwipeUnitPoolSize, &T::SwipeUnitPointPoolSize, &T::SwipePadPointPoolSize,
                  &T::EnableSwipeUIFeedback, &T::SwipeTrailDisplayTime, &T::SwipeFadeInDuration,
                  &T::SwipeFadeOutDuration, &T::SwipeFadePauseDuration, &T::TapInputMaxValidDelay>();
    schema.Fields<&T::DisplaySwipePoints, &T::DisplaySwipeUnitDetails, &T::DisplaySwipeUnitBoundingBox,
                  &T::PointScaleFactor, &T::EnableDebugUI, &T::DisplaySwipeUnitDebugControls,
                  &T::DisplaySwipePadTrackingDetails, &T::DisplaySwipeDeadZone, &T::SwipeBufferPointFactor,
                  &T::FeedbackPulseTime, &T::FeedbackPulseSizeMax, &T::FeedbackPulseSizeMin>();
    schema.Optional<&T::UnsetSwipePointTexture, &T::DistanceSwipePointTexture, &T::AngleSwipePointTexture,
                    &T::SpeedSwipePointTexture, &T::TouchStopSwipePointTexture, &T::ActiveSwipePointTexture,
                    &T::CustomGUISkin>();
  }
};

}  // namespace Zanter
