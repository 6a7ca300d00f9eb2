#include "client/root/devtools/scene/UITestbedMain.h"

#include "base/logging/Logs.h"
#include "client/game/input/devices/ZanterInputManager.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/startup/boot/Main.h"
#include "client/root/devtools/scene/ScreenSamples.h"
#include "client/ui/flow/locker/Menu.h"
#include "client/ui/flow/manager/UIManager.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/app/App.h"
#include "engine/device/Device.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "shared/ui_toolkit/localization/LocalizationDBBinder.h"

namespace Zanter {

using Tessaryn::Localization::LocalizationDB;

void UITestbedMain::OnAwake() {
  StartLogs();
  ReadArguments();
  if (m_ExportScreenshotBatch || !std::ranges::count(m_ScreensOfClient, m_ScreenType)) return StartWithMockData();
  Run(OpenScreenOnClient());
}

void UITestbedMain::StartWithMockData() {
  m_ZanterBehaviourManager.Initialize();
  const Placement below{.m_parent = &GetNode()};
  m_zanterInputManager = GetWorld().Instantiate(m_InputManagerTemplate, below);
  m_screenManager = GetWorld().Instantiate(m_ScreenManagerTemplate, below);
  m_screenManager->Initialize();

  LocalizationDB::SetDBData(m_LocalizationDBData);
  LocalizationDB::RefreshCache(GetWorld());
  LocalizationDB::SetActiveLanguage(m_Language);
  LocalizationDB::RegisterStringBinder(std::make_shared<LocalizationDBBinder>(true));
  if (!m_ExportScreenshotBatch) OpenScreen();
}

void UITestbedMain::StartLogs() {
  App& app = *GetWorld().Get<App>();
  Logs::Init({.m_folder = app.Options().m_data, .m_clock = &app.GetClock(), .m_time = &GetWorld().GetTime()});
}

void UITestbedMain::ReadArguments() {
  std::string_view before;
  for (const std::string& argument : GetWorld().Get<Device>()->Arguments()) {
    if (argument.find("UIScreenshotExporter.ExportScreens") != argument.npos) m_ExportScreenshotBatch = true;
    if (std::exchange(before, argument) != "-screen") continue;
    if (const EnumNames::Entry* screen = EnumNamesOf<ScreenType>().Find(argument, true)) {
      m_ScreenType = ScreenType(screen->m_value);
    } else {
      Logs::LogError(Logs::Cat::UI, "There is no screen {0}", argument);
    }
  }
}

Routine UITestbedMain::OpenScreenOnClient() {
  GetWorld().Get<Scenes>()->Load("Boot");
  while (!Main::Instance || !Main::Instance->IsInitialized()) co_await NextFrame();
  UIManager::Get().m_isUnattended = true;
  while (!Menu::Get() || Boot::Instance->LoadingCover()) co_await NextFrame();

  RecordSampleMatch(Main::Instance->DataManager());
  Menu::Get()->ActivateSetup(Menu::MenuSetup::MainMenu);
  m_screenManager = Main::Instance->ScreenManager();
  m_zanterInputManager = Main::Instance->ZanterInputManager();
  OpenScreen();
}

void UITestbedMain::OpenScreen() {
  m_screenManager->Activate();
  m_screenManager->ChangeScreen(m_ScreenType, SampleInfoOf(m_ScreenType, *GetWorld().Get<Content>()));
}

void UITestbedMain::EachFrame() { m_ZanterBehaviourManager.OnUpdate(GetWorld().GetTime().Delta()); }

void UITestbedMain::EachLateFrame() { m_ZanterBehaviourManager.OnLateUpdate(GetWorld().GetTime().Delta()); }

void UITestbedMain::WhenDestroyed() {
  // The real Main is running and cleans up.
  if (ZanterBehaviourManager::s_RBMInstance != &m_ZanterBehaviourManager) return;
  m_ZanterBehaviourManager.Teardown();
  LocalizationDB::Reset();
}

void UITestbedMain::Describe(Schema<UITestbedMain>& schema) {
  using T = UITestbedMain;
  schema.Fields<&T::m_ScreenType, &T::m_Language, &T::m_LocalizationDBData, &T::m_ScreenManagerTemplate,
                &T::m_InputManagerTemplate, &T::m_ScreensOfClient, &T::m_ExportScreenshotBatch>();
}

}  // namespace Zanter
