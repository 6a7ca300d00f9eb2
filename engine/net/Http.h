#pragma once
#include "engine/world/Routine.h"

#include <string>
#include <utility>
#include <vector>

namespace Engine {

using HttpHeaders = std::vector<std::pair<std::string, std::string>>;

struct HttpRequest {
  std::string m_url;  // http or https
  std::string m_method = "GET";
  HttpHeaders m_headers = {};
  std::string m_body = {};
  double m_timeout = 30;          // seconds for all of it
  size_t m_mostBytes = 32 << 20;  // a larger body is refused
};

struct HttpAnswer {
  int m_status = 0;  // 0: there is no answer, but an error
  HttpHeaders m_headers = {};
  std::string m_body = {};
  std::string m_error = {};

  bool Succeeded() const { return m_status >= 200 && m_status < 300; }
  /// Empty when it isn't there. Letter case doesn't matter.
  std::string_view Header(std::string_view name) const;
};

/// Who carries out requests: HttpClient in the game, HttpTable in tests. Any thread.
class IHttp {
public:
  virtual ~IHttp() = default;
  /// Every request is answered once, on any thread, perhaps within the call.
  virtual void Send(HttpRequest, std::function<void(HttpAnswer)> whenAnswered) = 0;
};

/// In a routine: `auto fetch = Fetch(address); auto answer = co_await fetch;`. It never throws. Requests go to the
/// IHttp that the world was provided with, or else to an HttpClient.
class Fetch {
public:
  explicit Fetch(HttpRequest request);
  explicit Fetch(std::string url) : Fetch(HttpRequest{std::move(url)}) {}

  bool await_ready() const { return false; }
  void await_suspend(std::coroutine_handle<Routine::promise_type> waiting);
  HttpAnswer await_resume() { return std::move(*m_answer); }

private:
  HttpRequest m_request;
  std::shared_ptr<HttpAnswer> m_answer;  // outlives a stopped routine
};

}  // namespace Engine
