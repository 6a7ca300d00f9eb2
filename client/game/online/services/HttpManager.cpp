#include "client/game/online/services/HttpManager.h"

#include "base/json/Json.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/services/QorservicesModule.h"
#include "engine/net/HttpClient.h"
#include "engine/text/Pattern.h"

#include <future>

namespace Zanter {
namespace {

HttpResult NoResponse(const std::string& reason) { return {{ZanterResult::Code::Http_Error, 0, reason}}; }

std::optional<QorServices::Method> MethodOf(HttpRequestType type) {
  switch (type) {
    case HttpRequestType::Get: return QorServices::Method::Get;
    case HttpRequestType::Put: return QorServices::Method::Put;
    case HttpRequestType::Post: return QorServices::Method::Post;
    case HttpRequestType::Delete: return QorServices::Method::Delete;
    default: return {};
  }
}

HttpTask SendShared(std::string method, std::string url, HttpHeaders headers, const std::string* body = nullptr) {
  if (!HttpManager::Client) HttpManager::InitializeProxy({});
  if (body) headers.emplace_back("Content-Type", "application/json");
  const auto promise = std::make_shared<std::promise<HttpResponse>>();
  const std::shared_future<HttpResponse> response = promise->get_future();
  HttpManager::Client->Send({std::move(url), std::move(method), std::move(headers), body ? *body : ""},
                            [promise](HttpResponse response) { promise->set_value(std::move(response)); });
  return HttpTask([response, keptAlive = HttpManager::Client]() -> std::optional<HttpResult> {
    if (response.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return {};
    return HttpResult::ConvertResponseToResult(response.get());
  });
}

}  // namespace

ZanterResult HttpResult::ConvertCode(bool isSuccess, int code) {
  return isSuccess ? ZanterResult() : ZanterResult(ZanterResult::Code::Http_Error, code);
}

HttpResult HttpResult::ConvertResponseToResult(const HttpResponse& response) {
  if (!response.m_status) return NoResponse(response.m_error);
  return {ConvertCode(response.Succeeded(), response.m_status), response.Succeeded() ? response.m_body : ""};
}

// Requests through the services SDK

HttpTask HttpManager::QSHttpRequest(HttpRequestType type, const std::string& baseUri, const std::string& uri,
                                    const Headers& headers, const std::string& body) {
  const QorservicesModule* services = OnlineManager::Current()->QorservicesModule();
  const std::optional<QorServices::Method> method = MethodOf(type);
  if (!services || !method) return {};
  const auto call =
      services->QsFacade()->Http(*method, baseUri + uri, headers, type == HttpRequestType::Get ? "" : body, 0);
  return HttpTask([call]() -> std::optional<HttpResult> {
    if (call.Processing()) return {};
    if (!call.Succeeded()) return NoResponse(call.Error());
    auto [status, text] = call.Result();
    return HttpResult{HttpResult::ConvertCode(status >= 200 && status < 300, status), std::move(text)};
  });
}

HttpTask HttpManager::QSHttpRequest(HttpRequestType type, const std::string& baseUri, const std::string& uri,
                                    const Headers& headers, const Quillon::JsonValue& body) {
  return QSHttpRequest(type, baseUri, uri, headers, body.IsNull() ? "" : Quillon::Json::SerializeJsonObject(body));
}

// Requests through the shared client

void HttpManager::InitializeProxy(std::string proxy) { Client = std::make_shared<HttpClient>(std::move(proxy)); }

HttpTask HttpManager::HttpGetRequest(const std::string& baseUri, const std::string& uri, const Headers& headers) {
  return SendShared("GET", baseUri + uri, headers);
}

HttpTask HttpManager::HttpPostRequest(const std::string& baseUri, const std::string& uri, const Headers& headers,
                                      const std::string& body) {
  return SendShared("POST", baseUri + uri, headers, &body);
}

HttpTask HttpManager::HttpPutRequest(const std::string& baseUri, const std::string& uri, const Headers& headers,
                                     const std::string& body) {
  return SendShared("PUT", baseUri + uri, headers, &body);
}

HttpTask HttpManager::HttpPutRequest(const std::string& baseUri, const std::string& uri, const Headers& headers,
                                     const Quillon::JsonValue& body) {
  return HttpPutRequest(baseUri, uri, headers, Quillon::Json::SerializeJsonObject(body));
}

HttpTask HttpManager::HttpDeleteRequest(const std::string& baseUri, const std::string& uri, const Headers& headers) {
  return SendShared("DELETE", baseUri + uri, headers);
}

bool HttpManager::IsPrivate(std::string_view url) {
  static const Pattern safe(R"((?i)^(https://|http://(localhost|127\.\d+\.\d+\.\d+|\[::1\])(:\d+)?([/?#]|$)))");
  return safe.IsIn(url);
}

}  // namespace Zanter
