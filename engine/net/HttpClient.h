#pragma once
#include "engine/net/Http.h"

namespace Engine {

/// HTTP over libcurl, on a thread of its own. Certificates are checked. Redirects are followed, to http and https only,
/// unless the request has headers of its own. What is under way when the client goes is answered with an error.
class HttpClient : public IHttp {
public:
  HttpClient();
  ~HttpClient() override;
  void Send(HttpRequest, std::function<void(HttpAnswer)> whenAnswered) override;

private:
  class Loop;
  std::unique_ptr<Loop> m_loop;
};

}  // namespace Engine
