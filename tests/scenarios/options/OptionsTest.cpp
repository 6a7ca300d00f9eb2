#include "client/game/audio/core/SoundController.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/vfx/options/GraphicsOptionsManager.h"
#include "client/ui/flow/options/PopupControls.h"
#include "engine/content/Preferences.h"
#include "engine/input/Rebinding.h"
#include "engine/render/Renderer.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/screens/ScreensFixture.h"

namespace {

enum Tab { Help, Controls, Game, Graphics, Sound };

class OptionsTest : public ScreensFixture {
protected:
  void OpenPopup() {
    m_screens.DestroyAllScreens(false, false);
    m_screens.OpenScreen(ScreenType::Options);
    Settle();
    m_page = &m_screens.GetScreenByType(ScreenType::Options)->GetNode();
  }
  void OpenTab(Tab tab) {
    m_screens.OpenScreen(ScreenType::Control, PopupControls::LocalInputPlayer);
    Settle();
    const Node& screen = m_screens.GetScreenByType(ScreenType::Control)->GetNode();
    screen.Child("tabs")->FindAll<Button>().at(tab)->Click();
    Settle();
    Settle();
    m_page = &screen.Child("panels")->Find<UIPanelBase>(In::Children, With::ActiveOnly)->GetNode();
  }
  /// Changes the value of a slider or a list, or turns a toggle on.
  void Change(const std::string& row, float value) {
    m_page->Child(row)->SetActive(true);  // includes options that the game hides
    const Node& control = *m_page->Child(row + "/control");
    if (const auto slider = control.Find<Slider>()) slider->SetValue(value);
    if (const auto toggle = control.Find<Toggle>()) toggle->SetOn(value != 0);
    if (const auto stepper = control.Find<ZanterComboBox>()) stepper->SetValue(int(value));
    if (const auto list = control.Find<DropDown>()) list->Choose(int(value));
    Settle();
  }
  /// Chooses a row of the controls, and then presses the key or button that it waits for.
  void Rebind(const std::string& row, const std::string& key) {
    At<Button>("list/content/" + row).Click();
    Play(Format("0.3 {0} down\n0.4 {0} up", key));
  }
  /// Returns the stored value that a client would read after this one was killed.
  float OnDisk(std::string_view key) {
    const Preferences saved(m_client.GetFiles());
    return saved.Get(key, float(saved.Get(key, -99)));
  }
  Engine::Element Bound(int action, ControllerKind kind) {
    const InputBinding* binding = m_client.GetInput().FindBinding(action, kind);
    return binding ? binding->m_element : Engine::Element::None;
  }
  bool MenusTakeKeys() { return Bound(InputActionIds::MenuB, ControllerKind::Keyboard) != Engine::Element::None; }

  GameOptionsConfig& m_options = PlayerOptions();
};

TEST_F(OptionsTest, EveryOptionIsInEffectAtOnceAndOnDiskAMomentLater) {
  const SoundControllerData& sound = *SoundController::EngineSounds();
  const Screen& screen = m_client.GetWorld().Get<Device>()->GetScreen();
  const auto volume = [](const auto& parameter) { return [&parameter] { return parameter.GetGlobalValue(-1); }; };
  // For options that are read where they are used.
  const auto option = [](const auto& value) { return [&value] { return float(value); }; };
  const auto quality = [] { return float(Main::Instance->GraphicsOptionsManager()->QualityLevel()); };
  const auto blur = [&] { return float(Renderer::Of(m_client.GetWorld()).m_settings.m_motionBlur); };
  const auto& gameplay = m_options.m_Gameplay;
  const struct {
    std::optional<Tab> m_tab;  // nullopt for the popup
    const char* m_row;
    float m_set;
    const char* m_key;
    float m_stored;
    std::function<float()> m_inEffect;
  } cases[] = {
      {{}, "sound/music", 0.125f, "OptionsVolumeMusicRTPC", 12, volume(sound.m_VolumeMusicRTPC)},
      {{}, "sound/voice", 0.375f, "OptionsVolumeVoiceRTPC", 38, volume(sound.m_VolumeVoiceRTPC)},
      {{}, "sound/effects", 0.3f, "OptionsVolumeSFXRTPC", 30, volume(sound.m_VolumeSFXRTPC)},
      {{}, "graphics/quality", 3, "OptionsGraphicsQuality", 3, quality},
      {{}, "graphics/frameRate", 0, "OptionsGraphicsVSync", 3, option(screen.m_verticalSync)},
      {{}, "graphics/motionBlur", 1, "OptionsMotionBlur", 1, blur},
      {{}, "game/language", 1, "Language", 6, [] { return float(LocalizationDB::ActiveLanguage()); }},
      {Sound, "master", 0.4f, "OptionsVolumeMainRTPC", 40, volume(sound.m_VolumeMainRTPC)},
      {Sound, "ambiance", 0.5f, "OptionsVolumeAmbianceRTPC", 50, volume(sound.m_VolumeAmbianceRTPC)},
      {Sound, "music", 0.6f, "OptionsVolumeMusicRTPC", 60, volume(sound.m_VolumeMusicRTPC)},
      {Sound, "voice", 0.7f, "OptionsVolumeVoiceRTPC", 70, volume(sound.m_VolumeVoiceRTPC)},
      {Sound, "effects", 0.8f, "OptionsVolumeSFXRTPC", 80, volume(sound.m_VolumeSFXRTPC)},
      {Sound, "output", 4, "OptionsAudioOutputRTPC", 4, option(m_options.m_Audio.m_AudioOutput)},
      {Sound, "subtitles", 1, "OptionsSubtitles", 1, option(m_options.m_Audio.m_Subtitles)},
      {Sound, "streamerMode", 1, "OptionsAudioStreamerModeRTPC", 1, option(m_options.m_Audio.m_AudioStreamerMode)},
      {Game, "aimMode", 1, "OptionsGameplayAimMode", 1, option(gameplay.m_AimMode)},
      {Game, "elasticity", 0.25f, "OptionsGameplayAimSnapElasticity", 0.25f, option(gameplay.m_AimSnapElasticity)},
      {Game, "sensitivityX", 5, "OptionsGameplayXSensitivity", 2, option(gameplay.m_XSensitivity)},
      {Game, "sensitivityY", 0, "OptionsGameplayYSensitivity", 0.5f, option(gameplay.m_YSensitivity)},
      {Game, "invert", 1, "OptionsGameplayInvertAxis", 1, option(gameplay.m_InvertAxis)},
      {Graphics, "displayMode", 1, "OptionsGraphicsDisplayMode", 1, [&] { return float(!screen.m_fullScreen); }},
      {Graphics, "resolution", 0, "OptionsGraphicsResolutionWidth", 1280, option(screen.m_size.m_width)},
      {Graphics, "quality", 1, "OptionsGraphicsQuality", 1, quality},
      {Graphics, "vsync", 0, "OptionsGraphicsVSync", 0, option(m_options.m_Graphics.m_GraphicsVSync)},
  };
  for (const auto& test : cases) {
    test.m_tab ? OpenTab(*test.m_tab) : OpenPopup();
    EXPECT_NE(test.m_inEffect(), test.m_stored) << test.m_row;
    Change(test.m_row, test.m_set);
    EXPECT_EQ(test.m_inEffect(), test.m_stored) << test.m_row;
    EXPECT_EQ(OnDisk(test.m_key), test.m_stored) << test.m_row;
  }
  EXPECT_EQ(OnlineManager::Current()->PlayerSlotModule()->Preferences().m_SelectedLanguage,
            LanguageID::BrazilianPortuguese);
  EXPECT_TRUE(m_client.Shows("Janela"));
}

TEST_F(OptionsTest, LookingAtThePagesChangesNothing) {
  // Menus run at half the refresh rate.
  m_options.m_Graphics.m_GraphicsVSync = GameOptionsConfig::Graphics::VsyncFullRate;
  m_options.m_Graphics.SaveAndApply();
  m_options.m_Gameplay.m_XSensitivity = 1.75f;
  OpenPopup();
  for (const Tab tab : {Graphics, Sound, Controls, Help, Game}) OpenTab(tab);
  EXPECT_EQ(int(m_options.m_Graphics.m_GraphicsVSync), GameOptionsConfig::Graphics::VsyncFullRate);
  EXPECT_EQ(At<Slider>("sensitivityX/control").Value(), 1.75f);
}

TEST_F(OptionsTest, NavigationStaysInsideAFilteredList) {
  OpenPopup();
  DropDown& quality = At<DropDown>("graphics/quality/control");
  quality.Open();
  Play("0 text m\n0.1 Down tap\n0.2 Enter tap");
  EXPECT_EQ(quality.Options().at(size_t(quality.Choice())), "Medium");
}

TEST_F(OptionsTest, AListThatAPadHasOpenedAlsoTakesKeys) {
  OpenPopup();
  DropDown& quality = At<DropDown>("graphics/quality/control");
  quality.Choose(0);
  Play("+ PadLeftStick tap");
  GetSelection().Select(&quality.GetNode());
  Play("+ PadA tap\n+ Down tap\n+ Enter tap");
  EXPECT_EQ(quality.Choice(), 1);
}

TEST_F(OptionsTest, TheGraphicsPageFollowsTheWindow) {
  OpenTab(Graphics);
  m_client.GetDevice().SetScreen({940, 530}, false);  // the player has resized the window
  Settle();
  EXPECT_TRUE(m_client.Shows("940 x 530"));
  Change("quality", 1);
  const Screen& screen = m_client.GetDevice().GetScreen();
  EXPECT_EQ(screen.m_size, (ScreenSize{940, 530}));
  Change("displayMode", GameOptionsConfig::Graphics::FullScreen);
  EXPECT_EQ(screen.m_size, screen.m_sizes.back());
  OpenTab(Sound);
  m_client.GetDevice().SetScreen({1000, 600}, false);
  OpenTab(Graphics);
  EXPECT_TRUE(m_client.Shows("1000 x 600"));
}

TEST_F(OptionsTest, StreamerModeAndMusicExcludeEachOtherAndResetRestoresAll) {
  OpenTab(Sound);
  Change("streamerMode", 1);
  EXPECT_EQ(OnDisk("OptionsVolumeMusicRTPC"), 0);
  Change("music", 0.3f);
  EXPECT_EQ(OnDisk("OptionsAudioStreamerModeRTPC"), 0);
  Change("streamerMode", 1);
  Change("master", 0.1f);
  Play("+ click btnReset");
  EXPECT_EQ(OnDisk("OptionsVolumeMainRTPC"), 100);
  EXPECT_EQ(OnDisk("OptionsVolumeMusicRTPC"), 100);
  EXPECT_EQ(OnDisk("OptionsAudioStreamerModeRTPC"), 0);
}

TEST_F(OptionsTest, MusicFromThePopupEndsStreamerModeToo) {
  OpenTab(Sound);
  Change("streamerMode", 1);
  OpenPopup();
  Change("sound/music", 0.3f);
  EXPECT_EQ(OnDisk("OptionsAudioStreamerModeRTPC"), 0);
}

TEST_F(OptionsTest, ResettingTheGraphicsRestoresTheDefaultFrameRate) {
  for (const float isSynced : {1, 0}) {
    OpenTab(Graphics);
    Change("vsync", isSynced);
    Play("+ click btnReset");
    EXPECT_EQ(OnDisk("OptionsGraphicsVSync"), GameOptionsConfig::Graphics::DefaultOptionsGraphicsVSyncValue);
    EXPECT_TRUE(m_page->Child("vsync/control")->Find<Toggle>()->IsOn());
    m_screens.DestroyAllScreens(false, false);
  }
}

TEST_F(OptionsTest, WithoutVerticalSyncThePopupShowsItsFirstFrameRate) {
  OpenTab(Graphics);
  Change("vsync", 0);
  OpenPopup();
  const DropDown& rates = At<DropDown>("graphics/frameRate/control");
  EXPECT_EQ(rates.Options().size(), 3);
  EXPECT_EQ(rates.Choice(), 0);
  EXPECT_EQ(OnDisk("OptionsGraphicsVSync"), 0);
  Change("graphics/frameRate", 2);
  EXPECT_EQ(OnDisk("OptionsGraphicsVSync"), 1);
}

TEST_F(OptionsTest, TheTabsOpenAboveThePopupWhichShowsWhatTheyChanged) {
  OpenPopup();
  const Ref<Node> popup = m_page;
  EXPECT_FALSE(popup->Child("more/btnLeaveMatch")->IsActive());
  Play("+ touch btnMore");
  OpenTab(Sound);
  Change("music", 0.25f);
  Play("+ touch btnBack");
  EXPECT_FALSE(m_screens.IsScreenOpen(ScreenType::Control));
  EXPECT_EQ(popup->Child("sound/music/control")->Find<Slider>()->Value(), 0.25f);
  Play("+ Escape tap");
  EXPECT_FALSE(m_screens.IsScreenOpen(ScreenType::Options));
}

/// The option opens and closes the screen of the subtitles during a match.
TEST_F(OptionsTest, SwitchingSubtitlesKeepsAPadsSelection) {
  OpenTab(Sound);
  Play("+ PadDown tap\n+ PadDown tap");
  const Ref<Node> selected = GetSelection().Get();
  EXPECT_EQ(selected, m_page->Child("effects/control"));
  m_screens.OpenScreen(ScreenType::Subtitles);
  Settle();
  EXPECT_EQ(GetSelection().Get(), selected);
  m_screens.CloseScreen(ScreenType::Subtitles);
  Settle();
  EXPECT_EQ(GetSelection().Get(), selected);
}

TEST_F(OptionsTest, DodgeCanBeReboundByKeysAndByPadAndStaysRebound) {
  using enum Engine::Element;
  OpenTab(Controls);
  const auto steerToDodge = [&](const std::string& down) {
    for (int i = 0; i < 20 && SelectedName() != "Dodge"; ++i) Play("0 " + down + " tap");
  };
  steerToDodge("Down");
  Play("+ Enter tap\n+0.3 K tap");
  EXPECT_EQ(SelectedName(), "Dodge");
  Play("+ PadA tap");
  m_client.RunFrames(20);
  EXPECT_NE(SelectedName(), "Dodge") << "another device starts at the top of the list";
  EXPECT_TRUE(MenusTakeKeys()) << "its first press binds nothing";
  steerToDodge("PadDown");
  Play("+ PadA tap\n+0.3 PadB tap");
  // The menu ignores this press, because it was meant for the new binding.
  EXPECT_TRUE(m_screens.IsScreenOpen(ScreenType::Control));

  m_screens.DestroyAllScreens(false, false);
  Settle();
  m_options.m_Controls.Reset();
  Rebinding(m_client.GetInput()).Load(Preferences(m_client.GetFiles()));
  EXPECT_EQ(Bound(InputActionIds::Dodge, ControllerKind::Keyboard), K);
  EXPECT_EQ(Bound(InputActionIds::Dodge, ControllerKind::Joystick), PadB);
}

TEST_F(OptionsTest, EscapeCancelsBindingButCanBeGivenBackToTheMenu) {
  using enum Engine::Element;
  const auto keyOf = [&](int action) {  // also finds keys that are disabled while the options are open
    return std::ranges::find(m_client.GetInput().Bindings(), action, &InputBinding::m_action)->m_element;
  };
  OpenTab(Controls);
  Rebind("Dodge", "Escape");
  EXPECT_EQ(keyOf(InputActionIds::Dodge), Space);
  EXPECT_TRUE(MenusTakeKeys());
  ASSERT_TRUE(m_screens.IsScreenOpen(ScreenType::Control));
  Rebind("Start", "P");
  EXPECT_EQ(keyOf(InputActionIds::GameStart), P);
  Rebind("Start", "Escape");
  EXPECT_EQ(keyOf(InputActionIds::GameStart), Escape);
}

TEST_F(OptionsTest, AButtonCanBeBoundByPadAndBackWithoutAnyOtherChange) {
  OpenTab(Controls);
  Play("+ PadDown tap");
  const std::vector<InputBinding> original = m_client.GetInput().Bindings();
  std::set<std::pair<int, Engine::Element>> used;
  for (const InputBinding& binding : original) {
    const InputAction& action = *m_client.GetInput().Map().FindAction(binding.m_action);
    const bool isFree = !action.m_assignable || used.emplace(action.m_category, binding.m_element).second;
    EXPECT_TRUE(isFree) << action.m_name << " shares a button, which a third action could get in exchange";
  }
  const auto isOriginal = [&] { return m_client.GetInput().Bindings() == original; };
  Rebind("Power 3", "PadStart");
  EXPECT_TRUE(isOriginal()) << "Start cancels";
  Rebind("Power 3", "PadUp");
  EXPECT_FALSE(isOriginal());
  EXPECT_EQ(SelectedName(), "Power 3");
  Rebind("Power 3", "PadB");
  EXPECT_TRUE(isOriginal());
}

TEST_F(OptionsTest, AStickBoundToOneDirectionLeavesTheSelectionThere) {
  OpenTab(Controls);
  Play("+ PadDown tap");
  GetSelection().Select(&At<Button>("list/content/Move left").GetNode());
  Play("+ PadA tap\n+0.3 PadRightX 1\n+0.1 PadRightX 0");
  EXPECT_TRUE(std::ranges::any_of(m_client.GetInput().Bindings(), [](const InputBinding& binding) {
    return binding.m_action == InputActionIds::MoveX && binding.m_element == Engine::Element::PadRightX;
  }));
  EXPECT_EQ(SelectedName(), "Move left");
}

TEST_F(OptionsTest, TheMenusTakeKeysAgainHoweverListeningEnds) {
  const std::function<void()> endings[] = {
      [&] { m_client.RunFrames(5 * 60); },
      [&] { OpenTab(Help); },
      [&] { m_screens.DestroyAllScreens(false, false); },
      [&] { Play("0 MouseRight tap"); },
      [&] { Play("0 finger 1 down 0.7 0.5\n0 finger 1 up"); },
      [&] { Play("0 PadUp tap"); },
      [&] { At<Button>("btnReset").Click(); },
      [&] { m_screens.ShowPopupZanterResultError(ZanterResult::Code::Http_Error, {}); },
      [&] {
        const Node& popup = m_screens.GetScreenByType(ScreenType::Control)->GetNode();
        for (const char* hidden : {"menu/match", "menu/match/btnQuit"}) popup.Child(hidden)->SetActive(true);
        popup.Child("menu/match/btnQuit")->Find<Button>()->Click();
      }};
  for (const auto& end : endings) {
    OpenTab(Controls);
    At<Button>("list/content/Dodge").Click();
    Settle();
    EXPECT_FALSE(MenusTakeKeys());
    end();
    Settle();
    EXPECT_TRUE(MenusTakeKeys());
  }
}

TEST_F(OptionsTest, AnErrorTakesKeysAlsoIfItAppearsJustBeforeTheWaitForAKey) {
  OpenTab(Controls);
  At<Button>("list/content/Dodge").Click();
  m_screens.ShowPopupZanterResultError(ZanterResult::Code::Http_Error, {});
  Settle();
  EXPECT_TRUE(MenusTakeKeys());
}

TEST_F(OptionsTest, NavigationFromOutsideAListNeverReachesRowsOutOfView) {
  OpenTab(Controls);
  Play("+ PadRight tap\n+ PadDown tap");
  EXPECT_EQ(SelectedName(), "btnBack");
}

TEST_F(OptionsTest, NavigationFollowsRowsAndColumns) {
  OpenPopup();
  const struct {
    const char *m_from, *m_key, *m_to;
  } steps[] = {
      {"btnDone", "PadLeft", "more/btnMore"},
      {"more/btnMore", "PadRight", "btnDone"},
      {"sound/btnResetAudio", "PadUp", "sound/effects/control"},
      {"graphics/btnResetGraphics", "PadUp", "graphics/motionBlur/control"},
      {"graphics/motionBlur/control", "PadLeft", "sound/effects/control"},
      {"game/language/control", "PadLeft", "game/language/control"},
  };
  for (const auto& [from, key, to] : steps) {
    GetSelection().Select(m_page->Child(from));
    Play(Format("+ {0} tap", key));
    EXPECT_EQ(GetSelection().Get(), m_page->Child(to)) << from << " " << key;
  }
}

TEST_F(OptionsTest, AConfirmationAboveTheTabsBlocksThem) {
  OpenTab(Help);
  m_screens.ShowPopupGeneric(PopupType::QuitTheGame);
  Settle();
  Play("+ PadRightTrigger tap");
  EXPECT_TRUE(m_page->IsActive());
  Play("+ PadA tap\n+0.5 PadRightTrigger tap");
  EXPECT_FALSE(m_page->IsActive());
}

TEST_F(OptionsTest, AGamepadPressesTheSelectedButtonAlsoAfterTheMouseWasNudged) {
  bool isConfirmed = true;
  m_screens.ShowPopupGeneric(PopupTypeMap::GetValue(m_client.GetContent(), PopupType::QuitTheGame),
                             Bind(&isConfirmed, [&](bool confirmed) { isConfirmed = confirmed; }), {});
  Settle();
  Play("+ PadLeftStick tap\n+ PadLeft tap\n+ MouseX 30\n+ PadA tap");
  EXPECT_FALSE(isConfirmed);
}

TEST_F(OptionsTest, DiscardingRestoresTheStoredValues) {
  OpenTab(Game);
  m_options.m_Gameplay.m_InvertAxis = 1;
  m_page->Find<PopupControls>(In::Parents)->OnDiscardPopupClose(true);
  EXPECT_EQ(int(m_options.m_Gameplay.m_InvertAxis), 0);
  EXPECT_FALSE(m_screens.IsScreenOpen(ScreenType::Control));
}

}  // namespace
