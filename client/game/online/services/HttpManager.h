#pragma once
#include "base/results/ZanterResult.h"
#include "services/IFacade.h"

namespace Engine {
class IHttp;
struct HttpAnswer;
}  // namespace Engine

namespace Quillon {
class JsonValue;
}

namespace Zanter {

enum class HttpRequestType { None, Get, Put, Post, Delete };

/// What came of a call. A status other than 2xx is an Http_Error with the status as its reason; without any answer the
/// reason is 0.
struct HttpResult {
  ZanterResult m_Result;
  std::string m_Json;

  static ZanterResult ConvertCode(bool isSuccess, int code);
  /// The body of a failure is dropped.
  static HttpResult ConvertResponseToResult(const Engine::HttpAnswer& response);
};

/// An answer as it is passed around by who needs no result code.
struct ZanterHttpResponse {
  std::string m_ResponseBody;
  uint32_t m_StatusCode = 0;
  std::string m_ErrorMessage;

  bool Success() const { return m_StatusCode <= 400; }
  bool Failure() const { return !Success(); }
};

/// A call under way. Copies share it.
class HttpTask {
public:
  /// One that couldn't begin.
  HttpTask() = default;
  /// `poll` gives none until the call is over, and the same result from then on.
  explicit HttpTask(Call<std::optional<HttpResult>()> poll) : m_poll(std::move(poll)) {}

  bool IsCompleted() const { return !m_poll || m_poll(); }
  HttpResult Result() const { return m_poll().value_or(HttpResult{ZanterResult::Code::Http_Error}); }

private:
  Call<std::optional<HttpResult>()> m_poll;
};

/// The two roads for HTTP calls. The address is `baseUri` followed by `uri`, and bodies are JSON. Main thread only.
class HttpManager {
public:
  using Headers = QorServices::Headers;

  // Through the services SDK. Without a session or a type the call fails at once; a Get has no body
  // --------------------

  static HttpTask QSHttpRequest(HttpRequestType type, const std::string& baseUri, const std::string& uri,
                                const Headers& headers, const std::string& body);
  /// A value that is none gives no body.
  static HttpTask QSHttpRequest(HttpRequestType type, const std::string& baseUri, const std::string& uri,
                                const Headers& headers, const Quillon::JsonValue& body);

  // Through one client that the whole program shares -----------------------------------------------------------------

  /// Made at the first call. Calls keep the one that they began with.
  static inline std::shared_ptr<Engine::IHttp> Client;
  /// Replaces the client by one that uses this proxy, "http://host:port", or none.
  static void InitializeProxy(std::string proxy);

  static HttpTask HttpGetRequest(const std::string& baseUri, const std::string& uri, const Headers& headers);
  static HttpTask HttpPostRequest(const std::string& baseUri, const std::string& uri, const Headers& headers,
                                  const std::string& body);
  static HttpTask HttpPutRequest(const std::string& baseUri, const std::string& uri, const Headers& headers,
                                 const std::string& body);
  static HttpTask HttpPutRequest(const std::string& baseUri, const std::string& uri, const Headers& headers,
                                 const Quillon::JsonValue& body);
  static HttpTask HttpDeleteRequest(const std::string& baseUri, const std::string& uri, const Headers& headers);

  /// Whether nobody on the way can read what is sent there: over https, or to this machine.
  static bool IsPrivate(std::string_view url);
};

}  // namespace Zanter
