#include "client/ui/flow/screens/ScreenLoading.h"

#include "client/game/flow/client/ClientFlow.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/flow/screens/ScreenMaps.h"
#include "engine/app/Heap.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/math/Random.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/assets/AvailableScenesData.h"
#include "shared/ui_toolkit/data/LocalizationKeys.h"
#include "shared/ui_toolkit/data/ScreenType.h"

#include <random>

namespace Zanter {
namespace {

/// Doesn't use the world's random generator, because that one affects the game.
size_t RandomIndex(size_t count) {
  static Random random(std::random_device{}());
  return size_t(random.Int(0, int(count)));
}

constexpr ScreenType MatchScreens[] = {ScreenType::Hud, ScreenType::Scoreboard};

/// Does work while the client searches for a server that would otherwise delay the frames that load the arena and open
/// the HUD.
Routine PrepareForMatch(std::reference_wrapper<World> world) {
  Content& content = *world.get().Get<Content>();
  std::vector<RoutineHandle> works;
  const auto read = [&](std::string path) { works.push_back(world.get().Run(content.Prepare(std::move(path)))); };
  for (const ScreenType screen : MatchScreens) read(Format("{0}{1}", ScreenTypeMap::Folder, screen));
  if (const Ref<AvailableScenesData> scenes = AvailableScenesData::GetOrLoadAsset(content)) {
    for (const ArenaSceneData& arena : scenes->ArenaScenesDatas()) {
      if (arena.m_type == ArenaSceneData::SceneType::Production) read(arena.m_path);
    }
  }
  for (RoutineHandle& work : works) co_await work;
  for (const ScreenType screen : MatchScreens) {
    auto warming = WarmHeap();
    co_await warming;
    ScreenTypeMap::GetValue(content, screen);
  }
}

}  // namespace

void ScreenLoading::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1000);
  ClearSelection();
  ScreenManager::Get()->EnableInteraction(false);
}

void ScreenLoading::OnUpdate(float) {
  const ClientFlow* flow = GetWorld().Get<ClientFlow>();
  const bool isJoining = flow && (flow->IsStartingMatch() || flow->IsInMatch());
  m_connection->SetActive(isJoining && Main::Instance->NetworkManager().IsServerUnresponsive());
}

void ScreenLoading::LeaveMatch() {
  GetWorld().Get<ClientFlow>()->LeaveMatch(ClientFlow::MatchEndReason::MenuPopupQuit);
}

void ScreenLoading::OnDestroying() {
  BaseScreen::OnDestroying();
  if (const Ref<ScreenManager> screens = ScreenManager::Get()) screens->EnableInteraction(true);
}

void ScreenLoading::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  const bool isTutorial = Main::Instance && GetWorld().Get<ClientFlow>()->IsTutorialLaunch();
  SetBackground(isTutorial);
  SetTitleAndSubText(isTutorial);
  SetLoadingHint(isTutorial);
  if (Main::Instance && !GetWorld().Get<GameManager>()) GetWorld().Run(PrepareForMatch(GetWorld()));
}

void ScreenLoading::SetBackground(bool isTutorial) {
  m_Background->m_sprite =
      isTutorial ? m_TutorialBackgroundSprite : m_BackgroundSprites.at(RandomIndex(m_BackgroundSprites.size()));
}

void ScreenLoading::SetTitleAndSubText(bool isTutorial) {
  using namespace LocalizationKeys;
  m_Title->UpdateLocalization(isTutorial ? LOADINGSCREEN_TUTORIAL_TITLE
                                         : LOADINGSCREEN_MATCHMAKING_GAMEMODE_DOMINATION_TITLE);
  m_SubText->UpdateLocalization(isTutorial ? LOADINGSCREEN_TUTORIAL_DESCRIPTION
                                           : LOADINGSCREEN_MATCHMAKING_GAMEMODE_DOMINATION_DESCRIPTION);
}

void ScreenLoading::SetLoadingHint(bool tutorial) {
  m_hints.Stop();
  m_hints = Run(ShowHints(tutorial));
}

Routine ScreenLoading::ShowHints(bool tutorial) {
  using Lines = std::span<const int32_t>;
  const Lines hints =
      tutorial ? Lines(LocalizationKeys::LOADING_HINTS_TUTORIAL) : Lines(LocalizationKeys::LOADING_HINTS_DOMINATION);
  for (size_t index = SIZE_MAX;;) {
    const size_t drawn = tutorial ? index : RandomIndex(hints.size());
    index = drawn == index ? (index + 1) % hints.size() : drawn;
    m_LoadingText->UpdateLocalization(hints[index]);
    co_await RealSeconds(m_DelayBetweenHints);
  }
}

void ScreenLoading::Describe(Schema<ScreenLoading>& schema) {
  using T = ScreenLoading;
  schema.Fields<&T::m_TutorialBackgroundSprite, &T::m_BackgroundSprites, &T::m_Background, &T::m_LoadingText,
                &T::m_Title, &T::m_SubText, &T::m_DelayBetweenHints, &T::m_connection>();
  schema.Calls<&T::LeaveMatch>();
}

}  // namespace Zanter
