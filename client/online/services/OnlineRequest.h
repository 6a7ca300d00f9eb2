#pragma once
#include "client/online/services/HttpManager.h"
#include "engine/type/Json.h"

namespace Zanter {

class OnlineModule;

/// What all requests do, whatever they send: the session's headers, tries, and limits on their time.
class BaseOnlineRequest {
public:
  struct EmptyBody {
    static void Describe(Schema<EmptyBody>&) {}
  };
  static constexpr float TimeoutDelayTry = 15, TimeoutDelayTotal = 30;  // seconds
  static constexpr int MaxTries = 3;

  BaseOnlineRequest(const BaseOnlineRequest&) = delete;
  virtual ~BaseOnlineRequest() = default;

  /// Once. False without an address.
  bool Start(const OnlineModule& owner);
  /// The owner calls it every frame until the request is completed.
  void Update(float deltaTime);
  /// Takes effect with the next update.
  void Cancel() { m_Cancel = true; }

  bool IsStarted() const { return m_State != State::None; }
  bool IsCompleted() const { return IsSuccessful() || IsAborted(); }
  bool IsSuccessful() const { return m_State == State::Succeeded; }
  /// Failed for good, or cancelled.
  bool IsAborted() const { return m_State == State::Failed || IsCancelled(); }
  bool IsCancelled() const { return m_State == State::Cancelled; }

protected:
  BaseOnlineRequest(QorServices::Method type, std::string url) : m_Type(type), m_Url(std::move(url)) {}

  virtual bool PrepareRetry() = 0;
  virtual std::string WriteBody() const = 0;
  virtual bool ReadAnswer(const std::string& json) = 0;

  /// Behind the names of the owner and the request.
  template <class... A> void Log(Logs::Level level, std::string_view message, const A&... arguments) const {
    if (Logs::IsLogLevelActive(Logs::Cat::ONLINE, level)) LogText(level, Format(message, arguments...));
  }

private:
  enum class State : uint8_t { None, ReadyToCall, InProgress, WaitingForRetry, Succeeded, Failed, Cancelled };

  void AddHeaders();
  void Call();
  void CheckCall();
  void EndTry(std::string_view reason);
  void LogText(Logs::Level level, std::string_view text) const;

  const OnlineModule* m_Owner = nullptr;
  const QorServices::Method m_Type;
  const std::string m_Url;
  QorServices::Headers m_Headers;
  std::optional<HttpTask> m_Request;  // none: the try wasn't sent
  State m_State = State::None;
  int m_Try = 0;
  float m_Duration = 0, m_LastCallStart = 0, m_RetryCallStart = 0;
  bool m_Cancel = false;
};

/// A call of the online services: it sends a T1 and gets a T2, both as JSON. They describe themselves
/// (engine/type/Schema.h); in answers, letter case doesn't matter and unknown members are passed over.
///
///     class PlaylistRequest_Fetch : public OnlineRequest<BaseOnlineRequest::EmptyBody, Response> {
///     public:
///       PlaylistRequest_Fetch()
///           : OnlineRequest(QorServices::Method::Get, OnlineUtils::GetFleetDefaultServiceUrl("configurator", …)) {}
///       std::vector<Playlist> m_Playlists;
///
///     private:
///       bool ProcessResponse(Response* answer) override;   // keeps the playlists
///     };
template <class T1, class T2> class OnlineRequest : public BaseOnlineRequest {
protected:
  using BaseOnlineRequest::BaseOnlineRequest;

  /// Before each further try. False gives up.
  virtual bool UpdateBodyForRetry(T1& /*body*/) { return true; }
  /// None when there is no answer but the success. False: the answer is of no use, and the request has failed.
  virtual bool ProcessResponse(T2* /*answer*/) { return true; }

  T1 m_Body;  // the derived class fills it before the start

private:
  bool PrepareRetry() final { return UpdateBodyForRetry(m_Body); }
  std::string WriteBody() const final { return WriteJson(m_Body); }
  bool ReadAnswer(const std::string& json) final {
    if (json.empty()) return ProcessResponse(nullptr);
    T2 answer;
    const std::string errors = ReadJson(json, answer, {.m_ignoreCase = true});
    if (errors.empty()) return ProcessResponse(&answer);
    Log(Logs::Level::ERROR, "The answer can't be read: {0}", errors);
    return false;
  }
};

}  // namespace Zanter
