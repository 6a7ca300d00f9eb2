/*
 * Signs the player in step by step, passes on notifications while signed in, and signs out again,
 * all by polling so that frames go on. UpdateInit repeats SignIn until it is through, fails or
 * runs out of time; a failure is kept in m_failure, and SignOut then undoes what was begun before
 * the module reports it. UpdateTeardown and Cleanup use the same SignOut, which remembers its
 * progress in m_sdk, m_QsFacade and m_signOutDeadline. Cleanup is the exception to polling: it
 * blocks until SignOut is done.
 */
#include "client/online/services/QorservicesModule.h"

#include "client/online/config/ParametersModule.h"
#include "client/online/core/OnlineManager.h"
#include "client/online/core/OnlineUtils.h"
#include "client/startup/boot/VersionStampData.h"
#include "client/startup/config/LaunchCommandLineParams.h"
#include "client/startup/settings/ParseValue.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "services/ISdk.h"

namespace Zanter {

using QorServices::Async;

// Gives an empty SessionInfo both without a facade and with a facade that has no session, so
// callers test its fields.
QorServices::SessionInfo QorservicesModule::Session() const {
  return m_QsFacade ? m_QsFacade->Session().value_or(QorServices::SessionInfo()) : QorServices::SessionInfo();
}

bool QorservicesModule::CanInit() const { return OnlineModule::CanInit() && !Surroundings().m_launchOptions.m_Offline; }

// Signing in ---------------------------------------------------------------------------------------------------------

void QorservicesModule::EnterInit() {
  m_signInTime = 0;
  m_failure.reset();
}

Transition QorservicesModule::UpdateInit(float deltaTime) {
  m_signInTime += deltaTime;
  // Once m_failure is set, SignIn isn't called again, and the remaining updates only sign out.
  if (!m_failure && SignIn()) return Initialized();
  // A sign-in still pending after 60 s, or 15 s when local, is treated like a failed one.
  if (!m_failure && m_signInTime > SignInLimit()) m_failure = Code::Module_Qorservices_InitTimeout;
  return m_failure && SignOut() ? NotInitialized(*m_failure) : Continue;
}

/// True once the player is signed in. What is answered at once goes on in the same frame.
bool QorservicesModule::SignIn() {
  // The calls are wrapped in lambdas so that each is begun only when its turn comes. The chain
  // below stops at the first step that isn't done, and on the next frame it passes quickly over
  // those that are.
  const auto createSession = [this] { return CreateSession(); };
  const auto requestInfo = [this] { return RequestInfo(); };
  const auto requestPopulations = [this] { return m_QsFacade->RequestPopulations(); };
  if (!StartSdk() || !Await(m_SessionCreation, createSession, Code::Module_Qorservices_InitSessionCreationFailed) ||
      !Await(m_ApplicationInfoRetrieval, requestInfo, Code::Module_Qorservices_InitApplicationFetchFailed) ||
      !Await(m_PopulationsRetrieval, requestPopulations, Code::Module_Qorservices_InitPopulationFetchFailed)) {
    return false;
  }
  std::string all;
  // Reached once per sign-in, as UpdateInit then reports Initialized. Two entries are logged as
  // "a.b,c.d".
  for (const auto& [subject, name] : m_PopulationsRetrieval->Result()) {
    m_Populations.push_back(subject + "." + name);
    all += (all.empty() ? "" : ",") + m_Populations.back();
  }
  LogAlways("Populations: {0}", all);
  return true;
}

// Begins the call the first time and only polls it afterwards, as the optional stays filled. False
// means either still waiting or failed; m_failure tells which.
template <class T, class Begin>
bool QorservicesModule::Await(std::optional<Async<T>>& call, Begin begin, Code failure) {
  if (!call) call = begin();
  if (call->Processing()) return false;
  if (!call->Succeeded()) m_failure = failure;
  return !m_failure;
}

bool QorservicesModule::StartSdk() {
  // The facade marks a finished start, so later frames don't initialize the SDK again.
  if (m_QsFacade) return true;
  Log("Creating Session for ApplicationId: {0}", OnlineUtils::ApplicationId);
  m_sdk = Surroundings().m_world.Get<QorServices::ISdk>();
  const QorServices::GameConfig game = {.ApplicationId = std::string(OnlineUtils::ApplicationId),
                                        .BuildId = Surroundings().m_versionStamp.BuildId(),
                                        .GameVersion = std::string(OnlineUtils::AnalyticsGameVersion),
                                        .Sku = OnlineUtils::Sku()};
  // When Configure fails, m_sdk stays set without a facade, and SignOut then goes straight on to
  // ending the SDK. Without an SDK in the world, SignOut has nothing to do.
  if (!m_sdk || m_sdk->Initialize() != 0 || m_sdk->Configure(game) != 0) {
    m_failure = Code::Module_Qorservices_InitSdkConfigurationFailed;
    return false;
  }
  if (Surroundings().m_launchOptions.m_EnableQorservicesDebug) m_sdk->SetLogging(true, true);
  m_QsFacade = m_sdk->CreateFacade();
  return true;
}

Async<void> QorservicesModule::CreateSession() {
  // Only decides what is logged; the credentials are passed on below in either case.
  if (m_Credentials.Email.empty()) {
    LogAlways("Credentials: Silent");
  } else {
    LogAlways("Credentials: Supplied ({0})", m_Credentials.Email);
  }
  const VersionStampData& stamp = Surroundings().m_versionStamp;
  return m_QsFacade->CreateSession(m_Credentials, ParametersModule::GetInitialGroupsApplication(),
                                   ParametersModule::GetInitialGroupsSpace(), {},
                                   {{"buildVersion", stamp.BuildVersion()},
                                    {"branch", stamp.BranchName()},
                                    {"redirection", OnlineUtils::Redirection()}});
}

Async<QorServices::AppInfo> QorservicesModule::RequestInfo() {
  // Taken here because this runs only after the session's creation has succeeded; before that
  // there is no id to read.
  m_ProfileId = Session().ProfileId;
  LogAlways("ProfileId: {0}", m_ProfileId);
  return m_QsFacade->RequestInfo(std::string(OnlineUtils::ApplicationId));
}

// Forgets the finished calls. Otherwise Await would take them for those of a later sign-in and
// skip its steps.
void QorservicesModule::ExitInit() {
  m_SessionCreation.reset();
  m_ApplicationInfoRetrieval.reset();
  m_PopulationsRetrieval.reset();
}

// Signed in ----------------------------------------------------------------------------------------------------------

bool QorservicesModule::UpdateRunning(float) {
  // Empties both queues in every update. Standard notifications are only logged, custom ones go to
  // Receive.
  while (const auto notification = m_QsFacade->PopStandard()) {
    Log("Notification Received (QS): {0}", notification->Type);
  }
  while (const auto notification = m_QsFacade->PopCustom()) Receive(*notification);
  return true;
}

void QorservicesModule::Receive(const QorServices::CustomNotification& notification) {
  const auto type = ParseEnum<NotificationCustomType>(notification.Type);
  // A type that isn't in NotificationCustomType is logged and dropped, so newer services can send
  // more kinds without disturbing this client.
  if (!type) return LogWarning("Notification Received (Custom): {0} [Unsupported]", notification.Type);
  Log("Notification Received (Custom): {0}", *type);
  NotificationReceived(*type).Raise(notification.Content);
}

// Signing out --------------------------------------------------------------------------------------------------------

Transition QorservicesModule::UpdateTeardown(float) { return SignOut() ? Teardowned() : Continue; }

/// Deletes the session and then ends the SDK, a step further with each call. True once that is done, or has taken too
/// long: nobody waits for services that don't answer.
bool QorservicesModule::SignOut() {
  // A null m_sdk means signed out or never started, so further calls are harmless and return true.
  if (!m_sdk) return true;
  // Real time rather than deltaTime, because Cleanup calls this in a loop in which no frames pass.
  const double now = Surroundings().m_world.GetClock().Now();
  // Only the first call of a sign-out gets in here, so the deadline isn't pushed back and the
  // deletion is requested once.
  if (!m_signOutDeadline) {
    m_signOutDeadline = now + double(GetTeardownMaxDelay());
    // Without a session there is nothing to delete, as when the sign-in failed early; the facade
    // goes at once and the next step is ending the SDK.
    if (m_QsFacade && !m_QsFacade->Session()) m_QsFacade.reset();
    if (m_QsFacade) m_sessionDeletion = m_QsFacade->DeleteSession();
  }
  const bool isTooLate = now >= *m_signOutDeadline;
  if (m_QsFacade) {
    const bool isProcessing = m_sessionDeletion.Processing();
    if (isProcessing && !isTooLate) return false;
    // If the deletion is still processing here, the deadline has passed. The error is only logged,
    // and signing out goes on.
    if (!m_sessionDeletion.Succeeded()) {
      LogError("Error deleting session: {0}", isProcessing ? "no answer" : m_sessionDeletion.Error());
    }
    m_QsFacade.reset();
  }
  // A result other than 0 is tried again with the next call until the deadline; after that the SDK
  // is given up.
  if (m_sdk->Uninitialize() != 0) {
    if (!isTooLate) return false;
    LogError("The services SDK didn't end.");
  }
  // Back to the state before StartSdk, so that a later sign-in begins afresh and gets a deadline
  // of its own.
  m_sdk = nullptr;
  m_sessionDeletion = {};
  m_signOutDeadline.reset();
  return true;
}

/// Mostly there is nothing left to wait for.
void QorservicesModule::Cleanup() {
  while (!SignOut()) Surroundings().m_world.GetClock().Sleep(0.01);
  // These outlive SignOut on purpose of nothing but order: the id, populations and listeners go
  // only when the session and the SDK are done with.
  m_ProfileId.clear();
  m_Populations.clear();
  m_NotificationReceivedHandlers.clear();
}

}  // namespace Zanter
