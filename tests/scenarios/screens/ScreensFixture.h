#pragma once
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/startup/boot/Boot.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/canvas/core/CanvasSearch.h"
#include "engine/canvas/core/Canvases.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/Client.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <fstream>

using namespace Zanter;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// A client that is signed in and shows no screen.
class ScreensFixture : public testing::Test {
protected:
  explicit ScreensFixture(const Client::Setup& setup = {}) : m_client(setup) {
    m_client.GetContent().AddFolder(m_folder);
    const auto isIdle = [] { return Main::Instance->ClientFlow().CurrentStateName() == "Idle"; };
    EXPECT_TRUE(m_client.RunUntil([&] { return isIdle() && !Boot::Instance->LoadingCover(); }, 10));
    Settle();
    m_screens.DestroyAllScreens(false, false);
    m_screens.EnableMouse(true);
    Settle();
  }
  ~ScreensFixture() override { std::filesystem::remove_all(m_folder); }

  /// Waits longer than any transition takes.
  void Settle() { m_client.RunFrames(20); }

  /// Plays an input script to the end.
  void Play(const std::string& lines) {
    InputScript& script = m_scripts.emplace_back(lines + "\n+0.4 quit");
    ASSERT_EQ(script.Error(), "");
    bool isOver = false;
    script.m_view = std::make_unique<CanvasSearch>(Canvases::Of(m_client.GetWorld()));
    script.m_quit = [&](const std::string&) { isOver = true; };
    m_client.GetInput().AddSource(script);
    EXPECT_TRUE(m_client.RunUntil([&] { return isOver; }, 15)) << lines;
    m_client.GetInput().RemoveSource(script);
  }

  void Write(const std::string& name, std::string_view bytes) {
    std::filesystem::create_directories((m_folder / name).parent_path());
    std::ofstream(m_folder / name, std::ios::binary) << bytes;
  }
  /// Instantiates a template on a canvas of its own.
  Ref<Node> ShowFile(const std::string& path) {
    const Ref<Node> stage = m_client.GetWorld().Adopt(m_client.GetContent().Build("Templates/Kit/Stage"));
    m_page = m_client.GetWorld().Adopt(m_client.GetContent().Build(path), {stage->Child("page")});
    EXPECT_THAT(m_client.GetContent().Problems(), IsEmpty());
    m_client.RunFrames(3);
    return m_page;
  }
  Ref<Node> Show(std::string_view json) {
    Write("Page.json", json);
    return ShowFile("Page");
  }
  template <class T> T& At(std::string_view path) { return *Ref<Node>(m_page->Child(path))->Find<T>(); }
  Selection& GetSelection() { return Canvases::Of(m_client.GetWorld()).m_selection; }
  std::string SelectedName() { return GetSelection().Get() ? GetSelection().Get()->Name() : ""; }

  const std::filesystem::path m_folder = testing::TempDir() + "screens-" + std::to_string(getpid());
  Client m_client;
  ScreenManager& m_screens = *ScreenManager::Get();
  LogCapture m_log;
  Ref<Node> m_page;

private:
  std::deque<InputScript> m_scripts;
};
