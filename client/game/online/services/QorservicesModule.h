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

/// Types of notifications that the game's own services send to a client. The names are those used in the messages.
enum class NotificationCustomType { matchmaking };

/// An exception for code that reports a failed request by throwing instead of by return value.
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

/// Signs the player in to and out of the online services. It uses the SDK that was provided to the world
/// (services/ISdk.h).
class QorservicesModule : public OnlineModule {
public:
  /// Called with the type and content of the notification.
  using NotificationReceivedHandler = Event<NotificationCustomType, const std::string&>::Listener;

  explicit QorservicesModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Qorservices_Disabled) {}

  /// Credentials of an account for automated test machines, composed of the machine's name and two settings.
  struct AutomaticCredentials {
    std::string m_userName, m_emailSuffix, m_password;
  };
  AutomaticCredentials GetAutomaticCredentials() const;

  /// A call that creates an account for the player. The next sign-in waits for the call stored here.
  std::optional<QorServices::Async<void>> m_CredentialCreation;

  // The session. All values are empty or null while there is none.

  /// Gives access to all functions of the services. Code that uses it on another thread must keep a copy of the
  /// pointer.
  const std::shared_ptr<QorServices::IFacade>& QsFacade() const { return m_QsFacade; }
  QorServices::IEventClient* EventClient() const { return m_ProfileId.empty() ? nullptr : m_QsFacade.get(); }
  /// Grants access to the player's account. It must not be logged, or sent to anyone but the services.
  std::string SessionTicket() const;
  std::string SessionId() const;
  const std::string& ProfileId() const { return m_ProfileId; }
  // Environment and space (see OnlineUtils) of the session.
  std::optional<OnlineEnvironment> ForcedEnvironment() const;
  std::string ForcedSpaceId() const { return m_QsFacade ? m_QsFacade->WorkingSpaceId() : ""; }
  /// The groups of players that this player was assigned to, each as "subject.name".
  const std::vector<std::string>& Populations() const { return m_Populations; }

  // Notifications. Handlers can be registered once this module has begun to start, and are removed when it has
  // stopped.

  void EventNotificationReceived(NotificationCustomType type, const NotificationReceivedHandler& handler, bool connect);
  /// Does nothing if an equal handler is already registered.
  void RegisterToNotificationReceived(NotificationCustomType type, const NotificationReceivedHandler& handler);
  void UnregisterFromNotificationReceived(NotificationCustomType type, const NotificationReceivedHandler& handler);

private:
  enum class InitializationStep { SdkConfiguration, Credentials, Session, Application, Populations, Completed };

  float SignInTimeout() const { return IsLocal() ? ServiceTimeouts::LocalSignIn : ServiceTimeouts::SignIn; }
  /// This includes the time to undo a sign-in that has taken too long.
  float GetInitMaxDelay() const override { return SignInTimeout() + GetTeardownMaxDelay(); }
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
  // The steps of signing in. Each returns true when it is done, and sets m_failure if it has failed.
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

  QorServices::ISdk* m_sdk = nullptr;  // null unless it is initialized
  std::shared_ptr<QorServices::IFacade> m_QsFacade;
  std::string m_ProfileId;
  std::vector<std::string> m_Populations;
  std::map<NotificationCustomType, Event<NotificationCustomType, const std::string&>> m_NotificationReceivedHandlers;

  // State of signing in. Each call is made when the previous one has succeeded.
  InitializationStep m_InitializationStep = InitializationStep::SdkConfiguration;
  std::optional<QorServices::Async<void>> m_SessionCreation;
  std::optional<QorServices::Async<QorServices::AppInfo>> m_ApplicationInfoRetrieval;
  std::optional<QorServices::Async<std::vector<QorServices::Population>>> m_PopulationsRetrieval;
  float m_signInTime = 0;
  std::optional<Code> m_failure;

  // State of signing out
  QorServices::Async<void> m_sessionDeletion;
  std::optional<double> m_signOutDeadline;  // real time in seconds; nullopt until signing out has begun
};

}  // namespace Zanter
