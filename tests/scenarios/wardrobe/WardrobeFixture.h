#pragma once
#include "client/ui/customization/UiPlayerCustomizerHelper.h"
#include "client/ui/flow/locker/LockerControllers.h"
#include "client/ui/flow/locker/Menu.h"
#include "client/ui/flow/manager/MenuFlow.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "engine/canvas/core/CanvasSearch.h"
#include "engine/canvas/core/Canvases.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/LocalMatch.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// A player in the main menu, with a server for their matches.
class MenuSession {
public:
  /// `profile` contains the profile that an earlier session saved.
  explicit MenuSession(bool draws = false, const std::string& profile = {}, double frameTime = 1.0 / 60)
      : m_match({.m_frameTime = frameTime, .m_arguments = {"-skiponboarding"}, .m_draws = draws}) {
    if (!profile.empty()) m_client.GetFiles().WriteAtomically("local/profile.json", profile);
    UIManager::Get().m_isUnattended = false;
    Reach(ScreenType::MainMenu);
  }

  void Reach(ScreenType screen) {
    const ScreenManager& screens = *ScreenManager::Get();
    EXPECT_TRUE(m_match.RunUntil([&] { return screens.IsScreenOpen(screen) && screens.IsInteractionEnabled(); }))
        << NameOf(screen);
    m_match.Run(0.4);
  }
  Node& GoTo(ScreenType screen) {
    UIManager::Get().MenuFlow().GoToScreen(screen);
    Reach(screen);
    return ScreenManager::Get()->GetScreenByType(screen)->GetNode();
  }
  /// Plays an input script to the end.
  void Play(const std::string& lines) {
    InputScript script(lines + "\n+0.4 quit");
    ASSERT_EQ(script.Error(), "");
    bool isOver = false;
    script.m_view = std::make_unique<CanvasSearch>(Canvases::Of(m_client.GetWorld()));
    script.m_quit = [&](const std::string&) { isOver = true; };
    m_client.GetInput().AddSource(script);
    EXPECT_TRUE(m_match.RunUntil([&] { return isOver; }, 15)) << lines;
    m_client.GetInput().RemoveSource(script);
  }

  /// Returns the names of the visible parts on a skater, without their kind, for example "StreetHelmet".
  static std::string Worn(const Node& skater = *Menu::Get()->Player()) {
    std::string names;
    for (const auto& slot : skater.Children()) {
      if (!slot->Name().starts_with("CONT_") || !slot->IsActive()) continue;
      for (const auto& part : slot->Children()) names += part->Name().substr(part->Name().rfind('_') + 1) + " ";
    }
    return names;
  }
  static std::string Equipped(Presets slot) { return Menu::InventoryController()->GetEquipedBundleId(slot); }

  LocalMatch m_match;
  Client& m_client = m_match.m_client;
};
