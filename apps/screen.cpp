// Starts the client, and opens one screen or one page of widgets in it.
//
//     build/dev/screen Loading                                          in a window
//     build/dev/screen --headless --picture x.png Options               saves a picture when the screen has opened
//     build/dev/screen --headless --picture x.png Templates/Kit/Pages/Widgets BrazilianPortuguese 1920x1080
//
// The arguments can be in any order: a ScreenType or the path of a template, a language, a size. Popups are filled with
// sample texts. With --input, the input script must quit the program. It starts when the screen is open.
#include "apps/common/Usage.h"
#include "base/results/ZanterResult.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/startup/boot/Main.h"
#include "client/root/ClientTypes.h"
#include "client/ui/flow/locker/Menu.h"
#include "client/ui/flow/manager/UIManager.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/app/App.h"
#include "engine/log/LogListener.h"
#include "engine/type/Types.h"
#include "services/standin/FakeServerLauncher.h"
#include "services/standin/StandIn.h"
#include "shared/match/effects/ScreenEffects.h"
#include "shared/ui_toolkit/data/LocalizationKeys.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"
#include "shared/ui_toolkit/localization/LocalizationDBBinder.h"

#include <iostream>

using namespace Zanter;

namespace {

struct Request {
  std::optional<ScreenType> m_screen;
  std::string m_page;
  std::optional<LanguageID> m_language;
  ScreenSize m_size;  // 0 x 0 is the default size

  /// Returns false if the word isn't a known screen, template, language or size.
  bool Read(const std::string& word, const Content& content) {
    const auto screen = FromName<ScreenType>(word);
    if (screen && content.Has("Templates/Screens/" + word)) {
      m_screen = screen;
    } else if (word.find('/') != word.npos && content.Has(word)) {
      m_page = word;
    } else if (const auto language = FromName<LanguageID>(word)) {
      m_language = language;
    } else {
      int length = 0;
      std::sscanf(word.c_str(), "%dx%d%n", &m_size.m_width, &m_size.m_height, &length);
      return length > 0 && size_t(length) == word.size();
    }
    return true;
  }
};

void OpenWithSamples(ScreenManager& screens, ScreenType type) {
  using namespace LocalizationKeys;
  static PopupGameModeEffect effect;
  static AnimatedPopupGameModeEffect animated;
  effect.m_PopupTitleTevraID = LOADINGSCREEN_TUTORIAL_TITLE;
  effect.m_PopupMessageTevraID = LOADINGSCREEN_TUTORIAL_DESCRIPTION;
  effect.m_ButtonAppearanceDelay = 0;
  effect.m_Duration = 600;
  animated.m_PopupTitle = LocalizationDB::Localize(LOADINGSCREEN_TUTORIAL_TITLE);
  animated.m_PopupMessage = LocalizationDB::Localize(LOADINGSCREEN_TUTORIAL_DESCRIPTION);
  switch (type) {
    case ScreenType::Generic: return screens.ShowPopupGeneric(PopupType::UserKickedOutBecauseAFK);
    case ScreenType::PopupGenericList: return screens.ShowPopupGenericList({"Robin", "Marlow", "Ada"}, "", {}, {});
    case ScreenType::PopupModalConfirmation:
      return screens.ShowModalConfirmation(LEAVE_MATCH_TITLE, LEAVE_MATCH_CONTENT, LEAVE_MATCH_ACCEPT,
                                           LEAVE_MATCH_CANCEL, {});
    case ScreenType::ZanterResultError:
      return screens.ShowPopupZanterResultError(ZanterResult::Code::NetworkFlow_ConnectionTimeout, {});
    case ScreenType::PopupModal:
    case ScreenType::PopupObjective: return screens.OpenScreen(type, &std::as_const(effect));
    case ScreenType::PopupAnimatedOverlay: return screens.OpenScreen(type, &std::as_const(animated));
    default: return screens.OpenScreen(type);
  }
}

/// Opens a page inside of an empty menu screen, which adds the margins.
void OpenPage(App& app, const std::string& path) {
  const Ref<Node> screen = app.GetWorld().Adopt(app.GetContent().Build("Templates/Kit/Stage"));
  app.GetWorld().Adopt(app.GetContent().Build(path), {.m_parent = screen->Child("page")});
}

Routine Show(std::reference_wrapper<App> shown, Request request) {
  App& app = shown;
  while (!Main::Instance || !Main::Instance->IsInitialized()) co_await NextFrame();
  UIManager::Get().m_isUnattended = true;
  // After the sign-in, an unattended client closes its screens and opens no others.
  while (!Menu::Get() || Boot::Instance->LoadingCover()) co_await NextFrame();
  LocalizationDB::RegisterStringBinder(std::make_shared<LocalizationDBBinder>(true));
  if (request.m_language) LocalizationDB::SetActiveLanguage(*request.m_language);
  if (request.m_size != ScreenSize()) app.GetDevice().SetScreen(request.m_size, false);
  if (request.m_screen) OpenWithSamples(*ScreenManager::Get(), *request.m_screen);
  if (!request.m_page.empty()) OpenPage(app, request.m_page);
  co_await RealSeconds(1);
  if (app.Options().m_headless && app.Options().m_input.empty() && !app.Options().m_frames) app.Quit();
}

void PrintProblem(Logs::Cat category, Logs::Level level, const std::string& line, bool) {
  if (category == Logs::Cat::UI || level == Logs::Level::ERROR) std::cerr << line << "\n";
}

/// Returns an error message, or an empty string if the arguments are valid.
std::string ReadRequest(const AppOptions& options, Request& request) {
  Content content(options.m_content);
  content.AddFolder(options.m_generated);
  for (const std::string& word : options.m_arguments) {
    if (!request.Read(word, content)) return "There is no screen, template or language \"" + word + "\".";
  }
  return request.m_screen || !request.m_page.empty() ? "" : "Which screen? --help tells more.";
}

}  // namespace

int main(int count, char** arguments) {
  auto options = AppOptions::Parse({arguments + 1, arguments + count});
  if (const auto code = PrintUsage(options, "screen SCREEN [LANGUAGE] [SIZE]", true)) return *code;
  Request request;
  if (const std::string error = ReadRequest(options, request); !error.empty()) {
    std::cerr << error << "\n";
    return 2;
  }
  if (options.m_headless && options.m_step == 0) options.m_step = 1.0 / 60;
  // Never use the player's own data folder.
  options.m_data = std::filesystem::temp_directory_path() / Format("screen-{0}", ::getpid());
  options.m_arguments.clear();
  AddClientTypes(g_types);
  PrintLogMessages(false);  // the terminal only shows errors
  Logs::OnLogMessage.Add(PrintProblem);
  const int code = [&] {
    App app(options);
    app.GetWorld().Provide<QorServices::ISdk>(std::make_shared<QorServices::StandIn>(
        app.GetClock(), app.GetFiles(), std::make_shared<QorServices::FakeServerLauncher>()));
    app.GetWorld().Run(Show(app, request));
    return app.Run("Boot");
  }();
  std::filesystem::remove_all(options.m_data);
  return code;
}
