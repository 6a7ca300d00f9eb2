#pragma once
#include "base/core/Singleton.h"
#include "base/core/ZanterBehaviourManager.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {

class ScreenManager;
class ZanterInputManager;

/// Replaces Boot and Main to display a single screen with its mock data:
///
///     game-client -screen CharacterSelection
///
/// For screens that access the client directly, the real client runs in the background, signed in but without its
/// menus.
class UITestbedMain : public Singleton<UITestbedMain> {
public:
  ZanterBehaviourManager& BHVManager() { return m_ZanterBehaviourManager; }
  Ref<Zanter::ScreenManager> ScreenManager() const { return m_screenManager; }
  Ref<Zanter::ZanterInputManager> ZanterInputManager() const { return m_zanterInputManager; }

  static void Describe(Schema<UITestbedMain>& schema);

private:
  void OnAwake() override;
  void EachFrame() override;
  void EachLateFrame() override;
  void WhenDestroyed() override;

  void StartLogs();
  void ReadArguments();
  void StartWithMockData();
  Routine OpenScreenOnClient();
  void OpenScreen();

  ScreenType m_ScreenType = ScreenType::MainMenu;
  Tessaryn::Localization::LanguageID m_Language = Tessaryn::Localization::LanguageID::English;
  Ref<Tessaryn::Localization::LocalizationDBData> m_LocalizationDBData;
  Ref<Zanter::ScreenManager> m_ScreenManagerTemplate;
  Ref<Zanter::ZanterInputManager> m_InputManagerTemplate;
  std::vector<ScreenType> m_ScreensOfClient;
  bool m_ExportScreenshotBatch = false;  // if true, other code opens the screens

  ZanterBehaviourManager m_ZanterBehaviourManager;
  Ref<Zanter::ScreenManager> m_screenManager;
  Ref<Zanter::ZanterInputManager> m_zanterInputManager;
};

}  // namespace Zanter
