#include "base/events/GameplayEvents.h"
#include "client/game/startup/scenes/ArenaPreloadManager.h"
#include "client/game/vfx/options/GraphicsOptionsManager.h"
#include "client/ui/flow/locker/Menu.h"
#include "client/ui/flow/postmatch/EndMatch.h"
#include "engine/render/Renderer.h"
#include "engine/text/Format.h"
#include "shared/match/arena/Arena.h"
#include "tests/common/ContentCopy.h"
#include "tests/scenarios/Client.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::ElementsAre;
using enum Loader::RequestType;

namespace {

/// Records the results of requests, and the arenas that are announced.
struct Events : HubSubscriber {
  Events() { EventsContainer::Gameplay::ArenaInitialized.Subscribe<&Events::OnArena>(this); }
  ~Events() { EventsContainer::Gameplay::ArenaInitialized.Unsubscribe<&Events::OnArena>(this); }

  void OnArena(Arena* arena) { m_all.push_back(arena->FriendlyName()); }
  void OnCompleted(const std::string& scene, Loader::RequestType type, bool success) {
    m_all.push_back(Format("{0} {1} {2}", type, scene, success));
    if (m_throws) throw std::runtime_error("from the callback");
  }
  Loader::CompletionCallback Callback() { return Bind<&Events::OnCompleted>(this); }

  std::vector<std::string> m_all;
  bool m_throws = false;
};

struct ScenesTest : testing::Test {
  Events m_events;
};

TEST_F(ScenesTest, AnArenaIsLoadedAndUnloadedWithItsSubScenes) {
  Client client;
  Loader& loader = *Main::Instance->Loader();
  ASSERT_TRUE(client.RunUntil([&] { return bool(loader.Menu()); }, 10));
  loader.AddAdditiveSceneOperationRequest(Loading, "Map_Yard", true, m_events.Callback());
  client.RunFrames(20);
  EXPECT_TRUE(loader.Arena());
  EXPECT_EQ(client.GetWorld().ActiveScene()->Name(), "Map_Yard");
  EXPECT_TRUE(client.GetWorld().FindScene("Map_Yard_Surroundings"));

  loader.AddAdditiveSceneOperationRequest(Unloading, "Map_Yard", false, m_events.Callback());
  client.RunFrames(20);
  EXPECT_FALSE(loader.Arena());
  EXPECT_EQ(client.GetWorld().ActiveScene()->Name(), "Menu");
  EXPECT_FALSE(client.GetWorld().FindScene("Map_Yard_Surroundings"));
  EXPECT_THAT(m_events.m_all, ElementsAre("The Yard", "Loading Map_Yard True", "Unloading Map_Yard True"));
}

TEST_F(ScenesTest, TenVisitsToTheArenaLeaveNothingBehind) {
  Client client({.m_draws = true});
  Renderer& renderer = Renderer::Of(client.GetWorld());
  renderer.m_drawsOnDemand = true;
  Main::Instance->GraphicsOptionsManager()->SetRenderScale(0.1f);  // draws all effects, but only a few pixels
  Loader& loader = *Main::Instance->Loader();
  const auto visit = [&] {
    loader.AddAdditiveSceneOperationRequest(Loading, "Map_Yard", true);
    client.RunFrames(20);
    renderer.Capture();
    loader.AddAdditiveSceneOperationRequest(Unloading, "Map_Yard", false);
    client.RunFrames(20);
    renderer.Capture();
  };
  visit();
  EXPECT_GT(renderer.CountGpuObjects(), 30);  // the renderer keeps objects that it may need again
  client.Mark();
  for (int i = 0; i < 10; ++i) visit();
  EXPECT_EQ(client.Growth(), "");
}

TEST_F(ScenesTest, EachRequestEndsExactlyOnce) {
  ContentCopy content;
  content.Remove("Scenes/Map_Yard_Surroundings.json");
  Client client({.m_content = content.Folder()});
  Loader& loader = *Main::Instance->Loader();
  m_events.m_throws = true;
  loader.AddAdditiveSceneOperationRequest(Loading, "Map_Yard", false, m_events.Callback());
  loader.AddAdditiveSceneOperationRequest(Loading, "Map_Yard", false, m_events.Callback());
  loader.AddAdditiveSceneOperationRequest(Loading, "Map_Nowhere", false, m_events.Callback());
  loader.AddAdditiveSceneOperationRequest(Unloading, "Map_Nowhere", false, m_events.Callback());
  client.RunFrames(20);
  EXPECT_THAT(m_events.m_all, ElementsAre("The Yard", "Loading Map_Yard False", "Loading Map_Yard False",
                                          "Loading Map_Nowhere False", "Unloading Map_Nowhere True"));
  EXPECT_TRUE(client.GetWorld().FindScene("Map_Yard"));  // the arena is loaded, but not its surroundings
}

TEST_F(ScenesTest, RemovedCallbacksAreNotCalled) {
  Client client;
  Loader& loader = *Main::Instance->Loader();
  loader.AddAdditiveSceneOperationRequest(Loading, "EndMatch", false, m_events.Callback());
  loader.AddAdditiveSceneOperationRequest(Loading, "Map_Fortress", false, m_events.Callback());
  client.RunFrames(1);
  EXPECT_TRUE(loader.IsProcessingScene(Loading, "EndMatch"));
  loader.ClearActiveCompletionCallbacks(m_events.Callback());
  client.RunFrames(20);
  EXPECT_THAT(m_events.m_all, ElementsAre("The Fortress"));
  EXPECT_TRUE(loader.EndMatch() && loader.Arena());
}

TEST_F(ScenesTest, APreloadedArenaIsInitializedWhenTheMatchRequestsIt) {
  for (const int framesBetween : {0, 2, 100}) {
    Client client;
    m_events.m_all.clear();
    ArenaPreloadManager& preload = Main::Instance->ArenaPreloadManager();
    preload.StartPreload("Map_Yard");
    client.RunFrames(framesBetween);
    EXPECT_THAT(m_events.m_all, ElementsAre());
    preload.TransitionFromPreloadToRealLoad("Map_Yard", m_events.Callback());
    client.RunFrames(10);
    EXPECT_THAT(m_events.m_all, ElementsAre("The Yard", "Loading Map_Yard True")) << framesBetween;
    EXPECT_EQ(client.GetWorld().ActiveScene()->Name(), "Map_Yard");
    EXPECT_FALSE(preload.IsPreloading());
  }
}

TEST_F(ScenesTest, AnUnusedPreloadLeavesNothingBehind) {
  Client client;
  ArenaPreloadManager& preload = Main::Instance->ArenaPreloadManager();
  preload.StartPreload("Map_Nowhere");
  client.RunFrames(10);
  EXPECT_FALSE(preload.IsPreloading());

  preload.StartPreload("Map_Yard");
  preload.TransitionFromPreloadToRealLoad("Map_Fortress", m_events.Callback());
  client.RunUntil([] { return !Main::Instance->Loader()->IsProcessingRequest(); }, 60);
  EXPECT_FALSE(preload.IsPreloading());
  EXPECT_FALSE(client.GetWorld().FindScene("Map_Yard"));
  // Without this event, the match would wait forever.
  EXPECT_THAT(m_events.m_all, testing::Contains(testing::StartsWith("Loading Map_Fortress")));
}

}  // namespace
