#include "engine/net/HttpClient.h"

#include "engine/log/Log.h"
#include "engine/text/Strings.h"

#include <curl/curl.h>
#include <openssl/ssl.h>
#include <algorithm>
#include <mutex>
#include <thread>

namespace Engine {

namespace {

constexpr size_t MaxHeaderBytes = 256 << 10;
constexpr long MaxRedirects = 5;

/// Returns whether a text is safe in a request. A line break in a header would begin another header or request.
bool IsOneLine(std::string_view text) {
  return std::ranges::none_of(text, [](char c) { return uint8_t(c) < ' ' || c == 127; });
}

std::string NameInCertificate(const X509_NAME* name) {
  char text[256] = {};
  X509_NAME_oneline(name, text, sizeof(text));  // escapes unprintable characters
  return text;
}

int VerifyCertificates(X509_STORE_CTX* store, void*) {
  const bool isValid = X509_verify_cert(store) > 0;
  const auto check = HttpClient::s_certificateCheck.load();
  if (!check) return isValid;
  const int error = X509_STORE_CTX_get_error(store);
  CertificateChain chain{.m_error = error,
                         .m_errorText = X509_verify_cert_error_string(error),
                         .m_faultyElement = size_t(X509_STORE_CTX_get_error_depth(store))};
  const auto* certificates = X509_STORE_CTX_get0_chain(store);
  for (int i = 0; i < sk_X509_num(certificates); ++i) {
    const X509* each = sk_X509_value(certificates, i);
    chain.m_elements.push_back(
        {NameInCertificate(X509_get_subject_name(each)), NameInCertificate(X509_get_issuer_name(each))});
  }
  return check(chain) && isValid;
}

CURLcode PrepareTls(CURL*, void* context, void*) {
  SSL_CTX_set_cert_verify_callback(static_cast<SSL_CTX*>(context), VerifyCertificates, nullptr);
  return CURLE_OK;
}

/// A request in progress. libcurl keeps a pointer to it, so it must not move.
class Transfer {
public:
  Transfer(HttpRequest request, std::string proxy, std::function<void(HttpResponse)> onResponse)
      : m_request(std::move(request)), m_proxy(std::move(proxy)), m_onResponse(std::move(onResponse)) {}
  Transfer(const Transfer&) = delete;
  ~Transfer() {
    curl_easy_cleanup(m_curl);
    curl_slist_free_all(m_headers);
  }

  /// Returns null if the request can't be sent.
  CURL* Begin();
  CURL* Handle() const { return m_curl; }
  void End(const char* error);

private:
  static size_t TakeHeader(const char* text, size_t, size_t size, void* transfer);
  static size_t TakeBody(const char* bytes, size_t, size_t size, void* transfer);
  size_t RejectSize() {
    m_response.m_error = "The response is larger than allowed.";
    return 0;
  }

  HttpRequest m_request;
  std::string m_proxy;
  std::function<void(HttpResponse)> m_onResponse;
  HttpResponse m_response;
  size_t m_headerBytes = 0;
  CURL* m_curl = nullptr;
  curl_slist* m_headers = nullptr;
};

CURL* Transfer::Begin() {
  bool isValid = IsOneLine(m_request.m_url) && IsOneLine(m_request.m_method) && !m_request.m_method.empty();
  for (const auto& [name, value] : m_request.m_headers) {
    isValid = isValid && IsOneLine(name) && IsOneLine(value);
    // libcurl expects a semicolon for a header with an empty value. With a colon, it would remove the header.
    m_headers = curl_slist_append(m_headers, (name + (value.empty() ? ";" : ": " + value)).c_str());
  }
  m_curl = isValid ? curl_easy_init() : nullptr;
  if (!m_curl) return nullptr;

  const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(m_curl, option, value); };
  set(CURLOPT_URL, m_request.m_url.c_str());
  if (!m_proxy.empty()) set(CURLOPT_PROXY, m_proxy.c_str());
  set(CURLOPT_PROTOCOLS_STR, "http,https");
  set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  // Doesn't follow redirects if there are headers, as these may contain a secret for this server only.
  set(CURLOPT_FOLLOWLOCATION, long(!m_headers));
  set(CURLOPT_MAXREDIRS, MaxRedirects);
  set(CURLOPT_HTTPHEADER, m_headers);
  if (m_request.m_method == "HEAD") {
    set(CURLOPT_NOBODY, 1L);
  } else if (m_request.m_method != "GET" || !m_request.m_body.empty()) {
    set(CURLOPT_POSTFIELDS, m_request.m_body.data());
    set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(m_request.m_body.size()));
    if (m_request.m_method != "POST") set(CURLOPT_CUSTOMREQUEST, m_request.m_method.c_str());
  }
  set(CURLOPT_TIMEOUT_MS, long(m_request.m_timeout * 1000));
  // Rejects a response whose announced size is too large.
  set(CURLOPT_MAXFILESIZE_LARGE, curl_off_t(m_request.m_maxBytes));
  set(CURLOPT_SSL_CTX_FUNCTION, PrepareTls);
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_HEADERFUNCTION, TakeHeader);
  set(CURLOPT_HEADERDATA, this);
  set(CURLOPT_WRITEFUNCTION, TakeBody);
  set(CURLOPT_WRITEDATA, this);
  set(CURLOPT_PRIVATE, this);
  return m_curl;
}

size_t Transfer::TakeHeader(const char* text, size_t, size_t size, void* transfer) {
  Transfer& self = *static_cast<Transfer*>(transfer);
  if ((self.m_headerBytes += size) > MaxHeaderBytes) return self.RejectSize();
  std::string_view line(text, size);
  if (line.starts_with("HTTP/")) {  // after a redirect, only the headers of the last response count
    self.m_response.m_headers.clear();
  } else if (const size_t colon = line.find(':'); colon != line.npos) {
    self.m_response.m_headers.emplace_back(Trimmed(line.substr(0, colon)), Trimmed(line.substr(colon + 1)));
  }
  return size;
}

size_t Transfer::TakeBody(const char* bytes, size_t, size_t size, void* transfer) {
  Transfer& self = *static_cast<Transfer*>(transfer);
  if (self.m_response.m_body.size() + size > self.m_request.m_maxBytes) return self.RejectSize();
  self.m_response.m_body.append(bytes, size);
  return size;
}

void Transfer::End(const char* error) {
  if (error) {
    m_response = {.m_error = m_response.m_error.empty() ? error : m_response.m_error};
  } else {
    long status = 0;
    curl_easy_getinfo(m_curl, CURLINFO_RESPONSE_CODE, &status);
    m_response.m_status = int(status);
  }
  try {
    m_onResponse(std::move(m_response));
  } catch (...) { LogCurrentException(); }
}

}  // namespace

class HttpClient::Loop {
public:
  Loop() : m_thread(&Loop::Run, this) {}
  ~Loop() {
    {
      std::lock_guard lock(m_lock);
      m_stopping = true;
    }
    curl_multi_wakeup(m_multi);
    m_thread.join();
    curl_multi_cleanup(m_multi);
  }

  void Add(std::unique_ptr<Transfer> transfer) {
    {
      std::lock_guard lock(m_lock);
      m_new.push_back(std::move(transfer));
    }
    curl_multi_wakeup(m_multi);
  }

private:
  void Run();
  bool BeginNew();
  void EndFinished();

  CURLM* const m_multi = curl_multi_init();
  std::vector<std::unique_ptr<Transfer>> m_running;
  std::mutex m_lock;  // protects the following two members
  std::vector<std::unique_ptr<Transfer>> m_new;
  bool m_stopping = false;
  std::thread m_thread;
};

void HttpClient::Loop::Run() {
  while (BeginNew()) {
    int running = 0;
    curl_multi_perform(m_multi, &running);
    EndFinished();
    curl_multi_poll(m_multi, nullptr, 0, 1000, nullptr);
  }
  for (const auto& transfer : m_running) {
    curl_multi_remove_handle(m_multi, transfer->Handle());
    transfer->End("The game is closing.");
  }
  m_running.clear();
}

bool HttpClient::Loop::BeginNew() {
  std::vector<std::unique_ptr<Transfer>> begin;
  bool stopping;
  {
    std::lock_guard lock(m_lock);
    begin.swap(m_new);
    stopping = m_stopping;
  }
  for (auto& transfer : begin) {
    if (CURL* curl = transfer->Begin()) {
      curl_multi_add_handle(m_multi, curl);
      m_running.push_back(std::move(transfer));
    } else {
      transfer->End("The request is invalid.");
    }
  }
  return !stopping;
}

void HttpClient::Loop::EndFinished() {
  int left = 0;
  while (const CURLMsg* message = curl_multi_info_read(m_multi, &left)) {
    if (message->msg != CURLMSG_DONE) continue;
    const CURLcode result = message->data.result;
    CURL* curl = message->easy_handle;
    void* transfer = nullptr;
    curl_easy_getinfo(curl, CURLINFO_PRIVATE, &transfer);
    curl_multi_remove_handle(m_multi, curl);
    static_cast<Transfer*>(transfer)->End(result == CURLE_OK ? nullptr : curl_easy_strerror(result));
    std::erase_if(m_running, [&](const auto& t) { return t.get() == transfer; });
  }
}

HttpClient::HttpClient(std::string proxy) : m_proxy(std::move(proxy)) {
  static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
  (void)ready;
  m_loop = std::make_unique<Loop>();
}
HttpClient::~HttpClient() = default;

void HttpClient::Send(HttpRequest request, std::function<void(HttpResponse)> onResponse) {
  m_loop->Add(std::make_unique<Transfer>(std::move(request), m_proxy, std::move(onResponse)));
}

}  // namespace Engine
