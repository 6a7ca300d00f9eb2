/*
 * Hands HTTP calls to the SDK's facade and turns what comes back into an HttpResult. The caller
 * polls the HttpTask and takes its Result once it is completed.
 */
#include "client/online/services/HttpManager.h"

#include "client/online/core/OnlineManager.h"
#include "client/online/services/QorservicesModule.h"
#include "engine/text/Pattern.h"

namespace Zanter {

HttpResult HttpTask::Result() const {
  using Code = ZanterResult::Code;
  // There is no HTTP status in this case, so the reason is 0 and the SDK's error text goes along.
  if (!m_answer.Succeeded()) return {{Code::Http_Error, 0, m_answer.Error()}};
  QorServices::HttpAnswer answer = m_answer.Result();
  // 204 succeeds, 304 and 404 don't; the body is handed on either way.
  const bool isSuccess = answer.Status >= 200 && answer.Status < 300;
  return {isSuccess ? ZanterResult() : ZanterResult(Code::Http_Error, answer.Status), std::move(answer.Body)};
}

HttpTask HttpManager::QSHttpRequest(const OnlineManager& manager, QorServices::Method type, const std::string& url,
                                    const QorServices::Headers& headers, const std::string& body) {
  const QorservicesModule* services = manager.QorservicesModule();
  if (!services) return {};
  const bool hasBody = type != QorServices::Method::Get;
  return HttpTask(services->QsFacade()->Http(type, url, headers, hasBody ? body : "", 0));
}

bool HttpManager::IsPrivate(std::string_view url) {
  // After the host must come a port, one of / ? # or the end, so a name that merely begins with
  // localhost doesn't match.
  static const Pattern safe(R"((?i)^(https://|http://(localhost|127\.\d+\.\d+\.\d+|\[::1\])(:\d+)?([/?#]|$)))");
  return safe.IsIn(url);
}

}  // namespace Zanter
