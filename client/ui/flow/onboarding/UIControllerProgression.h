#pragma once
#include "client/game/online/profile/PlayerSlot.h"
#include "client/ui/flow/manager/BaseUIController.h"
#include "engine/event/Event.h"

namespace Zanter {

class OnlineModule;

/// Leads a new player through the onboarding. The step that he has reached is kept in the Progression save slot.
class UIControllerProgression : public BaseUIController {
public:
  using PlayerOnboardingSteps = Zanter::PlayerOnboardingSteps;
  static constexpr std::string_view TutorialArenaName = "Map_Fortress";

  /// The UI manager's; none once that has shut down.
  static UIControllerProgression* Get();

  /// The save slot was read, or a step completed.
  Event<> OnDataUpdated;

  /// Whether the save slot has been read.
  bool IsReady() const { return m_playerSlotProgression != nullptr; }
  /// The first until it is ready.
  PlayerOnboardingSteps PlayerOnboardingCurrentStep() const;
  /// Always, with the launch options that skip it.
  bool IsOnboardingFinished() const;

  /// Does nothing unless `step` is the current one.
  void CompleteOnboardingStep(PlayerOnboardingSteps step, bool goToNextStep);
  /// Replaces all screens by those of the current step.
  void GoToNextOnboardingStep();
  /// Writes the save slots now, not in the next frame.
  static void SaveProgression();

private:
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void ModuleRunningChanged(OnlineModule& module, bool running);
  void OnPlayerSlotReady();
  void BeginWithTerms();
  void StartTutorial();

  PlayerSlot* m_playerSlotProgression = nullptr;  // the save-slot module's, which outlives the UI
};

}  // namespace Zanter
