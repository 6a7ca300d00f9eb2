#pragma once
#include "base/binding/BaseMockData.h"

#include <string>

namespace Zanter {

using namespace Engine;
class OnlineModule;

/// Commands for the buttons of the menus.
class IMenuDataManager : public virtual Loomark::IBaseDataManager {
public:
  virtual void ContinueFromPostMatchScoreboard() = 0;
  virtual void ContinueFromPostMatchResults() = 0;
  virtual void ContinueFromGenericUnlockReward() = 0;
  virtual void ContinueFromWeaponTutorial() = 0;
  virtual void MainMenu_PressPlay() = 0;
  virtual void ClosePopupScreen() = 0;
  virtual void OpenOptions() = 0;
  virtual void CloseOptions() = 0;
  virtual void OpenProgression() = 0;
  virtual void CloseProgression() = 0;
  virtual void ShowLeaveMatchConfirmation() = 0;
  virtual void ShowQuitGameConfirmation() = 0;
  virtual void GoHome() = 0;
  virtual void GoToCharacterInformation() = 0;
  virtual void CloseCharacterInformation() = 0;
  virtual void GoToHeroOverview() = 0;
  virtual void CloseHeroOverview() = 0;
  virtual bool FtueCompleted() const = 0;
  virtual std::string ProfileId() const = 0;
  virtual std::string_view ApplicationId() const = 0;
  virtual bool DevMenuFlow() const = 0;
  static IMenuDataManager& Get();
  static void Describe(Schema<IMenuDataManager>&);
};

/// Implementation that the manager and its mock share.
class MenuCommands : public IMenuDataManager {
public:
  void OpenOptions() override;
  void CloseOptions() override;
  void OpenProgression() override;
  void CloseProgression() override;
  void GoHome() override;
  void GoToCharacterInformation() override;
  bool FtueCompleted() const override { return m_FtueCompleted; }
  bool DevMenuFlow() const override { return m_DevMenuFlow; }

protected:
  bool m_FtueCompleted = true;
  bool m_DevMenuFlow = false;
};

/// Returns whether the player has signed in without save slots, because the services have switched them off or sent a
/// wrong list of switches. They can play, but their progress isn't saved.
bool PlaysWithoutSaveSlots();

/// Initialized once the player's save slots have been read, or immediately if the client has none.
class MenuDataManager : public Loomark::BaseDataManager, public MenuCommands {
public:
  explicit MenuDataManager(bool fillParameters);

  void ContinueFromPostMatchScoreboard() override;
  void ContinueFromPostMatchResults() override;
  void ContinueFromGenericUnlockReward() override;
  void ContinueFromWeaponTutorial() override;
  void MainMenu_PressPlay() override;
  void ClosePopupScreen() override;
  void ShowLeaveMatchConfirmation() override;
  void ShowQuitGameConfirmation() override;
  void CloseCharacterInformation() override;
  void GoToHeroOverview() override;
  void CloseHeroOverview() override;
  std::string ProfileId() const override;
  std::string_view ApplicationId() const override;

private:
  bool AutoIntialised() const override;
  void OnPlayerSlotModuleRunningChanged(OnlineModule& module, bool running);
  void OnProgressionDataUpdated();
};

/// Its continue buttons open the screens after a match one after the other.
class MenuDataManagerMock : public Loomark::BaseMockData, public MenuCommands {
public:
  void ContinueFromPostMatchScoreboard() override;
  void ContinueFromPostMatchResults() override;
  void ContinueFromGenericUnlockReward() override;
  void ContinueFromWeaponTutorial() override;
  void MainMenu_PressPlay() override {}
  void ClosePopupScreen() override;
  void ShowLeaveMatchConfirmation() override {}
  void ShowQuitGameConfirmation() override {}
  void CloseCharacterInformation() override;
  void GoToHeroOverview() override;
  void CloseHeroOverview() override;
  std::string ProfileId() const override { return m_ProfileId; }
  std::string_view ApplicationId() const override { return m_ApplicationId; }
  static void Describe(Schema<MenuDataManagerMock>& schema);

private:
  std::string m_ProfileId = "PROFILE-0000-0001", m_ApplicationId = "APPLICATION-1";
};

}  // namespace Zanter
