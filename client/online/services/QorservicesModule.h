#pragma once
#include "client/online/core/OnlineModule.h"
#include "services/IFacade.h"

#include <map>

namespace QorServices {
class ISdk;
}

namespace Zanter {

/// What the game's own services tell a client by themselves. The names are those that they use.
enum class NotificationCustomType { matchmaking };

/// Signs the player in to the online services, and out again. The SDK behind it is the one that the program has
/// provided its world with (services/ISdk.h).
class QorservicesModule : public OnlineModule {
public:
  explicit QorservicesModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Qorservices_Disabled) {}

  /// For the next sign-in, and those after it. Without an e-mail address the device itself is the player's account.
  void SetCredentials(QorServices::Credentials credentials) { m_Credentials = std::move(credentials); }

  // The session: empty without one -----------------------------------------------------------------------------------

  /// All calls of the services. Whoever works with it on another thread keeps a copy of the pointer.
  const std::shared_ptr<QorServices::IFacade>& QsFacade() const { return m_QsFacade; }
  /// The ticket opens the player's account: it is never logged, and only the services get it.
  QorServices::SessionInfo Session() const;
  const std::string& ProfileId() const { return m_ProfileId; }
  std::string SpaceId() const { return m_QsFacade ? m_QsFacade->WorkingSpaceId() : ""; }
  /// What the player has been chosen for, as "subject.name".
  const std::vector<std::string>& Populations() const { return m_Populations; }

  /// Raised with a notification's content. Listeners join when this module runs, and are forgotten when it has ended.
  Event<const std::string&>& NotificationReceived(NotificationCustomType type) {
    return m_NotificationReceivedHandlers[type];
  }

private:
  float SignInLimit() const { return IsLocal() ? 15 : 60; }
  /// A sign-in that takes too long is taken back before the module gives up.
  float GetInitMaxDelay() const override { return SignInLimit() + GetTeardownMaxDelay(); }
  bool CanInit() const override;
  void EnterInit() override;
  Transition UpdateInit(float deltaTime) override;
  void ExitInit() override;
  bool UpdateRunning(float deltaTime) override;
  Transition UpdateTeardown(float deltaTime) override;
  void Cleanup() override;

  bool SignIn();
  bool StartSdk();
  QorServices::Async<void> CreateSession();
  QorServices::Async<QorServices::AppInfo> RequestInfo();
  template <class T, class Begin> bool Await(std::optional<QorServices::Async<T>>& call, Begin begin, Code failure);
  bool SignOut();
  void Receive(const QorServices::CustomNotification& notification);

  QorServices::Credentials m_Credentials;
  QorServices::ISdk* m_sdk = nullptr;  // while it is initialized
  std::shared_ptr<QorServices::IFacade> m_QsFacade;
  std::string m_ProfileId;
  std::vector<std::string> m_Populations;
  std::map<NotificationCustomType, Event<const std::string&>> m_NotificationReceivedHandlers;

  // Signing in: each call is made when the one before has succeeded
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
