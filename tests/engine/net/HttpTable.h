#pragma once
#include "engine/net/Http.h"

#include <map>

namespace Engine {

/// Responds to HTTP requests from a table, for tests: `table.m_responses["https://example.invalid/face.png"] = {200,
/// {}, png}`.
class HttpTable : public IHttp {
public:
  std::map<std::string, HttpResponse> m_responses;  // responses by URL
  std::vector<HttpRequest> m_asked;

  void Send(HttpRequest request, std::function<void(HttpResponse)> onResponse) override {
    const auto found = m_responses.find(request.m_url);
    HttpResponse response = found != m_responses.end() ? found->second : HttpResponse{404};
    m_asked.push_back(std::move(request));
    onResponse(std::move(response));
  }
};

}  // namespace Engine
