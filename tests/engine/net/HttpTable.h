#pragma once
#include "engine/net/Http.h"

#include <map>

namespace Engine {

/// Answers HTTP requests from a table, for tests: `table.m_answers["https://example.invalid/face.png"] = {200, {},
/// png}`.
class HttpTable : public IHttp {
public:
  std::map<std::string, HttpResponse> m_answers;  // answers by URL
  std::vector<HttpRequest> m_asked;

  void Send(HttpRequest request, std::function<void(HttpResponse)> onResponse) override {
    const auto found = m_answers.find(request.m_url);
    HttpResponse answer = found != m_answers.end() ? found->second : HttpResponse{404};
    m_asked.push_back(std::move(request));
    onResponse(std::move(answer));
  }
};

}  // namespace Engine
