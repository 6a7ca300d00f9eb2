/*
 * Declares the menus' actions and a few launch and profile values as an interface that screens
 * bind to, with the implementation that UIManager::Initialize registers.
 */
#pragma once
#include "client/binding/core/BaseDataManager.h"

#include <string>

namespace Zanter {

using namespace Engine;

/// Where the menus' buttons lead.
class IMenuDataManager : public virtual Loomark::IBaseDataManager {
public:
  virtual void ContinueFromPostMatchScoreboard() = 0;
  virtual void ContinueFromPostMatchResults() = 0;
  virtual void MainMenu_PressPlay() = 0;
  virtual void ClosePopupScreen() = 0;
  virtual void OpenOptions() = 0;
  virtual void CloseOptions() = 0;
  virtual void ShowLeaveMatchConfirmation() = 0;
  virtual void ShowQuitGameConfirmation() = 0;
  virtual void GoHome() = 0;
  virtual std::string ProfileId() const = 0;
  virtual std::string_view ApplicationId() const = 0;
  virtual bool DevMenuFlow() const = 0;
  // Returns a reference, so a caller can't test for a manager that hasn't been made yet; call it
  // after UIManager::Initialize.
  static IMenuDataManager& Get();
  // A new member has to be listed there as well before screens can bind to it.
  static void Describe(Schema<IMenuDataManager>&);
};

class MenuDataManager : public Loomark::BaseDataManager, public IMenuDataManager {
public:
  explicit MenuDataManager(bool fillParameters) : BaseDataManager(fillParameters) {}

  void ContinueFromPostMatchScoreboard() override;
  void ContinueFromPostMatchResults() override;
  void MainMenu_PressPlay() override;
  void ClosePopupScreen() override;
  void OpenOptions() override;
  void CloseOptions() override;
  void ShowLeaveMatchConfirmation() override;
  void ShowQuitGameConfirmation() override;
  void GoHome() override;
  std::string ProfileId() const override;
  std::string_view ApplicationId() const override;
  bool DevMenuFlow() const override;
};

}  // namespace Zanter
