#pragma once
#include "client/game/online/core/ServiceTimeouts.h"
#include "client/game/online/services/HttpManager.h"
#include "engine/type/Json.h"

namespace Zanter {

class OnlineModule;

/// The part of a request that doesn't depend on the types of body and response: the session's headers, repeated
/// attempts, and time limits.
class BaseOnlineRequest {
public:
  struct EmptyBody {
    static void Describe(Schema<EmptyBody>&) {}
  };
  struct EmptyResponse {
    static void Describe(Schema<EmptyResponse>&) {}
  };
  static constexpr float TimeoutDelayTry = ServiceTimeouts::Try,
                         TimeoutDelayTotal = ServiceTimeouts::Request;  // seconds
  static constexpr int MaxTries = 3;

  BaseOnlineRequest(const BaseOnlineRequest&) = delete;
  virtual ~BaseOnlineRequest() = default;

  /// Can be called once. Returns false if the type is None, the URL is empty, or a step of the derived class fails.
  bool Start(const OnlineModule& owner);
  /// The owner must call this every frame until the request is completed.
  void Update(float deltaTime);
  /// Takes effect on the next update, or when the next attempt would start if a failed one is being repeated.
  void Cancel() { m_Cancel = true; }

  bool IsStarted() const { return m_State != InternalCallState::None; }
  bool IsCompleted() const { return IsSuccessful() || IsAborted(); }
  bool IsUnderWay() const { return IsStarted() && !IsCompleted(); }
  bool IsSuccessful() const { return m_State == InternalCallState::Succeeded; }
  /// Returns whether the request was cancelled, or has failed and won't be repeated.
  bool IsAborted() const { return m_State == InternalCallState::Failed || IsCancelled(); }
  bool IsCancelled() const { return m_State == InternalCallState::Cancelled; }

  // Each log line begins with the name of the owner, if there is one, and the name of the request.
  template <class... A> void Log(std::string_view message, const A&... arguments) const {
    LogAt(Logs::Level::INFO, message, arguments...);
  }
  template <class... A> void LogWarning(std::string_view message, const A&... arguments) const {
    LogAt(Logs::Level::WARNING, message, arguments...);
  }
  template <class... A> void LogError(std::string_view message, const A&... arguments) const {
    LogAt(Logs::Level::ERROR, message, arguments...);
  }

protected:
  BaseOnlineRequest(HttpRequestType type, std::string url) : m_Type(type), m_Url(std::move(url)) {}

  /// Adds headers to the request. The flags are true on entry. An override that adds the application id or the
  /// authorization itself sets the corresponding flag to false. Returning false makes Start fail.
  virtual bool InitializeHeaders(HttpManager::Headers& /*headers*/, bool& /*addAppId*/, bool& /*addAuthorization*/) {
    return true;
  }
  /// Called before each further attempt. Returning false makes the request fail.
  virtual bool UpdateHeadersForRetry(HttpManager::Headers& /*headers*/) { return true; }

  // OnlineRequest implements these for its types of body and response.
  virtual bool PrepareBody(bool /*isRetry*/) { return true; }
  virtual bool HasBody() const { return false; }
  virtual std::string WriteBody() const { return "{}"; }
  virtual bool ReadResponse(const std::string& json) = 0;

private:
  enum class InternalCallState : uint8_t {
    None,
    ReadyToCall,
    InProgress,
    WaitingForRetry,
    Succeeded,
    Failed,
    Cancelled
  };

  template <class... A> void LogAt(Logs::Level level, std::string_view message, const A&... arguments) const {
    if (Logs::IsLogLevelActive(Logs::Cat::ONLINE, level)) LogText(level, Format(message, arguments...));
  }
  void AddAuthorization();
  void Call();
  void UpdateCall();
  void EndTry(std::string_view reason);
  void LogText(Logs::Level level, std::string_view text) const;

  const OnlineModule* m_Owner = nullptr;
  const HttpRequestType m_Type;
  const std::string m_Url;
  HttpManager::Headers m_Headers;
  std::optional<HttpTask> m_Request;  // nullopt if the current attempt couldn't be sent
  InternalCallState m_State = InternalCallState::None;
  int m_Try = 0;
  float m_Duration = 0, m_LastCallStart = 0, m_RetryCallStart = 0;
  bool m_Cancel = false;
};

/// A request to the online services that sends a T1 and receives a T2, both as JSON. Both types describe their fields
/// with Describe (engine/type/Schema.h). When a response is read, letter case and unknown names are ignored. For
/// example, a request to one of the game's own services, the "fleet":
///
///     class PlaylistRequest_Fetch : public OnlineRequest<BaseOnlineRequest::EmptyBody, Response> {
///     public:
///       PlaylistRequest_Fetch()
///           : OnlineRequest(HttpRequestType::Get, OnlineUtils::GetFleetDefaultServiceUrl("configurator", …)) {}
///       std::vector<Playlist> m_Playlists;
///
///     private:
///       bool ProcessResponse(Response* response) override;   // stores the playlists
///     };
template <class T1, class T2> class OnlineRequest : public BaseOnlineRequest {
public:
  /// Returns null until a response has been read.
  const T2* Response() const { return m_Response ? &*m_Response : nullptr; }

protected:
  using BaseOnlineRequest::BaseOnlineRequest;

  /// Called when the request starts. Returning false makes Start fail.
  virtual bool InitializeBody(T1& /*body*/) { return true; }
  /// Called before each further attempt. Returning false makes the request fail.
  virtual bool UpdateBodyForRetry(T1& /*body*/) { return true; }
  /// Processes a successful response, or null if it has no body. Returning false makes the request fail.
  virtual bool ProcessResponse(T2* /*response*/) { return true; }

  T1 m_Body;  // filled in by the derived class, at the latest in InitializeBody

private:
  bool PrepareBody(bool isRetry) final { return isRetry ? UpdateBodyForRetry(m_Body) : InitializeBody(m_Body); }
  bool HasBody() const final { return !std::same_as<T1, EmptyBody>; }
  std::string WriteBody() const final { return WriteJson(m_Body); }
  bool ReadResponse(const std::string& json) final {
    if (json.empty()) return ProcessResponse(nullptr);
    const std::string errors = ReadJson(json, m_Response.emplace(), LenientReading);
    if (errors.empty()) return ProcessResponse(&*m_Response);
    m_Response.reset();
    LogError("The response can't be read: {0}", errors);
    return false;
  }

  std::optional<T2> m_Response;
};

}  // namespace Zanter
