#pragma once
#include "base/binding/BaseMockData.h"
#include "client/game/online/social/ModerationModule.h"

namespace Zanter {

/// Values and commands for the screens of the onboarding, or first-time user experience (FTUE): check boxes, the name
/// field and the continue buttons.
class IFTUEDataManager : public virtual Loomark::IBaseDataManager {
public:
  virtual bool AcceptedTerms() const = 0;
  virtual void SetAcceptedTerms(bool value) = 0;
  /// Whether the player has agreed to send error reports.
  virtual bool AcceptedPrivacy() const = 0;
  virtual void SetAcceptedPrivacy(bool value) = 0;
  virtual void ContinueFromTermsAndConditions() = 0;
  virtual void ContinueFromBetaDisclaimer() = 0;
  /// Not implemented: it throws. Only the mock opens the screen that calls it.
  virtual void ContinueFromBasicGameplayControls() = 0;
  virtual void ContinueFromUnlockReward() = 0;
  virtual std::string_view PlayerName() const = 0;
  virtual void SetPlayerName(std::string_view name) = 0;
  virtual void ContinueFromNameInput() = 0;
  static void Describe(Schema<IFTUEDataManager>&);
};

/// Stores the player's input for the manager and its mock.
class FTUEForm : public IFTUEDataManager {
public:
  bool AcceptedTerms() const override { return m_AcceptedTerms; }
  void SetAcceptedTerms(bool value) override;
  bool AcceptedPrivacy() const override { return m_AcceptedPrivacy; }
  void SetAcceptedPrivacy(bool value) override;
  std::string_view PlayerName() const override { return m_PlayerName; }
  void SetPlayerName(std::string_view name) override;
  void ContinueFromBasicGameplayControls() override;

protected:
  bool m_AcceptedTerms = false, m_AcceptedPrivacy = false;
  std::string m_PlayerName;
};

/// Saves the player's input in the Preferences save slot and completes the onboarding steps. Names must pass moderation
/// first.
class FTUEDataManager : public Loomark::BaseDataManager, public FTUEForm {
public:
  explicit FTUEDataManager(bool fillParameters);

  void ContinueFromTermsAndConditions() override;
  void ContinueFromBetaDisclaimer() override;
  void ContinueFromUnlockReward() override;
  void ContinueFromNameInput() override;

private:
  void OnPlayerSlotModuleChanged(OnlineModule& module, bool running);
  void ModerationModuleOnOnModerationResult(const ModerationModule::Verdict& verdict);
  static void UpdateQuenridgePermission(bool canSendErrorReports);
  void UpdatePlayerName() const;
  void UpdatePlayerNameAndCompleteOnboardingStep() const;

  // Has a value while the moderation of a name is pending.
  std::optional<ModerationModule::Verdict> m_ModerationInfoTask;
  std::string m_nameInModeration;  // the name for which it was requested
};

/// Only opens the next screen.
class FTUEDataManagerMock : public Loomark::BaseMockData, public FTUEForm {
public:
  void ContinueFromTermsAndConditions() override;
  void ContinueFromBetaDisclaimer() override;
  void ContinueFromUnlockReward() override;
  void ContinueFromNameInput() override;
  static void Describe(Schema<FTUEDataManagerMock>& schema);
};

}  // namespace Zanter
