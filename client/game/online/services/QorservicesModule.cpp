#include "client/game/online/services/QorservicesModule.h"

#include "base/settings/ParseValue.h"
#include "base/settings/Settings.h"
#include "client/game/online/config/ParametersModule.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/core/OnlineUtils.h"
#include "client/game/online/services/TimedFacade.h"
#include "client/game/startup/boot/VersionStampData.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceInfo.h"
#include "engine/text/Utf8.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "services/ISdk.h"

namespace Zanter {

using QorServices::Async;

std::optional<QorServices::SessionInfo> QorservicesModule::Session() const {
  return m_QsFacade ? m_QsFacade->Session() : std::nullopt;
}
std::string QorservicesModule::SessionTicket() const { return Session().value_or(QorServices::SessionInfo()).Ticket; }
std::string QorservicesModule::SessionId() const { return Session().value_or(QorServices::SessionInfo()).SessionId; }
std::optional<OnlineEnvironment> QorservicesModule::ForcedEnvironment() const {
  const auto session = Session();
  return session ? std::optional(OnlineEnvironment(session->Environment)) : std::nullopt;
}

QorservicesModule::AutomaticCredentials QorservicesModule::GetAutomaticCredentials() const {
  std::string userName = "TK" + Context().m_world.Get<Device>()->Info().m_name;
  std::erase(userName, '-');
  return {std::string(FirstCharacters(userName, 15)), Settings::Online::TestAccountDomain.Value(),
          Settings::Online::TestAccountPassword.Value()};
}

bool QorservicesModule::CanInit() const { return OnlineModule::CanInit() && !Context().m_launchOptions.m_Offline; }

// Signing in

void QorservicesModule::EnterInit() {
  m_InitializationStep = InitializationStep::SdkConfiguration;
  m_signInTime = 0;
  m_failure.reset();
}

Transition QorservicesModule::UpdateInit(float deltaTime) {
  m_signInTime += deltaTime;
  if (!m_failure && SignIn()) return Initialized();
  if (!m_failure && m_signInTime > SignInTimeout()) m_failure = Code::Module_Qorservices_InitTimeout;
  return m_failure && SignOut() ? NotInitialized(*m_failure) : Continue;
}

/// Returns true once the player is signed in. If a step succeeds immediately, the next one starts in the same frame.
bool QorservicesModule::SignIn() {
  using T = QorservicesModule;
  constexpr std::array steps{&T::InitializeSdkConfiguration, &T::InitializeCredentials, &T::InitializeSession,
                             &T::InitializeApplication, &T::InitializePopulations};
  while (m_InitializationStep != InitializationStep::Completed) {
    if (!(this->*steps[size_t(m_InitializationStep)])()) return false;
    m_InitializationStep = InitializationStep(int(m_InitializationStep) + 1);
  }
  return true;
}

/// Calls that had no reply are repeated. Calls that were refused aren't, because the password could be wrong.
template <class T, class Begin>
bool QorservicesModule::Await(std::optional<Async<T>>& call, Begin begin, Code failure) {
  if (!call || call->Error() == TimedFacade::TimedOut) call = begin();
  if (call->Processing() || call->Error() == TimedFacade::TimedOut) return false;
  if (!call->Succeeded()) m_failure = failure;
  return !m_failure;
}

/// The SDK uses the program's own access to the platform.
bool QorservicesModule::InitializeSdk() {
  m_sdk = Context().m_world.Get<QorServices::ISdk>();
  if (!m_sdk || m_sdk->Initialize() != 0) return false;
  Log("Using engine player...");
  const PhoneServices& activity = Context().m_world.Get<Device>()->Phone();
  Log("Injecting current Activity to QorServices SDK...");
  Log("QorServices SDK init done: {0}", m_sdk->InjectActivity(activity));
  return true;
}

bool QorservicesModule::InitializeSdkConfiguration() {
  Log("Creating Session for ApplicationId: {0}", OnlineUtils::ApplicationId);
  const QorServices::GameConfig game = {.ApplicationId = std::string(OnlineUtils::ApplicationId),
                                        .BuildId = Context().m_versionStamp.BuildId(),
                                        .GameVersion = std::string(OnlineUtils::AnalyticsGameVersion),
                                        .Sku = OnlineUtils::Sku(),
                                        .GameStartData = Manager().m_client.m_gameStart()};
  if (!InitializeSdk() || m_sdk->ConfigureSdk(game) != 0) {
    m_failure = Code::Module_Qorservices_InitSdkConfigurationFailed;
    return false;
  }
  if (Context().m_launchOptions.m_EnableQorservicesDebug) m_sdk->SetLogging(true, true);
  m_QsFacade = std::make_shared<TimedFacade>(m_sdk->CreateFacade(), Context().m_world.GetClock());
  return true;
}

bool QorservicesModule::InitializeCredentials() {
  const auto account = [this] { return *m_CredentialCreation; };
  return !m_CredentialCreation ||
         Await(m_CredentialCreation, account, Code::Module_Qorservices_InitCredentialCreationFailed);
}

bool QorservicesModule::InitializeSession() {
  const auto request = [this] { return CreateSession(); };
  if (!Await(m_SessionCreation, request, Code::Module_Qorservices_InitSessionCreationFailed)) return false;
  m_ProfileId = Session().value_or(QorServices::SessionInfo()).ProfileId;
  LogAlways("ProfileId: {0}", m_ProfileId);
  return true;
}

bool QorservicesModule::InitializeApplication() {
  const auto request = [this] { return m_QsFacade->RequestInfo(std::string(OnlineUtils::ApplicationId)); };
  return Await(m_ApplicationInfoRetrieval, request, Code::Module_Qorservices_InitApplicationFetchFailed);
}

bool QorservicesModule::InitializePopulations() {
  const auto request = [this] { return m_QsFacade->RequestPopulations(); };
  if (!Await(m_PopulationsRetrieval, request, Code::Module_Qorservices_InitPopulationFetchFailed)) return false;
  for (const auto& [subject, name] : m_PopulationsRetrieval->Result()) m_Populations.push_back(subject + "." + name);
  LogAlways("Populations: {0}", OnlineUtils::ListToQueryParams(m_Populations));
  return true;
}

/// The password is passed to the SDK, and isn't stored.
QorServices::Credentials QorservicesModule::GetCredentials() {
  QorServices::Credentials credentials = Manager().m_client.m_credentials();
  if (credentials.Email.empty()) {
    LogAlways("Credentials: Silent");
  } else {
    LogAlways("Credentials: Supplied ({0})", credentials.Email);
  }
  return credentials;
}

Async<void> QorservicesModule::CreateSession() {
  const VersionStampData& stamp = Context().m_versionStamp;
  return m_QsFacade->CreateSession(GetCredentials(), ParametersModule::GetInitialGroupsApplication(),
                                   ParametersModule::GetInitialGroupsSpace(), {Manager().m_client.m_playerStart()},
                                   {{"buildVersion", stamp.BuildVersion()},
                                    {"branch", stamp.BranchName()},
                                    {"redirection", OnlineUtils::Redirection()}});
}

void QorservicesModule::ExitInit() {
  m_CredentialCreation.reset();
  m_SessionCreation.reset();
  m_ApplicationInfoRetrieval.reset();
  m_PopulationsRetrieval.reset();
}

// While signed in

bool QorservicesModule::UpdateRunning(float) {
  while (const auto notification = m_QsFacade->PopStandard()) {
    Log("Notification Received (QS): {0}", notification->Type);
  }
  while (const auto notification = m_QsFacade->PopCustom()) Receive(*notification);
  return true;
}

void QorservicesModule::Receive(const QorServices::CustomNotification& notification) {
  const auto type = ParseEnum<NotificationCustomType>(notification.Type);
  if (!type) return LogWarning("Notification Received (Custom): {0} [Unsupported]", notification.Type);
  Log("Notification Received (Custom): {0}", *type);
  m_NotificationReceivedHandlers[*type].Raise(*type, notification.Content);
}

void QorservicesModule::EventNotificationReceived(NotificationCustomType type,
                                                  const NotificationReceivedHandler& handler, bool connect) {
  connect ? RegisterToNotificationReceived(type, handler) : UnregisterFromNotificationReceived(type, handler);
}

void QorservicesModule::RegisterToNotificationReceived(NotificationCustomType type,
                                                       const NotificationReceivedHandler& handler) {
  auto& handlers = m_NotificationReceivedHandlers[type];
  if (handler && IsCommitted() && !handlers.Has(handler)) handlers.Add(handler);
}

void QorservicesModule::UnregisterFromNotificationReceived(NotificationCustomType type,
                                                           const NotificationReceivedHandler& handler) {
  m_NotificationReceivedHandlers[type].Remove(handler);
}

// Signing out

Transition QorservicesModule::UpdateTeardown(float) { return SignOut() ? Teardowned() : Continue; }

/// Deletes the session, and then shuts down the SDK, one step per call. Returns true when this is finished or has taken
/// too long, because the client must not wait for services that don't reply.
bool QorservicesModule::SignOut() {
  if (!m_sdk) return true;
  const double now = Context().m_world.GetClock().Now();
  if (!m_signOutDeadline) {
    m_signOutDeadline = now + double(GetTeardownMaxDelay());
    if (m_QsFacade && !m_QsFacade->Session()) m_QsFacade.reset();
    if (m_QsFacade) m_sessionDeletion = m_QsFacade->DeleteSession();
  }
  const bool hasTimedOut = now >= *m_signOutDeadline;
  if (m_QsFacade) {
    const bool isProcessing = m_sessionDeletion.Processing();
    if (isProcessing && !hasTimedOut) return false;
    if (!m_sessionDeletion.Succeeded()) {
      LogError("Error deleting session: {0}", isProcessing ? TimedFacade::TimedOut : m_sessionDeletion.Error());
    }
    m_QsFacade.reset();
  }
  if (m_sdk->UninitializeSdk() != 0) {
    if (!hasTimedOut) return false;
    LogError("The services SDK didn't end.");
  }
  m_sdk = nullptr;
  m_sessionDeletion = {};
  m_signOutDeadline.reset();
  return true;
}

/// Usually, there is nothing left to wait for.
void QorservicesModule::Cleanup() {
  while (!SignOut()) Context().m_world.GetClock().Sleep(0.01);
  m_ProfileId.clear();
  m_Populations.clear();
  m_NotificationReceivedHandlers.clear();
}

}  // namespace Zanter
