#include "base/logging/Logs.h"
#include "base/settings/Settings.h"
#include "base/utils/Utils.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "client/root/ClientTypes.h"
#include "client/root/FileList.h"
#include "client/root/devtools/checks/ContentCheck.h"
#include "engine/app/App.h"
#include "engine/canvas/text/Font.h"
#include "engine/content/FolderLock.h"
#include "engine/device/Device.h"
#include "engine/device/Window.h"
#include "engine/log/LogListener.h"
#include "engine/type/Types.h"
#include "services/standin/GameServerProgram.h"
#include "services/standin/StandIn.h"
#include "shared/assets/ProgramVersion.h"

#include <iostream>
#include "client/game/startup/boot/Boot.h"
#include "server/InProcessLauncher.h"
#include "services/standin/Journals.h"

using Limits = Zanter::Settings::Client::PerformanceTracker;
using Zanter::Logs;

namespace {

/// Prints the log to the standard output, for clients without a window. Lines of the engine and of DEBUGONLY are
/// skipped, because they are printed to the error stream anyway.
void Print(Logs::Cat category, Logs::Level, const std::string& line, bool) {
  if (category != Logs::Cat::ENGINE && category != Logs::Cat::DEBUGONLY) std::cout << line + "\n" << std::flush;
}

void PrintHelp() {
  std::cout << "usage: game-client [OPTION ...]\n\nOptions of the engine:\n"
            << Engine::AppOptions::Help << R"(
For example:
  -skiponboarding -local -clientautostartmatch   straight into a match against bots
  -skiponboarding -key local -localServerIp IP   join the game-server that runs there
  -screen TYPE                                   only that screen, on mock data (development build)

Launch options of the game:
)" << Zanter::LaunchCommandLineParams::ListOptions();
}

/// Quits if the client should start a match immediately but the server program is missing. It would search for a match
/// forever otherwise.
void QuitIfStranded(Engine::App& app, const QorServices::GameServerProgram& program) {
  if (program.IsMissing() && Zanter::Boot::Instance->LaunchCommandLineParams().m_ClientAutoStartMatch) { app.Quit(1); }
}

/// Ends the game server when the player is back in the menus, for example after cancelling the search.
void EndUnwantedServer(const Engine::World& world, QorServices::GameServerProgram& program) {
  const auto* flow = world.Get<Zanter::ClientFlow>();  // null while the game starts
  if (flow && flow->IsIdle() && !flow->IsLaunching()) program.End();
}

std::shared_ptr<QorServices::IGameServerLauncher> MakeLauncher(Engine::App& app) {
  if (app.Options().m_step > 0) return std::make_shared<Zanter::Server::InProcessLauncher>(app.GetWorld());
  const auto program = std::make_shared<QorServices::GameServerProgram>();
  app.GetWorld().At(Engine::FramePhase::End).Add(Engine::Bind(&app, [&app, program] {
    QuitIfStranded(app, *program);
    EndUnwantedServer(app.GetWorld(), *program);
  }));
  return program;
}

/// Two clients with the same data folder would overwrite each other's saves, so the second one refuses to start. It
/// waits this long first, in case the other one is just closing.
constexpr Engine::FolderLock::Seconds EndOfLastRun(5);

/// Tells the player why the game doesn't start.
int Refuse(const Engine::AppOptions& options, const std::string& text) {
  std::cerr << text << "\n";
  if (!options.m_headless) Engine::ShowErrorBox(options.m_title, text);
  return 1;
}

/// Refuses to start without fonts, because the menu would be unusable.
void RequireFonts(Engine::App& app) {
  const Engine::Ref<Engine::Font> font = app.GetContent().Load<Engine::Font>("Fonts/Text");
  if (!font || !font->Face(false).Has('A')) app.GiveUp("its fonts are missing or damaged");
}

/// Developers can open a single screen with the option `-screen`.
std::string FirstScene(const Engine::AppOptions& options) {
  return !Zanter::Utils::IsInRetail && std::ranges::count(options.m_arguments, "-screen") ? "UITestbed" : "Boot";
}

}  // namespace

int main(int count, char** arguments) try {
  const auto options = Engine::AppOptions::Parse({arguments + 1, arguments + count});
  if (!options.m_error.empty()) {
    std::cerr << options.m_error << "\n";
    return 2;
  }
  if (options.m_wantsVersion) std::cout << "game-client " << Zanter::ProgramVersion << "\n";
  if (options.m_wantsHelp) PrintHelp();
  if (options.m_wantsVersion || options.m_wantsHelp) return 0;
  if (const std::string file = Zanter::FileList::FindMissing(Engine::FindBesideProgram("")); !file.empty()) {
    return Refuse(options, "This copy of the game is incomplete: " + file +
                               " is missing or too short. Copy the game's whole folder again.");
  }
  Zanter::AddClientTypes(Engine::g_types);
  const Engine::FolderLock ownFolder(options.m_data, EndOfLastRun);
  if (ownFolder.IsTaken()) {
    return Refuse(options, "The game is running already, with its files in " + options.m_data.string() +
                               ". A second one needs a folder of its own: --data FOLDER");
  }
  // The local server only serves this player, so it must not remove them from the match when the machine is slow.
  Zanter::ConfigurationSource::SetProgramValue(Limits::KickPlayers.Name(), false);
  Engine::App app(options);
  Engine::PrintLogMessages(!app.GetDevice().HasWindow());  // the terminal of a player only shows errors
  if constexpr (!Zanter::Utils::IsInRetail) {              // developers see mistakes in content files immediately
    const Zanter::ContentCheck check(options.m_content, options.m_generated);
    for (const std::string& fault : check.Faults()) std::cerr << fault << "\n";
  }
  if (!app.GetDevice().HasWindow()) Logs::OnLogMessage.Add(Print);
  app.GetWorld().Provide<QorServices::ISdk>(
      std::make_shared<QorServices::StandIn>(app.GetClock(), app.GetFiles(), MakeLauncher(app)));
  app.GetWorld().Provide<Attribution::ISdk>(std::make_shared<QorServices::AttributionStandIn>(app.GetFiles()));
  app.GetWorld().Provide<PerformanceTuner::ITuner>(std::make_shared<QorServices::TunerStandIn>(app.GetFiles()));
  RequireFonts(app);
  return app.Run(FirstScene(options));
} catch (const std::exception& error) {
  std::cerr << "The game can't start: " << error.what() << "\n";
  return 1;
}
