/*
 * Gives the debug options compile-time names, so that a misspelt constant fails to compile instead
 * of silently matching nothing. Code passes a constant to IsDebugOptionEnabled, whose constexpr
 * answer lets the compiler drop a branch that depends on it alone. A comparison there sees the
 * dotted text, which must match exactly, including case. The function's parameter name is
 * commented out and has to be restored before it can be compared.
 */
#pragma once
#include <string_view>

namespace Zanter {

/// Names of the debug options of the simulation and the state recorder.
struct DebugOptions {
  static constexpr std::string_view LocalAwareness = "Pawn.Services.LocalAwareness";
  static constexpr std::string_view SwipeHandlerReachLimits = "Pawn.Swipe.ReachLimits";
  static constexpr std::string_view SwipeHandlerDrawSwipe = "Pawn.Swipe.DrawSwipe";
  // The text ends in the singular "Point", unlike the constant, so a search for one spelling can
  // miss the other.
  static constexpr std::string_view SwipeHandlerDraw3dSwipePoints = "Pawn.Swipe.Draw3dSwipePoint";
  static constexpr std::string_view SwipeHandlerDraw3dSquare = "Pawn.Swipe.Draw3dSwipePadSquare";
  static constexpr std::string_view SwipeHandlerDrawTrajectory = "Pawn.Swipe.Draw3dSwipePadTrajectory";
  static constexpr std::string_view SwipeHandlerUseLineTrajectory = "Pawn.Swipe.UseLineTrajectory";
  static constexpr std::string_view ShowAllColliders = "Pawn.Collider.ShowAll";
  static constexpr std::string_view ShowCollidersOnHit = "Pawn.Collider.OnHit";
  static constexpr std::string_view ShowWeaponCollider = "Pawn.Collider.ShowWeaponCollider";
  static constexpr std::string_view ShowAoETelegraph = "Pawn.AoE.Telegraph";
  static constexpr std::string_view ShowPredictedPositionHistory = "Pawn.Movement.ShowPredictedPositionHistory";
  // The text says "Rollback" where the constant says "LocalPawnMovementHandler".
  // DisableRollbackLerp below is a separate option with its own text.
  static constexpr std::string_view ShowLocalPawnMovementHandlerLerpHistory = "Pawn.Movement.ShowRollbackLerpHistory";
  static constexpr std::string_view DisableRollbackLerp = "Pawn.Movement.DisableRollbackLerp";
  static constexpr std::string_view ShowReplicaLerpHistory = "Pawn.Movement.ShowReplicaLerpHistory";
  // This option and the next are independent names, so code that reads both must decide which one
  // wins.
  static constexpr std::string_view ForceOriginalSkin = "Pawn.Customization.ForceOriginalSkin";
  static constexpr std::string_view ForceAlternateSkin = "Pawn.Customization.ForceAlternateSkin";
  static constexpr std::string_view ShowVelocityHistory = "Pawn.Movement.ShowVelocityHistory";
  static constexpr std::string_view DisableMovement = "Pawn.Movement.DisableMovement";
  static constexpr std::string_view ContactHandlerScrutel = "Scrutel.ContactHandler";
  static constexpr std::string_view AbilitySystemHandlerScrutel = "Scrutel.AbilitySystemHandler";
  static constexpr std::string_view DisplayInputsScrutel = "Scrutel.DisplayInputs";

  /// Always false, because no build has a way to switch options on. To try one, compare its name here.
  static constexpr bool IsDebugOptionEnabled(std::string_view /*option*/) { return false; }
};

}  // namespace Zanter
