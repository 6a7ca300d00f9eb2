#pragma once
#include "client/game/online/core/ServiceLimits.h"
#include "client/game/online/services/HttpManager.h"
#include "engine/type/Json.h"

namespace Zanter {

class OnlineModule;

/// What all requests do, whatever they send: the session's headers, tries, and limits on their time.
class BaseOnlineRequest {
public:
  struct EmptyBody {
    static void Describe(Schema<EmptyBody>&) {}
  };
  struct EmptyResponse {
    static void Describe(Schema<EmptyResponse>&) {}
  };
  static constexpr float TimeoutDelayTry = ServiceLimits::Try, TimeoutDelayTotal = ServiceLimits::Request;  // seconds
  static constexpr int MaxTries = 3;

  BaseOnlineRequest(const BaseOnlineRequest&) = delete;
  virtual ~BaseOnlineRequest() = default;

  /// Once. False without a type or an address, and when the request's own steps refuse.
  bool Start(const OnlineModule& owner);
  /// The owner calls it every frame until the request is completed.
  void Update(float deltaTime);
  /// Takes effect with the next update.
  void Cancel() { m_Cancel = true; }

  bool IsStarted() const { return m_State != InternalCallState::None; }
  bool IsCompleted() const { return IsSuccessful() || IsAborted(); }
  bool IsUnderWay() const { return IsStarted() && !IsCompleted(); }
  bool IsSuccessful() const { return m_State == InternalCallState::Succeeded; }
  /// Failed for good, or cancelled.
  bool IsAborted() const { return m_State == InternalCallState::Failed || IsCancelled(); }
  bool IsCancelled() const { return m_State == InternalCallState::Cancelled; }

  // Log lines begin with the names of the owner, once there is one, and of the request.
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

  /// Both flags come in set. Who adds one of the standard headers itself clears its flag. False refuses the start.
  virtual bool InitializeHeaders(HttpManager::Headers& /*headers*/, bool& /*addAppId*/, bool& /*addAuthorization*/) {
    return true;
  }
  /// Before each further try. False gives up.
  virtual bool UpdateHeadersForRetry(HttpManager::Headers& /*headers*/) { return true; }

  // What depends on the types of body and answer
  virtual bool PrepareBody(bool /*isRetry*/) { return true; }
  virtual bool HasBody() const { return false; }
  virtual std::string WriteBody() const { return "{}"; }
  virtual bool ReadAnswer(const std::string& json) = 0;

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
  std::optional<HttpTask> m_Request;  // none: the try wasn't sent
  InternalCallState m_State = InternalCallState::None;
  int m_Try = 0;
  float m_Duration = 0, m_LastCallStart = 0, m_RetryCallStart = 0;
  bool m_Cancel = false;
};

/// A call of the online services: it sends a T1 and gets a T2, both as JSON. They describe themselves
/// (engine/type/Schema.h); in answers, letter case doesn't matter and unknown names are passed over.
///
///     class PlaylistRequest_Fetch : public OnlineRequest<BaseOnlineRequest::EmptyBody, Response> {
///     public:
///       PlaylistRequest_Fetch()
///           : OnlineRequest(HttpRequestType::Get, OnlineUtils::GetFleetDefaultServiceUrl("configurator", …)) {}
///       std::vector<Playlist> m_Playlists;
///
///     private:
///       bool ProcessResponse(Response* answer) override;   // keeps the playlists
///     };
template <class T1, class T2> class OnlineRequest : public BaseOnlineRequest {
public:
  /// None until an answer has been read.
  const T2* Response() const { return m_Response ? &*m_Response : nullptr; }

protected:
  using BaseOnlineRequest::BaseOnlineRequest;

  /// At the start. False refuses it.
  virtual bool InitializeBody(T1& /*body*/) { return true; }
  /// Before each further try. False gives up.
  virtual bool UpdateBodyForRetry(T1& /*body*/) { return true; }
  /// None when there is no answer but the success. False: the answer is of no use, and the request has failed.
  virtual bool ProcessResponse(T2* /*answer*/) { return true; }

  T1 m_Body;  // the derived class fills it, at the latest in InitializeBody

private:
  bool PrepareBody(bool isRetry) final { return isRetry ? UpdateBodyForRetry(m_Body) : InitializeBody(m_Body); }
  bool HasBody() const final { return !std::same_as<T1, EmptyBody>; }
  std::string WriteBody() const final { return WriteJson(m_Body); }
  bool ReadAnswer(const std::string& json) final {
    if (json.empty()) return ProcessResponse(nullptr);
    const std::string errors = ReadJson(json, m_Response.emplace(), LenientReading);
    if (errors.empty()) return ProcessResponse(&*m_Response);
    m_Response.reset();
    LogError("The answer can't be read: {0}", errors);
    return false;
  }

  std::optional<T2> m_Response;
};

}  // namespace Zanter
