#pragma once
#include "base/results/ZanterResult.h"
#include "services/IFacade.h"

namespace Engine {
class IHttp;
struct HttpResponse;
}  // namespace Engine

namespace Quillon {
class JsonValue;
}

namespace Zanter {

enum class HttpRequestType { None, Get, Put, Post, Delete };

/// The result of a call. A status other than 2xx results in Http_Error with the status as its reason. The reason is 0
/// if there was no response.
struct HttpResult {
  ZanterResult m_Result;
  std::string m_Json;

  static ZanterResult ConvertCode(bool isSuccess, int code);
  /// Drops the response body if the call failed.
  static HttpResult ConvertResponseToResult(const Engine::HttpResponse& response);
};

/// A response for code that doesn't use result codes. Nothing uses it yet. Status 400 counts as success.
struct ZanterHttpResponse {
  std::string m_ResponseBody;
  uint32_t m_StatusCode = 0;
  std::string m_ErrorMessage;

  bool Success() const { return m_StatusCode <= 400; }
  bool Failure() const { return !Success(); }
};

/// A call that may still be in progress. Copies refer to the same call.
class HttpTask {
public:
  /// Creates a call that has already failed, because it couldn't be started.
  HttpTask() = default;
  /// `poll` must return nullopt until the call has completed, and the same result from then on.
  explicit HttpTask(Callback<std::optional<HttpResult>()> poll) : m_poll(std::move(poll)) {}

  bool IsCompleted() const { return !m_poll || m_poll(); }
  HttpResult Result() const { return m_poll().value_or(HttpResult{ZanterResult::Code::Http_Error}); }

private:
  Callback<std::optional<HttpResult>()> m_poll;
};

/// Sends HTTP requests, either through the services SDK or directly. The URL is `baseUri` followed by `uri`, and
/// bodies are JSON. Main thread only.
class HttpManager {
public:
  using Headers = QorServices::Headers;

  // Requests through the services SDK. They fail immediately if there is no session or the type is None. A Get request
  // has no body.

  static HttpTask QSHttpRequest(HttpRequestType type, const std::string& baseUri, const std::string& uri,
                                const Headers& headers, const std::string& body);
  /// A null value sends no body.
  static HttpTask QSHttpRequest(HttpRequestType type, const std::string& baseUri, const std::string& uri,
                                const Headers& headers, const Quillon::JsonValue& body);

  // Requests through an HTTP client that the whole program shares

  /// Created by the first request. Requests in progress keep the client with which they started.
  static inline std::shared_ptr<Engine::IHttp> Client;
  /// Replaces the client by one that uses this proxy, such as "http://host:port". An empty string means no proxy.
  static void InitializeProxy(std::string proxy);

  static HttpTask HttpGetRequest(const std::string& baseUri, const std::string& uri, const Headers& headers);
  static HttpTask HttpPostRequest(const std::string& baseUri, const std::string& uri, const Headers& headers,
                                  const std::string& body);
  static HttpTask HttpPutRequest(const std::string& baseUri, const std::string& uri, const Headers& headers,
                                 const std::string& body);
  static HttpTask HttpPutRequest(const std::string& baseUri, const std::string& uri, const Headers& headers,
                                 const Quillon::JsonValue& body);
  static HttpTask HttpDeleteRequest(const std::string& baseUri, const std::string& uri, const Headers& headers);

  /// Returns whether data sent to the URL can't be read on the way: it uses https, or refers to this machine.
  static bool IsPrivate(std::string_view url);
};

}  // namespace Zanter
