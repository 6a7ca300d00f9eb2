#pragma once
#include "engine/net/Http.h"

#include <atomic>

namespace Engine {

/// The certificates that a server has presented, and the result of checking them.
struct CertificateChain {
  struct Element {
    std::string m_subject, m_issuer;
  };
  std::vector<Element> m_elements;  // the server's own certificate is the first
  int m_error = 0;                  // 0: no error
  std::string m_errorText;
  size_t m_faultyElement = 0;  // index of the certificate that caused the error
};

/// HTTP with libcurl, on its own thread. Certificates are checked. Redirects are followed only to http and https, and
/// only if the request has no headers of its own. The destructor ends pending requests with an error.
class HttpClient : public IHttp {
public:
  /// `proxy` is "http://host:port". If it is empty, the system's proxy settings are used.
  explicit HttpClient(std::string proxy = {});
  ~HttpClient() override;
  void Send(HttpRequest, std::function<void(HttpResponse)> onResponse) override;

  /// An additional check of certificates, which all clients call in each TLS handshake, on their own threads. It can
  /// reject a valid chain, but can't accept an invalid one.
  static inline std::atomic<bool (*)(const CertificateChain&)> s_certificateCheck = nullptr;

private:
  class Loop;
  const std::string m_proxy;
  std::unique_ptr<Loop> m_loop;
};

}  // namespace Engine
