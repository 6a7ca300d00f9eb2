#include "base/binding/DependencyInjector.h"
#include "client/game/ui_toolkit/styles/FontStyleSheet.h"
#include "client/ui/binding/tables/GalleryDataManager.h"
#include "client/ui/flow/models/QorServicesUIDataManager.h"
#include "client/ui/hud/modes/Scoreboard.h"
#include "shared/match/score/GameModeScoreboard.h"
#include "shared/ui_toolkit/localization/LocalizationDBBinder.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"
#include "shared/ui_toolkit/localization/TextFormat.h"
#include "tests/scenarios/screens/ScreensFixture.h"

namespace {

using Tessaryn::Localization::Constants;

class TextsTest : public ScreensFixture {
protected:
  /// Adds English lines to those of the game.
  void AddLines(std::string_view json) {
    Write("Texts/English/test.json", json);
    LocalizationDB::RefreshCache(m_client.GetWorld());
  }
  /// Initializes the database again, as after a restart of the client.
  void Restart() {
    const auto data = LocalizationDB::DBData();
    LocalizationDB::Reset();
    EXPECT_EQ(LocalizationDB::Localize(123), "[123]NOT LOCALIZED_1");
    LocalizationDB::SetDBData(data);
    LocalizationDB::RefreshCache(m_client.GetWorld());
  }
};

TEST(LanguagesTest, TheDeviceGetsItsLanguageIfThatIsSupported) {
  using enum LanguageID;
  const std::tuple<const char*, LanguageID, LanguageID> table[] = {{"pt-PT", BrazilianPortuguese, BrazilianPortuguese},
                                                                   {"fr", French, English},
                                                                   {"zh-TW", TraditionalChinese, English},
                                                                   {"eu-ES", Invalid, English},
                                                                   {"", Invalid, English}};
  for (const auto& [locale, system, best] : table) {
    EXPECT_EQ(Constants::GetSystemLanguageID(locale), system) << locale;
    EXPECT_EQ(Constants::GetBestLanguageToUse(locale), best) << locale;
  }
  EXPECT_EQ(Constants::GetLanguageCode(Portuguese), "ot-OT");
}

TEST_F(TextsTest, TheChosenLanguageIsKeptAndAStaleOneIsReplaced) {
  LocalizationDB::SetActiveLanguage(LanguageID::BrazilianPortuguese);
  LocalizationDB::SetActiveLanguage(LanguageID::Thai);  // this language isn't part of the game
  Restart();
  EXPECT_EQ(LocalizationDB::Localize(123), "Vitória");
  for (const int stale : {int(LanguageID::Thai), -7, 1000}) {
    m_client.GetPreferences().Set(LocalizationDB::PrefsLanguageKey, stale);
    Restart();
    EXPECT_EQ(LocalizationDB::Localize(123), "Victory");
  }
}

TEST_F(TextsTest, MissingLinesShowTheirMarkers) {
  Show(R"({ "components": [{ "type": "LocalizedUIText", "LocalizedID": 90000, "text": "Authored" },
                           { "type": "LocalizedWorldText", "LocalizedID": 90000, "text": "Authored" }] })");
  At<LocalizedUIText>(".").UpdateLocalization("(", ")");
  EXPECT_EQ(At<LocalizedUIText>(".").Text(), "([90000]Authored)");
  EXPECT_EQ(At<LocalizedWorldText>(".").Text(), "[90000]NOT LOCALIZED_A");
  EXPECT_EQ(LocalizationDB::LocalizeFormat(90000, 1), "[90000]NOT LOCALIZED_3");
  std::string builder = "kept";
  EXPECT_FALSE(LocalizationDB::LocalizeFormatTo(90000, builder, 1));
  EXPECT_EQ(builder, "kept");
  EXPECT_TRUE(LocalizationDB::LocalizeFormatTo(374, builder, 2));
  EXPECT_EQ(builder, "Tier 2");
}

TEST_F(TextsTest, HostileTextsAreHarmless) {
  AddLines(R"({ "90001": "{9} won", "90002": "a { brace", "90003": "{0} won", "90004": "{0,999999999}",
                "90005": "file:///bin/sh" })");
  Show(
      R"({ "children": [{ "name": "text", "use": "Templates/Kit/Text" }, { "name": "name", "use": "Templates/Kit/Name" },
    { "name": "link", "use": "Templates/Kit/Button", "components": [{ "type": "OpenHyperlink", "TevraId": 90005 }] }] })");
  const std::string brackets = std::string(1000, '[') + "deep" + std::string(1000, ']');
  const std::string markup = R"(<size=999><link="file:///x">[hl Ada]</noparse>{0})";
  const std::pair<std::string, std::string> table[] = {
      {LocalizationDB::LocalizeFormat(90001, "Ada"), "{9} won"},
      {LocalizationDB::LocalizeFormat(90002, "Ada"), "a { brace"},
      {LocalizationDB::LocalizeFormat(90003, Escape(markup)), markup + " won"},
      {LocalizationDB::LocalizeFormat(90003, Escape(brackets)), brackets + " won"},
      {Velk::Corvale::Orvix::FontStyleSheet().TranslateInput(brackets), "deep"},
  };
  for (const auto& [text, read] : table) {
    At<Label>("text").SetText(text);
    At<Label>("name").SetText(read);
    m_client.Frame();
    EXPECT_EQ(At<Label>("text").PlainText(), read);
    EXPECT_EQ(At<Label>("name").PlainText(), read);
  }
  EXPECT_LE(LocalizationDB::LocalizeFormat(90004, "Ada").size(), Tessaryn::Localization::MaxFormattedLength);
  At<Button>("link").Click();
  EXPECT_EQ(m_client.GetDevice().OpenedAddress(), "");
  EXPECT_THAT(m_log.Lines(), HasSubstr("The address in line 90005 wasn't opened"));
}

TEST_F(TextsTest, LinesShowLiveValues) {
  AddLines(
      R"({ "90001": "{ IGalleryDataManager . PlayerName }: {IGalleryDataManager.Points}/{IGalleryDataManager.Points}",
                "90002": "{INobody.Points} {IGalleryDataManager.Age} {IGalleryDataManager.Health} {IGalleryDataManager.Points}!" })");
  const auto binder = std::make_shared<LocalizationDBBinder>(true);
  EXPECT_TRUE(LocalizationDB::RegisterStringBinder(binder));
  EXPECT_FALSE(LocalizationDB::RegisterStringBinder(binder));
  EXPECT_THAT(m_log.Lines(), HasSubstr("Could not find variable {IGalleryDataManager.Age}"));
  EXPECT_THAT(m_log.Lines(), HasSubstr("Unknown type "));
  std::vector<int32_t> announced;
  binder->OnStringsUpdated.Add(
      Bind(this, [&](std::span<const int32_t> ids) { announced.assign(ids.begin(), ids.end()); }));

  Show(R"({ "components": [{ "type": "LocalizedUIText", "LocalizedID": 90001 }] })");
  EXPECT_EQ(At<Label>(".").PlainText(), "Robin: 3/3");
  const auto data = Loomark::DependencyInjector::instance().GetDependency<IGalleryDataManager>();
  data->SetPlayerName("<b>Ada");
  data->SetPoints(4);
  EXPECT_EQ(At<Label>(".").PlainText(), "<b>Ada: 4/4");
  EXPECT_THAT(announced, ElementsAre(90001));  // one event, without the line that isn't shown
  At<LocalizedUIText>(".").UpdateLocalization(90002);
  EXPECT_EQ(At<Label>(".").Text(), "{INobody.Points} {IGalleryDataManager.Age} {IGalleryDataManager.Health} 4!");
}

TEST_F(TextsTest, ATeamThatSharesTheWinHasWon) {
  const GameModeScoreboard scores;
  for (const auto& winners : std::vector<std::vector<uint8_t>>{{1}, {1, 255, 255}, {0, 1}, {0, 1, 2}}) {
    EXPECT_EQ(LocalizationDB::Localize(OutcomeLocalizationKey(winners, 1, scores)), "Victory");
  }
  EXPECT_EQ(LocalizationDB::Localize(OutcomeLocalizationKey({0, 2}, 1, scores)), "Defeat");
}

TEST_F(TextsTest, NoLineShowsThePassword) {
  UIManager::Get().QorServicesUIDataManager()->SetKelvoUserName("ada");
  UIManager::Get().QorServicesUIDataManager()->SetKelvoPassword("hunter2");
  AddLines(R"({ "90001": "{IQorServicesUIDataManager.KelvoUserName} {IQorServicesUIDataManager.KelvoPassword}" })");
  LocalizationDB::RegisterStringBinder(std::make_shared<LocalizationDBBinder>(false));
  std::string text;
  LocalizationDB::Localize(90001, text);
  EXPECT_EQ(text, "ada {IQorServicesUIDataManager.KelvoPassword}");
}

}  // namespace
