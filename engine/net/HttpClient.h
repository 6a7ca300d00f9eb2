#pragma once
#include "engine/net/Http.h"

#include <atomic>

namespace Engine {

/// The certificates that a server has shown, and what is wrong with them.
struct CertificateChain {
  struct Element {
    std::string m_subject, m_issuer;
  };
  std::vector<Element> m_elements;  // the server's own first
  int m_error = 0;                  // 0: none
  std::string m_errorText;
  size_t m_faultyElement = 0;
};

/// HTTP over libcurl, on a thread of its own. Certificates are checked. Redirects are followed, to http and https only,
/// unless the request has headers of its own. What is under way when the client goes is answered with an error.
class HttpClient : public IHttp {
public:
  /// "http://host:port"; empty: the system's own proxy, if it has one.
  explicit HttpClient(std::string proxy = {});
  ~HttpClient() override;
  void Send(HttpRequest, std::function<void(HttpAnswer)> whenAnswered) override;

  /// All clients ask it in each TLS handshake, on their own threads. It may refuse a sound chain, but can't let a
  /// faulty one pass.
  static inline std::atomic<bool (*)(const CertificateChain&)> s_certificateCheck = nullptr;

private:
  class Loop;
  const std::string m_proxy;
  std::unique_ptr<Loop> m_loop;
};

}  // namespace Engine
