#include "engine/net/Http.h"

#include "engine/net/HttpClient.h"
#include "engine/world/World.h"

#include <strings.h>

namespace Engine {

std::string_view HttpResponse::Header(std::string_view name) const {
  for (const auto& [key, value] : m_headers) {
    if (key.size() == name.size() && !strncasecmp(key.data(), name.data(), name.size())) return value;
  }
  return {};
}

Fetch::Fetch(HttpRequest request) : m_request(std::move(request)), m_response(std::make_shared<HttpResponse>()) {}

void Fetch::await_suspend(std::coroutine_handle<Routine::promise_type> waiting) {
  World& world = WorldOf(waiting);
  IHttp* http = world.Get<IHttp>();
  if (!http) http = &world.Provide<IHttp>(std::make_shared<HttpClient>());
  http->Send(std::move(m_request), [to = m_response, resume = ResumeLater(waiting)](HttpResponse response) {
    *to = std::move(response);
    resume();
  });
}

}  // namespace Engine
