#pragma once
#include "client/game/online/core/OnlineModule.h"
#include "client/game/online/core/OnlineUtils.h"
#include "services/IFacade.h"

#include <map>
#include <stdexcept>

namespace QorServices {
class ISdk;
}

namespace Zanter {

/// What the game's own services tell a client by themselves. The names are those that they use.
enum class NotificationCustomType { matchmaking };

/// For who would rather throw than return when the services refuse a call.
class QorServicesRequestException : public std::runtime_error {
public:
  QorServicesRequestException(uint32_t statusCode, const std::string& errorMessage, std::string responseBody)
      : runtime_error(Format("Status: {0}. Error: {1}", statusCode, errorMessage)),
        m_StatusCode(statusCode),
        m_ErrorMessage(errorMessage),
        m_ResponseBody(std::move(responseBody)) {}

  uint32_t m_StatusCode;
  std::string m_ErrorMessage, m_ResponseBody;
};

/// Signs the player in to the online services, and out again. The SDK behind it is the one that the program has
/// provided its world with (services/ISdk.h).
class QorservicesModule : public OnlineModule {
public:
  /// With the notification's type and content.
  using NotificationReceivedHandler = Event<NotificationCustomType, const std::string&>::Listener;

  explicit QorservicesModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Qorservices_Disabled) {}

  /// An account for machines that run tests, made of the machine's name and two settings.
  struct AutomaticCredentials {
    std::string m_userName, m_emailSuffix, m_password;
  };
  AutomaticCredentials GetAutomaticCredentials() const;

  /// Who has an account made for the player leaves the call here: the next sign-in waits for it.
  std::optional<QorServices::Async<void>> m_CredentialCreation;

  // The session: empty without one -----------------------------------------------------------------------------------

  /// All calls of the services. Whoever works with it on another thread keeps a copy of the pointer.
  const std::shared_ptr<QorServices::IFacade>& QsFacade() const { return m_QsFacade; }
  QorServices::IEventClient* EventClient() const { return m_ProfileId.empty() ? nullptr : m_QsFacade.get(); }
  /// It opens the player's account: it is never logged, and only the services get it.
  std::string SessionTicket() const;
  std::string SessionId() const;
  const std::string& ProfileId() const { return m_ProfileId; }
  std::optional<OnlineEnvironment> ForcedEnvironment() const;
  std::string ForcedSpaceId() const { return m_QsFacade ? m_QsFacade->WorkingSpaceId() : ""; }
  /// What the player has been chosen for, as "subject.name".
  const std::vector<std::string>& Populations() const { return m_Populations; }

  // Notifications: handlers join once this module has begun to start, and are forgotten when it has ended -----------

  void EventNotificationReceived(NotificationCustomType type, const NotificationReceivedHandler& handler, bool connect);
  /// An equal handler is kept once.
  void RegisterToNotificationReceived(NotificationCustomType type, const NotificationReceivedHandler& handler);
  void UnregisterFromNotificationReceived(NotificationCustomType type, const NotificationReceivedHandler& handler);

private:
  enum class InitializationStep { SdkConfiguration, Credentials, Session, Application, Populations, Completed };

  float SignInLimit() const { return IsLocal() ? ServiceLimits::LocalSignIn : ServiceLimits::SignIn; }
  /// A sign-in that takes too long is taken back before the module gives up.
  float GetInitMaxDelay() const override { return SignInLimit() + GetTeardownMaxDelay(); }
  bool CanInit() const override;
  void EnterInit() override;
  Transition UpdateInit(float deltaTime) override;
  bool AbandonInit() override { return SignOut(); }
  void ExitInit() override;
  bool UpdateRunning(float deltaTime) override;
  Transition UpdateTeardown(float deltaTime) override;
  void Cleanup() override;

  std::optional<QorServices::SessionInfo> Session() const;
  bool SignIn();
  // Its steps: each gives true once it is done. One that has failed leaves m_failure.
  bool InitializeSdkConfiguration();
  bool InitializeCredentials();
  bool InitializeSession();
  bool InitializeApplication();
  bool InitializePopulations();
  bool InitializeSdk();
  QorServices::Credentials GetCredentials();
  QorServices::Async<void> CreateSession();
  template <class T, class Begin> bool Await(std::optional<QorServices::Async<T>>& call, Begin begin, Code failure);
  bool SignOut();
  void Receive(const QorServices::CustomNotification& notification);

  QorServices::ISdk* m_sdk = nullptr;  // while it is initialized
  std::shared_ptr<QorServices::IFacade> m_QsFacade;
  std::string m_ProfileId;
  std::vector<std::string> m_Populations;
  std::map<NotificationCustomType, Event<NotificationCustomType, const std::string&>> m_NotificationReceivedHandlers;

  // Signing in: each call is made when the one before has succeeded
  InitializationStep m_InitializationStep = InitializationStep::SdkConfiguration;
  std::optional<QorServices::Async<void>> m_SessionCreation;
  std::optional<QorServices::Async<QorServices::AppInfo>> m_ApplicationInfoRetrieval;
  std::optional<QorServices::Async<std::vector<QorServices::Population>>> m_PopulationsRetrieval;
  float m_signInTime = 0;
  std::optional<Code> m_failure;

  // Signing out
  QorServices::Async<void> m_sessionDeletion;
  std::optional<double> m_signOutDeadline;  // in real time; none until it has begun
};

}  // namespace Zanter
