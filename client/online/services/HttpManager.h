#pragma once
#include "client/startup/results/ZanterResult.h"
#include "services/IFacade.h"

namespace Zanter {

class OnlineManager;

/// What came of a call. A status other than 2xx is an Http_Error with the status as its reason.
struct HttpResult {
  ZanterResult m_Result;
  std::string m_Json;
};

/// A call under way.
class HttpTask {
public:
  HttpTask() = default;
  explicit HttpTask(QorServices::Async<QorServices::HttpAnswer> answer) : m_answer(std::move(answer)) {}
  bool IsCompleted() const { return !m_answer.Processing(); }
  HttpResult Result() const;

private:
  QorServices::Async<QorServices::HttpAnswer> m_answer;
};

/// The road for HTTP calls, which the services SDK carries.
class HttpManager {
public:
  /// Without a session it fails at once. A body goes with anything but a Get.
  static HttpTask QSHttpRequest(const OnlineManager& manager, QorServices::Method type, const std::string& url,
                                const QorServices::Headers& headers, const std::string& body);

  /// Whether nobody on the way can read what is sent there: over https, or to this machine.
  static bool IsPrivate(std::string_view url);
};

}  // namespace Zanter
