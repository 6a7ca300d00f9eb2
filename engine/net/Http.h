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
  double m_timeout = 30;         // seconds for the whole request
  size_t m_maxBytes = 32 << 20;  // a response with a larger body fails
};

struct HttpResponse {
  int m_status = 0;  // 0: there was no response, see m_error
  HttpHeaders m_headers = {};
  std::string m_body = {};
  std::string m_error = {};

  bool Succeeded() const { return m_status >= 200 && m_status < 300; }
  /// Returns a header's value, or an empty string if it is missing. Names are case-insensitive.
  std::string_view Header(std::string_view name) const;
};

/// Sends HTTP requests: HttpClient in the game, HttpTable in tests. Thread-safe.
class IHttp {
public:
  virtual ~IHttp() = default;
  /// Sends a request. `onResponse` is called exactly once, on any thread, possibly before Send returns.
  virtual void Send(HttpRequest, std::function<void(HttpResponse)> onResponse) = 0;
};

/// Sends a request from a routine: `auto fetch = Fetch(address); auto response = co_await fetch;`. Never throws. Uses
/// the IHttp module of the world, or an HttpClient if there is none.
class Fetch {
public:
  explicit Fetch(HttpRequest request);
  explicit Fetch(std::string url) : Fetch(HttpRequest{std::move(url)}) {}

  bool await_ready() const { return false; }
  void await_suspend(std::coroutine_handle<Routine::promise_type> waiting);
  HttpResponse await_resume() { return std::move(*m_response); }

private:
  HttpRequest m_request;
  std::shared_ptr<HttpResponse> m_response;  // outlives a stopped routine
};

}  // namespace Engine
