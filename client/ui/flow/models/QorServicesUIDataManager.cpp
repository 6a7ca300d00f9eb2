#include "client/ui/flow/models/QorServicesUIDataManager.h"

#include "base/binding/DataInterface.h"
#include "client/game/startup/boot/Main.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"
#include "shared/ui_toolkit/localization/LocalizationDBBinder.h"

namespace Zanter {

void IQorServicesUIDataManager::Describe(Schema<IQorServicesUIDataManager>& s) {
  using I = IQorServicesUIDataManager;
  Loomark::Bindable<&I::ShouldShowUsernamePrompt, &I::KelvoUserName, &I::KelvoPassword, &I::ConnectionStatusText,
                    &I::ConnectToQorServices, &I::SetKelvoUserName, &I::SetKelvoPassword, &I::AutoConnectIfPossible>(s);
  s.Annotate<&I::KelvoPassword>(SecretAttribute());
}

QorServicesUIDataManager::QorServicesUIDataManager(bool fillParameters) : BaseDataManager(fillParameters) {
  Main::Instance->ClientFlow().AppliedStateTransition.Add(
      Bind<&QorServicesUIDataManager::OnAppliedStateTransition>(this));
}

void QorServicesUIDataManager::ConnectToQorServices() {
  Main::Instance->ClientFlow().RequestLogin(m_KelvoUserName, m_KelvoPassword);
}

void QorServicesUIDataManager::OnAppliedStateTransition(ClientFlow::ClientFlowState,
                                                        ClientFlow::ClientFlowState current) {
  using Tessaryn::Localization::LocalizationDB;
  std::string status;
  if (current == ClientFlow::ClientFlowState::StateLogin) LocalizationDB::Localize(TEVRA_STATUS_SIGNINGIN, status);
  if (current == ClientFlow::ClientFlowState::StateError) LocalizationDB::Localize(TEVRA_STATUS_SIGNINFAILED, status);
  SetAndAnnounce<&IQorServicesUIDataManager::ConnectionStatusText>(m_ConnectionStatusText, status);
}

// The mock

void QorServicesUIDataManagerMock::Describe(Schema<QorServicesUIDataManagerMock>& schema) {
  using T = QorServicesUIDataManagerMock;
  schema.Fields<&T::m_SupportsSilentLogin, &T::m_ConnectionStatusText>();
}

void QorServicesUIDataManagerMock::WhenLoaded() {
  m_ShouldShowUsernamePrompt = !m_SupportsSilentLogin;
  BaseMockData::WhenLoaded();
}

void QorServicesUIDataManagerMock::ConnectToQorServices() {
  m_ConnectionStatusText = "Connecting...\n (but not really)\n" + m_KelvoUserName;
  m_ShouldShowUsernamePrompt = false;
  CallOnChanged<&IQorServicesUIDataManager::ConnectionStatusText>();
  CallOnChanged<&IQorServicesUIDataManager::ShouldShowUsernamePrompt>();
}

void QorServicesUIDataManagerMock::AutoConnectIfPossible() {
  if (!m_SupportsSilentLogin) return;
  m_ConnectionStatusText = "AutoConnecting... (but not really)";
  CallOnChanged<&IQorServicesUIDataManager::ConnectionStatusText>();
}

}  // namespace Zanter
