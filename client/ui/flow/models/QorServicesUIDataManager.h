#pragma once
#include "base/binding/BaseMockData.h"
#include "client/game/flow/client/ClientFlow.h"

namespace Zanter {

/// The values of the sign-in screen: the player's input, and the state of the sign-in.
class IQorServicesUIDataManager : public virtual Loomark::IBaseDataManager {
public:
  virtual bool ShouldShowUsernamePrompt() const = 0;
  virtual std::string_view KelvoUserName() const = 0;
  /// Bind this only to a masked input field.
  virtual std::string_view KelvoPassword() const = 0;
  virtual std::string_view ConnectionStatusText() const = 0;
  /// Starts the sign-in. Does nothing unless the player is signed out.
  virtual void ConnectToQorServices() = 0;
  virtual void SetKelvoUserName(std::string_view username) = 0;
  virtual void SetKelvoPassword(std::string_view password) = 0;
  virtual void AutoConnectIfPossible() = 0;
  static void Describe(Schema<IQorServicesUIDataManager>&);
};

/// Stores the values that the manager and its mock share.
class SignInForm : public IQorServicesUIDataManager {
public:
  bool ShouldShowUsernamePrompt() const override { return m_ShouldShowUsernamePrompt; }
  std::string_view KelvoUserName() const override { return m_KelvoUserName; }
  std::string_view KelvoPassword() const override { return m_KelvoPassword; }
  std::string_view ConnectionStatusText() const override { return m_ConnectionStatusText; }
  void SetKelvoUserName(std::string_view username) override { m_KelvoUserName = username; }
  void SetKelvoPassword(std::string_view password) override { m_KelvoPassword = password; }

protected:
  bool m_ShouldShowUsernamePrompt = false;
  std::string m_KelvoUserName, m_KelvoPassword, m_ConnectionStatusText;
};

/// Signs in without asking for a name: if there is none, the account belongs to the device.
class QorServicesUIDataManager : public Loomark::BaseDataManager, public SignInForm {
public:
  static constexpr int32_t TEVRA_STATUS_SIGNINGIN = 17, TEVRA_STATUS_SIGNINFAILED = 18;

  explicit QorServicesUIDataManager(bool fillParameters);
  void ConnectToQorServices() override;
  void AutoConnectIfPossible() override {
    if (CanAutoConnect()) ConnectToQorServices();
  }
  bool CanAutoConnect() const { return true; }

private:
  void OnAppliedStateTransition(ClientFlow::ClientFlowState previous, ClientFlow::ClientFlowState current);
};

class QorServicesUIDataManagerMock : public Loomark::BaseMockData, public SignInForm {
public:
  QorServicesUIDataManagerMock() { m_ShouldShowUsernamePrompt = true; }
  void WhenLoaded() override;
  void ConnectToQorServices() override;
  void AutoConnectIfPossible() override;
  static void Describe(Schema<QorServicesUIDataManagerMock>& schema);

private:
  bool m_SupportsSilentLogin = false;
};

}  // namespace Zanter
