#include "client/game/online/services/OnlineRequest.h"

#include "base/json/JsonValue.h"
#include "client/game/online/core/MainModule.h"
#include "client/game/online/core/OnlineUtils.h"
#include "engine/net/Http.h"
#include "tests/client/game/online/OnlineTest.h"

using namespace Zanter;
using Reply = ScriptedServices::Reply;

namespace {

struct Body {
  int m_number = 1;
  static void Describe(Schema<Body>& schema) { schema.Named<&Body::m_number>("Number"); }
};
struct ResponseBody {
  std::string m_name;
  static void Describe(Schema<ResponseBody>& schema) { schema.Fields<&ResponseBody::m_name>(); }
};

class TestRequest : public OnlineRequest<Body, ResponseBody> {
public:
  explicit TestRequest(std::string url = "https://example.com/call")
      : OnlineRequest(HttpRequestType::Post, std::move(url)) {}
  std::string m_name;
  int m_mostBodies = 3;

private:
  bool UpdateBodyForRetry(Body& body) override { return ++body.m_number <= m_mostBodies; }
  bool ProcessResponse(ResponseBody* response) override {
    if (response) m_name = response->m_name;
    return !m_name.empty();
  }
};

class OnlineRequestTest : public OnlineTest {
protected:
  OnlineRequestTest() {
    m_manager.RunAuthenticated();
    Settle();
    m_services.m_calls.clear();
  }

  /// Updates the request until it is completed. Returns the times of its calls in seconds, and its result.
  std::string Run(BaseOnlineRequest& request) {
    std::string story;
    EXPECT_TRUE(request.Start(*m_manager.MainModule()));
    for (double seconds = 0; !request.IsCompleted() && seconds < 60; seconds += 0.25) {
      const size_t calls = m_services.m_calls.size();
      request.Update(0.25);
      if (m_services.m_calls.size() > calls) story += Format("{0}, ", seconds);
      m_seconds = seconds;
    }
    return story + (request.IsSuccessful() ? "succeeded" : request.IsCancelled() ? "cancelled" : "failed");
  }

  double m_seconds = 0;
};

TEST_F(OnlineRequestTest, AttemptsAreDistributedOverTheAvailableTime) {
  const struct {
    const char* m_name;
    std::vector<Reply> m_replies;  // the last reply is used for all further calls
    const char* m_expected;
    double m_end;
  } cases[] = {
      {"at once", {{200, R"({"NAME": "ann", "more": 1})"}}, "0, succeeded", 0},
      {"always refused", {{503}}, "0, 2, 4.25, failed", 4.5},
      {"works the second time", {{404}, {200, R"({"name": "ann"})"}}, "0, 2, succeeded", 2.25},
      {"silent", {{200, "", ScriptedServices::Silent}}, "0, 16.75, failed", 29.5},
      {"no JSON", {{200, "<html>"}}, "0, failed", 0},
      {"of another kind", {{200, R"({"name": 3})"}}, "0, failed", 0},
      {"nothing", {{200, ""}}, "0, failed", 0},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.m_name);
    size_t next = 0;
    m_services.m_http = [&](const auto&) { return test.m_replies[std::min(next++, test.m_replies.size() - 1)]; };
    TestRequest request;
    EXPECT_EQ(Run(request), test.m_expected);
    EXPECT_EQ(m_seconds, test.m_end);
    EXPECT_EQ(request.m_name, request.IsSuccessful() ? "ann" : "");
    EXPECT_EQ(m_services.m_calls.back().m_body, Format(R"({"Number":{0}})", next));
  }
}

TEST_F(OnlineRequestTest, EndsWhenItIsCancelledOrCannotBeSentAgain) {
  m_services.m_http = [](const auto&) { return Reply{503}; };
  TestRequest noMoreBodies, cancelled, withoutAddress("");
  noMoreBodies.m_mostBodies = 1;
  EXPECT_EQ(Run(noMoreBodies), "0, failed");
  cancelled.Cancel();
  EXPECT_EQ(Run(cancelled), "cancelled");
  EXPECT_FALSE(cancelled.Start(*m_manager.MainModule()));
  EXPECT_FALSE(withoutAddress.Start(*m_manager.MainModule()));
}

TEST_F(OnlineRequestTest, WithoutASessionItFailsQuickly) {
  m_manager.RunDeauthenticated();
  Settle();
  TestRequest request;
  EXPECT_EQ(Run(request), "failed");
  EXPECT_EQ(m_seconds, 4.5);
}

TEST_F(OnlineRequestTest, OnlyEncryptedRequestsContainTheTicket) {
  const std::pair<const char*, bool> cases[] = {
      {"https://example.com/a", true},
      {"HTTPS://example.com", true},
      {"http://127.0.0.1:8080/a", true},
      {"http://localhost/a", true},
      {"http://[::1]:80/a", true},
      {"http://example.com/a", false},
      {"http://localhost.example.com/a", false},
      {"http://127.0.0.1.example.com/a", false},
      {"http://localhost:80@example.com/a", false},
      {"http://127.0.0.1\\@example.com", false},
      {"ftp://localhost/a", false},
      {" https://example.com/a", false},
  };
  m_services.m_http = [](const auto&) { return Reply{200, R"({"name": "ann"})"}; };
  for (const auto& [url, isPrivate] : cases) {
    TestRequest request(url);
    EXPECT_EQ(Run(request), "0, succeeded");
    EXPECT_EQ(m_services.m_calls.back().m_headers.contains("Authorization"), isPrivate) << url;
    EXPECT_EQ(m_services.m_calls.back().m_headers.contains("Qor-SessionId"), isPrivate) << url;
  }
}

TEST_F(OnlineRequestTest, TheSharedClientKeepsTheBodiesOfSuccessesOnly) {
  struct Server : IHttp {
    void Send(HttpRequest request, std::function<void(HttpResponse)> onResponse) override {
      m_last = request;
      onResponse({.m_status = request.m_url.ends_with("/there") ? 200 : 404, .m_body = "text"});
    }
    HttpRequest m_last;
  };
  const auto server = std::make_shared<Server>();
  HttpManager::Client = server;
  Quillon::JsonValue body;
  body["a"] = 1;
  const HttpResult put = HttpManager::HttpPutRequest("https://h", "/there", {}, body).Result();
  EXPECT_TRUE(put.m_Result.IsSuccess());
  EXPECT_EQ(put.m_Json, "text");
  EXPECT_EQ(server->m_last.m_method + server->m_last.m_body, R"(PUT{"a":1})");
  const HttpResult get = HttpManager::HttpGetRequest("https://h", "/missing", {}).Result();
  EXPECT_EQ(get.m_Result.Id(), 500404);
  EXPECT_EQ(get.m_Json, "");
  HttpManager::Client = nullptr;
}

TEST_F(OnlineRequestTest, TheBuildChoosesItsSpace) {
  EXPECT_EQ(OnlineUtils::Redirection(), "elevator");
  m_options.m_BuildVersion = "CL123_B456";
  EXPECT_EQ(OnlineUtils::Redirection(), "elevator");
  m_options.m_BuildVersion = "CL123_BCL456";
  EXPECT_EQ(OnlineUtils::Redirection(), "CL123_BCL456");
  m_options.OverrideRedirection("qc");
  EXPECT_EQ(OnlineUtils::Redirection(), "qc");
}

}  // namespace
