#pragma once
#include "client/game/online/profile/PlayerSlot.h"
#include "client/ui/flow/manager/BaseUIController.h"
#include "engine/event/Event.h"

namespace Zanter {

class OnlineModule;

/// Guides new players through the onboarding. The current step is stored in the Progression save slot.
class UIControllerProgression : public BaseUIController {
public:
  using PlayerOnboardingSteps = Zanter::PlayerOnboardingSteps;
  static constexpr std::string_view TutorialArenaName = "Map_Fortress";

  /// Returns the instance that the UI manager owns, or null after the UI manager has shut down.
  static UIControllerProgression* Get();

  /// Raised when the save slot has been read and when a step has been completed.
  Event<> OnDataUpdated;

  /// Returns whether the save slot has been read.
  bool IsReady() const { return m_playerSlotProgression != nullptr; }
  /// Returns the first step until the save slot has been read.
  PlayerOnboardingSteps PlayerOnboardingCurrentStep() const;
  /// Always returns true if the launch options skip the onboarding.
  bool IsOnboardingFinished() const;

  /// Does nothing unless `step` is the current step.
  void CompleteOnboardingStep(PlayerOnboardingSteps step, bool goToNextStep);
  /// Closes all screens and opens those of the current step.
  void GoToNextOnboardingStep();
  /// Writes the save slots immediately instead of in the next frame.
  static void SaveProgression();

private:
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void ModuleRunningChanged(OnlineModule& module, bool running);
  void OnPlayerSlotReady();
  void BeginWithTerms();
  void StartTutorial();

  PlayerSlot* m_playerSlotProgression = nullptr;  // owned by the save-slot module, which outlives the UI
};

}  // namespace Zanter
