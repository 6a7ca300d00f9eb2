#include "services/standin/StandIn.h"

#include "engine/content/Files.h"
#include "engine/world/Clock.h"
#include "services/standin/FakeServerLauncher.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <future>

using namespace QorServices;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

class StandInTest : public testing::Test {
protected:
  ~StandInTest() override { std::filesystem::remove_all(m_folder); }

  /// Signs in with new services, as after a restart of the game. Returns nullopt if the password is wrong.
  std::optional<SessionInfo> SignIn(const Credentials& credentials = {}) {
    StandIn services(m_clock, m_files, nullptr);
    const auto facade = services.CreateFacade();
    facade->CreateSession(credentials, {}, {}, {}, {}).Wait();
    return facade->Session();
  }

  static Headers HeadersOf(IFacade& facade) {
    return {{"Qor-SessionId", facade.Session()->SessionId}, {"Authorization", "qor_v1 t=" + facade.Session()->Ticket}};
  }

  const std::string m_folder = testing::TempDir() + "stand-in-" + std::to_string(::getpid());
  const Engine::Files m_files{m_folder};
  Engine::SteppedClock m_clock;
};

TEST_F(StandInTest, PlayersAreRecognized) {
  const std::string device = SignIn()->ProfileId, ann = SignIn({"ann@example.com", "secret"})->ProfileId;
  EXPECT_NE(device, ann);
  EXPECT_EQ(SignIn()->ProfileId, device);
  EXPECT_EQ(SignIn({"ann@example.com", "secret"})->ProfileId, ann);
  EXPECT_FALSE(SignIn({"ann@example.com", "Secret"}));
  EXPECT_FALSE(SignIn({"ann@example.com", ""}));
  EXPECT_FALSE(SignIn({"j\xFCrgen@example.com", "secret"}));
  EXPECT_THAT(m_files.Read(Accounts::File).m_bytes, Not(HasSubstr("secret")));

  m_files.WriteAtomically(Accounts::File, "{\"ann");
  EXPECT_NE(SignIn()->ProfileId, device);
  EXPECT_EQ(m_files.Read("services/accounts.json.bad").m_bytes, "{\"ann");
}

TEST_F(StandInTest, DoesntOverwriteAnUnreadableAccountFile) {
  const std::string path = m_files.PathOf(Accounts::File);
  std::filesystem::create_directories(std::filesystem::path(path).parent_path());
  std::filesystem::create_symlink(path, path);  // a link to itself can't be opened, even by root
  EXPECT_FALSE(SignIn());
  EXPECT_TRUE(std::filesystem::is_symlink(path));
}

TEST_F(StandInTest, NoAccountIsLostWhenSeveralRegisterAtOnceThread) {
  const auto signIn = [this](const char* email) { return Accounts(m_files).SignIn({email, "secret"}).Result; };
  auto ann = std::async(std::launch::async, signIn, "ann"), bob = std::async(std::launch::async, signIn, "bob");
  const auto annsId = ann.get(), bobsId = bob.get();
  EXPECT_EQ(signIn("ann"), annsId);
  EXPECT_EQ(signIn("bob"), bobsId);
}

TEST_F(StandInTest, CallsNeedTheSessionAndItsTicket) {
  StandIn services(m_clock, m_files, nullptr);
  const auto facade = services.CreateFacade();
  const auto statusWith = [&](const Headers& headers) {
    auto response = facade->Http(Method::Get, "https://x/iplocation", headers, "", 0);
    response.Wait();
    return response.Result().Status;
  };
  EXPECT_EQ(statusWith({}), 401);
  facade->CreateSession({}, {}, {}, {}, {}).Wait();
  const Headers own = HeadersOf(*facade);
  EXPECT_EQ(statusWith(own), 200);
  EXPECT_EQ(statusWith({own[0]}), 401);
  EXPECT_EQ(statusWith({own[1]}), 401);
}

TEST_F(StandInTest, OutdatedSearchesStartNoServer) {
  const auto servers = std::make_shared<FakeServerLauncher>();
  StandIn services(m_clock, m_files, servers);
  services.Data().m_faults["StartMatchmaking"] = {.m_delay = 20, .m_calls = 1};
  const auto facade = services.CreateFacade();
  facade->CreateSession({}, {}, {}, {}, {}).Wait();
  const auto search = [&](const std::string& id) {
    const std::string body = R"({"hardCriteria": {"playlistID": "learning"}, "idempotencyID": ")" + id + "\"}";
    return facade->Http(Method::Post, "https://x/StartMatchmaking", HeadersOf(*facade), body, 0);
  };
  const auto stale = search("first"), retry = search("second");
  m_clock.Advance(21);
  EXPECT_EQ(stale.Result().Status, 409);
  EXPECT_THAT(servers->m_orders, ElementsAre(HasSubstr("second")));
}

TEST_F(StandInTest, CallsCompleteAfterTheirDelay) {
  StandIn services(m_clock, m_files, nullptr);
  services.Data().m_delay = 1;
  services.Data().m_faults["SpaceNews"] = {.m_delay = 1};
  const auto facade = services.CreateFacade();
  const auto info = facade->RequestInfo("the game");
  auto news = facade->SpaceNews("", "");
  m_clock.Advance(0.99);
  EXPECT_TRUE(info.Processing());
  m_clock.Advance(0.02);
  EXPECT_EQ(info.Result().ApplicationId, "the game");
  EXPECT_TRUE(news.Processing());
  news.Wait();
  EXPECT_EQ(news.Result().size(), 2);
}

TEST_F(StandInTest, StoresWhatTheClientSends) {
  StandIn services(m_clock, m_files, nullptr);
  const auto facade = services.CreateFacade();
  EXPECT_EQ(facade->PushEvent({"too early", "{}"}), PushResult::PopEndOfGameCalled);
  facade->CreateSession({}, {}, {}, {"{\"loadtime\":3}"}, {}).Wait();
  EXPECT_EQ(facade->PushEvent({"a \"b\"", "{\n\"c\": 1} // and a comment"}), PushResult::Success);
  EXPECT_EQ(facade->PushEvent({"no JSON", "{"}), PushResult::ContextCreationInvalid);
  EXPECT_EQ(facade->PushEvent(EventInfoContextStop("match", "", "{}")), PushResult::ContextDeletionButDoesNotExist);
  EXPECT_EQ(m_files.Read(StandIn::EventsFile).m_bytes,
            "{\"name\":\"player.start\",\"data\":{\"loadtime\":3}}\n{\"name\":\"a \\\"b\\\"\",\"data\":{\"c\":1}}\n");

  facade->CreateEntity("../../report", "one", "{\"d\":2}", {1, 2, 3}).Wait();
  const auto entities = m_files.List("services/entities");
  ASSERT_EQ(entities.size(), 2);
  EXPECT_EQ(m_files.Read(entities[0]).m_bytes, "\1\2\3");
  EXPECT_EQ(m_files.Read(entities[1]).m_bytes, "{\"type\":\"../../report\",\"name\":\"one\",\"data\":{\"d\":2}}\n");
}

TEST_F(StandInTest, LimitsTheSizeOfTheEventsFile) {
  StandIn services(m_clock, m_files, nullptr);
  const auto facade = services.CreateFacade();
  facade->CreateSession({}, {}, {}, {}, {}).Wait();
  const std::string data = '"' + std::string(StandIn::MaxEventsFileSize / 2, 'x') + '"';
  for (const char* name : {"1", "2", "3", "4", "5"}) EXPECT_EQ(facade->PushEvent({name, data}), PushResult::Success);
  EXPECT_THAT(m_files.Read(StandIn::OlderEventsFile).m_bytes, AllOf(HasSubstr("\"3\""), HasSubstr("\"4\"")));
  EXPECT_THAT(m_files.Read(StandIn::EventsFile).m_bytes, testing::StartsWith("{\"name\":\"5\""));
  EXPECT_EQ(m_files.List("services", ".jsonl").size(), 2);
}

TEST_F(StandInTest, ReplacesForbiddenWords) {
  StandIn services(m_clock, m_files, nullptr);
  const auto facade = services.CreateFacade();
  auto polite = facade->Moderate("Ann", true), rude = facade->Moderate("a badword, badword", true);
  polite.Wait();
  rude.Wait();
  EXPECT_TRUE(polite.Result().Accepted);
  EXPECT_FALSE(rude.Result().Accepted);
  EXPECT_EQ(rude.Result().RedactedText, "a *******, *******");
}

TEST_F(StandInTest, ServesSeveralThreadsAtOnceThread) {
  Engine::SystemClock clock;
  StandIn services(clock, m_files, nullptr);
  const auto facade = services.CreateFacade();
  facade->CreateSession({}, {}, {}, {}, {}).Wait();
  std::vector<std::thread> threads;
  for (int i = 0; i < 4; ++i) {
    threads.emplace_back([&] {
      for (int k = 0; k < 10; ++k) {
        auto entity = facade->CreateEntity("report", "", "{}", {});
        auto version = facade->Http(Method::Post, "https://x/v1/VersionStatus?a=b/c", HeadersOf(*facade), "", 0);
        EXPECT_EQ(facade->PushEvent({"event", "{}"}), PushResult::Success);
        entity.Wait();
        version.Wait();
        EXPECT_TRUE(entity.Succeeded());
        EXPECT_EQ(version.Result().Body, "{ \"Status\": 0 }\n");
      }
    });
  }
  for (std::thread& thread : threads) thread.join();
  EXPECT_EQ(m_files.List("services/entities").size(), 40);
}

}  // namespace
