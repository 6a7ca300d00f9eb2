#include "engine/net/HttpClient.h"
#include "engine/net/TcpSender.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "tests/engine/net/HttpTable.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>
#include <future>
#include <thread>

namespace Engine {
namespace {

/// A web server with its own port. It responds to each request with bytes from a table by path, and records the
/// requests.
class TinyServer {
public:
  using Responses = std::map<std::string, std::string>;

  explicit TinyServer(Responses responses = {}) : m_responses(std::move(responses)) {
    sockaddr_in at{};
    at.sin_family = AF_INET;
    at.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof at;
    bind(m_socket, reinterpret_cast<sockaddr*>(&at), size);
    listen(m_socket, 8);
    getsockname(m_socket, reinterpret_cast<sockaddr*>(&at), &size);
    m_port = ntohs(at.sin_port);
  }
  ~TinyServer() {
    shutdown(m_socket, SHUT_RDWR);
    if (m_thread.joinable()) m_thread.join();
    close(m_socket);
  }
  void Start() { m_thread = std::thread(&TinyServer::Serve, this); }
  std::string Url(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(m_port) + path; }

  uint16_t m_port = 0;
  Responses m_responses;
  std::string m_asked;  // must only be read after all requests have ended

private:
  void Serve() {
    for (int client; (client = accept(m_socket, nullptr, nullptr)) >= 0; close(client)) {
      std::string request;
      char part[4096];
      // In these tests, the body of a request ends with a full stop.
      while (request.find("\r\n\r\n") == request.npos || (request.starts_with("P") && !request.ends_with('.'))) {
        const ssize_t size = recv(client, part, sizeof part, 0);
        if (size <= 0) break;
        request.append(part, size_t(size));
      }
      m_asked += request;
      const size_t path = request.find(' ') + 1;
      const std::string& response = m_responses[request.substr(path, request.find(' ', path) - path)];
      send(client, response.data(), response.size(), MSG_NOSIGNAL);
    }
  }

  const int m_socket = socket(AF_INET, SOCK_STREAM, 0);
  std::thread m_thread;
};

HttpResponse Ask(HttpClient& http, HttpRequest request) {
  std::promise<HttpResponse> response;
  http.Send(std::move(request), [&](HttpResponse a) { response.set_value(std::move(a)); });
  return response.get_future().get();
}

TEST(HttpTest, ThreadRespondsWithinTheLimitsOfTheRequest) {
  const std::string begin = "HTTP/1.1 200 OK\r\nConnection: close\r\n";
  TinyServer server;
  server.m_responses = {
      {"/fine", begin + "X-Colour:  red \r\n\r\nhello"},
      {"/missing", "HTTP/1.1 404 Not Found\r\nConnection: close\r\n\r\nnothing here"},
      {"/moved", "HTTP/1.1 302 Found\r\nConnection: close\r\nLocation: /fine\r\n\r\n"},
      {"/file", "HTTP/1.1 302 Found\r\nConnection: close\r\nLocation: file:///etc/hostname\r\n\r\n"},
      {"/round", "HTTP/1.1 302 Found\r\nConnection: close\r\nLocation: /round\r\n\r\n"},
      {"/claims", begin + "Content-Length: 9000000000\r\n\r\nx"},
      {"/floods", begin + "\r\n" + std::string(2000, 'x')},
      {"/chatters", begin + "X: " + std::string(300'000, 'x') + "\r\n\r\n"},
      {"/broken", "neither HTTP nor anything else"},
      {"", ""},
  };
  server.Start();
  HttpClient http;
  const struct {
    HttpRequest m_request;
    int m_status;
    std::string m_body;
  } cases[] = {
      {{server.Url("/fine")}, 200, "hello"},
      {{server.Url("/missing")}, 404, "nothing here"},
      {{server.Url("/moved")}, 200, "hello"},
      {{server.Url("/moved"), "GET", {{"Ticket", "secret"}}}, 302, ""},
      {{server.Url("/fine"), "POST", {{"Ticket", "1"}, {"Empty", ""}}, "{}."}, 200, "hello"},
      {{server.Url("/file")}, 0, ""},
      {{server.Url("/round")}, 0, ""},
      {{.m_url = server.Url("/claims"), .m_maxBytes = 1000}, 0, ""},
      {{.m_url = server.Url("/floods"), .m_maxBytes = 1999}, 0, ""},
      {{server.Url("/chatters")}, 0, ""},
      {{server.Url("/broken")}, 0, ""},
      {{"file:///etc/hostname"}, 0, ""},
      {{"http://127.0.0.1:1/nobody"}, 0, ""},
      {{server.Url("/fine"), "GET", {{"Name", "value\r\nInjected: 1"}}}, 0, ""},
      {{""}, 0, ""},
  };
  for (const auto& test : cases) {
    const HttpResponse response = Ask(http, test.m_request);
    EXPECT_EQ(response.m_status, test.m_status) << test.m_request.m_url << ": " << response.m_error;
    EXPECT_EQ(response.m_body, test.m_body) << test.m_request.m_url;
    EXPECT_EQ(response.m_error.empty(), test.m_status != 0) << test.m_request.m_url;
  }
  EXPECT_EQ(Ask(http, {server.Url("/fine")}).Header("x-colour"), "red");
  EXPECT_NE(server.m_asked.find("Ticket: 1\r\nEmpty:\r\n"), std::string::npos);
  EXPECT_EQ(server.m_asked.find("Injected"), std::string::npos);
}

TEST(HttpTest, ThreadFailsOnTimeoutAndShutdown) {
  TinyServer mute;  // accepts connections but never responds
  auto http = std::make_unique<HttpClient>();
  EXPECT_EQ(Ask(*http, {.m_url = mute.Url("/"), .m_timeout = 0.05}).m_status, 0);
  int failures = 0;
  http->Send({mute.Url("/")}, [&](const HttpResponse& response) { failures += !response.m_error.empty(); });
  http.reset();
  EXPECT_EQ(failures, 1);
}

TEST(HttpTest, RoutinesFetchFromATable) {
  struct Reader {
    static Routine Read(std::string url, std::shared_ptr<HttpResponse> to) {
      auto fetch = Fetch(url);
      *to = co_await fetch;
    }
  };
  SteppedClock clock;
  World world(clock);
  HttpTable table;
  table.m_responses["https://example.invalid/face"] = {200, {}, "face"};
  world.Provide<IHttp>(table);
  const auto found = std::make_shared<HttpResponse>(), missing = std::make_shared<HttpResponse>();
  world.Run(Reader::Read("https://example.invalid/face", found));
  world.Run(Reader::Read("https://example.invalid/other", missing));
  world.Frame();
  EXPECT_EQ(found->m_body, "face");
  EXPECT_EQ(missing->m_status, 404);
  EXPECT_EQ(table.m_asked.size(), 2u);
}

TEST(TcpSenderTest, ThreadSendsEverythingOrReportsAnError) {
  {
    TinyServer server;
    server.Start();
    TcpSender sender("127.0.0.1", server.m_port, 5);
    EXPECT_TRUE(sender.Send(BytesOf("PART ")));
    EXPECT_TRUE(sender.Send(BytesOf("one\r\n\r\n.")));
    EXPECT_EQ(sender.Error(), "");
  }
  TinyServer mute;
  TcpSender stuck("127.0.0.1", mute.m_port, 0.05);
  EXPECT_EQ(stuck.Error(), "");
  EXPECT_FALSE(stuck.Send(Buffer(64 << 20))) << "nobody reads it";
  EXPECT_NE(stuck.Error(), "");
  EXPECT_FALSE(stuck.Send(Buffer(1)));

  TcpSender nobody("127.0.0.1", 1, 1);
  EXPECT_NE(nobody.Error(), "");
  EXPECT_FALSE(nobody.Send(Buffer(1)));
}

}  // namespace
}  // namespace Engine
