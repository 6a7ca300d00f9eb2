#pragma once
#include "base/binding/BaseMockData.h"
#include "client/game/online/social/ModerationModule.h"

namespace Zanter {

/// The check boxes, the name field and the continue buttons of the onboarding's screens.
class IFTUEDataManager : public virtual Loomark::IBaseDataManager {
public:
  virtual bool AcceptedTerms() const = 0;
  virtual void SetAcceptedTerms(bool value) = 0;
  /// The consent to error reports.
  virtual bool AcceptedPrivacy() const = 0;
  virtual void SetAcceptedPrivacy(bool value) = 0;
  virtual void ContinueFromTermsAndConditions() = 0;
  virtual void ContinueFromBetaDisclaimer() = 0;
  /// Throws: the onboarding never opens that screen.
  virtual void ContinueFromBasicGameplayControls() = 0;
  virtual void ContinueFromUnlockReward() = 0;
  virtual std::string_view PlayerName() const = 0;
  virtual void SetPlayerName(std::string_view name) = 0;
  virtual void ContinueFromNameInput() = 0;
  static void Describe(Schema<IFTUEDataManager>&);
};

/// What the manager and its mock share: what the player has entered.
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

/// Keeps the answers in the Preferences save slot, and completes the steps. A name goes through moderation first.
class FTUEDataManager : public Loomark::BaseDataManager, public FTUEForm {
public:
  explicit FTUEDataManager(bool fillParameters);

  void ContinueFromTermsAndConditions() override;
  void ContinueFromBetaDisclaimer() override;
  void ContinueFromUnlockReward() override;
  void ContinueFromNameInput() override;

private:
  void OnPlayerSlotModuleChanged(OnlineModule& module, bool running);
  void ModerationModuleOnOnModerationResult(const ModerationModule::Verdict& answer);
  static void UpdateQuenridgePermission(bool canSendErrorReports);
  void UpdatePlayerName() const;
  void UpdatePlayerNameAndCompleteOnboardingStep() const;

  std::optional<ModerationModule::Verdict> m_ModerationInfoTask;  // while it is pending
};

/// Only walks from screen to screen.
class FTUEDataManagerMock : public Loomark::BaseMockData, public FTUEForm {
public:
  void ContinueFromTermsAndConditions() override;
  void ContinueFromBetaDisclaimer() override;
  void ContinueFromUnlockReward() override;
  void ContinueFromNameInput() override;
  static void Describe(Schema<FTUEDataManagerMock>& schema);
};

}  // namespace Zanter
