#pragma once
#include "engine/net/Http.h"

namespace Engine {

/// HTTP over libcurl, on a thread of its own. Certificates are checked. Redirects are followed, to http and https only,
/// unless the request has headers of its own. What is under way when the client goes is answered with an error.
class HttpClient : public IHttp {
public:
  /// "http://host:port"; empty: the system's own proxy, if it has one.
  explicit HttpClient(std::string proxy = {});
  ~HttpClient() override;
  void Send(HttpRequest, std::function<void(HttpAnswer)> whenAnswered) override;

private:
  class Loop;
  const std::string m_proxy;
  std::unique_ptr<Loop> m_loop;
};

}  // namespace Engine
