#pragma once
#include "engine/net/Http.h"

#include <map>

namespace Engine {

/// Answers HTTP requests from a table, for tests: `table.m_answers["https://example.invalid/face.png"] = {200, {},
/// png}`.
class HttpTable : public IHttp {
public:
  std::map<std::string, HttpAnswer> m_answers;  // answers by URL
  std::vector<HttpRequest> m_asked;

  void Send(HttpRequest request, std::function<void(HttpAnswer)> whenAnswered) override {
    const auto found = m_answers.find(request.m_url);
    HttpAnswer answer = found != m_answers.end() ? found->second : HttpAnswer{404};
    m_asked.push_back(std::move(request));
    whenAnswered(std::move(answer));
  }
};

}  // namespace Engine
