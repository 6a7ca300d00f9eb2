#pragma once
#include "services/Async.h"
#include "services/EventInfo.h"

#include <cstdint>
#include <utility>
#include <vector>

namespace QorServices {

using Names = std::vector<std::string>;
using Bytes = std::vector<uint8_t>;

/// Without an e-mail address, the device itself is the player's account.
struct Credentials {
  std::string Email, Password;
};
struct EventsParams {
  std::string PlayerStartData;  // JSON that is sent with the event for the start of the player's session
};
/// Names and values by which the services assign players to populations.
using PopulationParams = std::vector<std::pair<std::string, std::string>>;

struct SessionInfo {
  std::string Ticket, SessionId, ProfileId;  // the ids are GUIDs
  int Environment = 0;                       // Dev 0, Uat 1, Cert2 2, Prod 3
};
struct AppInfo {
  std::string ApplicationId;
};
/// A subset of all players that receives its own content, such as an experiment.
struct Population {
  std::string Subject, Name;
};
/// Named parameters with which the services configure the client.
struct Group {
  std::string Name, Fields;  // a JSON object
};

struct StandardNotification {
  std::string Type;
};
struct CustomNotification {
  std::string Type, Content;
};

enum class Method : uint8_t { Get, Put, Post, Delete };
using Headers = std::vector<std::pair<std::string, std::string>>;
struct HttpResponse {
  int Status = 0;
  std::string Body;
};

struct News {
  uint32_t Priority = 0, DisplayTime = 0;  // DisplayTime is in seconds
  std::string Title, Body, MediaAddress;
};
struct Moderation {
  bool Accepted = false;
  std::string RedactedText;
};
struct ClubAction {
  std::string Id, Name, Description, ActivationDate, CompletionDate;
  int Value = 0, Xp = 0;
  bool IsCompleted = false;
};

/// Receives events and play time from the client, for statistics.
class IEventClient {
public:
  virtual ~IEventClient() = default;
  virtual PushResult PushEvent(const EventInfoBase& event) = 0;
  /// Reports the total play time of the player.
  virtual void UpdatePlayTimeClock(uint32_t seconds) = 0;
};

/// One player's session, and all that the services offer within it.
class IFacade : public IEventClient {
public:
  // Signing in and out

  /// The two lists name the groups that ApplicationGroups and SpaceGroups can return during the session.
  virtual Async<void> CreateSession(Credentials credentials, Names applicationGroups, Names spaceGroups,
                                    EventsParams events, PopulationParams populations) = 0;
  virtual Async<void> DeleteSession() = 0;
  /// Returns nullopt if there is no session.
  virtual std::optional<SessionInfo> Session() = 0;
  virtual std::string WorkingSpaceId() = 0;
  virtual Async<AppInfo> RequestInfo(std::string applicationId) = 0;
  virtual Async<std::vector<Population>> RequestPopulations() = 0;

  // Parameter groups and notifications that the services send

  /// These leave out groups that don't exist.
  virtual std::vector<Group> ApplicationGroups(Names names) = 0;
  virtual std::vector<Group> SpaceGroups(Names names) = 0;
  /// These remove and return the oldest pending notification, or return nullopt if there is none.
  virtual std::optional<StandardNotification> PopStandard() = 0;
  virtual std::optional<CustomNotification> PopCustom() = 0;

  // Calls

  /// The call succeeds if there is any response, whatever its HTTP status.
  virtual Async<HttpResponse> Http(Method method, std::string url, Headers headers, std::string body, int retries) = 0;
  /// `locale` has the form "pt-BR". Returns the English news if there are none for that locale.
  virtual Async<std::vector<News>> SpaceNews(std::string spaceId, std::string locale) = 0;
  virtual Async<Moderation> Moderate(std::string text, bool returnRedacted) = 0;
  /// Stores an object of the player's: a JSON object, and binary data that belongs to it.
  virtual Async<void> CreateEntity(std::string type, std::string name, std::string json, Bytes extended) = 0;
  virtual Async<std::vector<ClubAction>> RequestActionsAll() = 0;
  virtual Async<void> CompleteActions(Names ids) = 0;
};

}  // namespace QorServices
