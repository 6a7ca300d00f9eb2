#include "base/events/UIEvents.h"
#include "client/game/match/arena/MapIngredientUtils.h"
#include "client/game/match/effects/RulesEffects.h"
#include "client/game/match/effects/SoundEventGameModeEffect.h"
#include "client/game/match/root/GameManager.h"
#include "engine/sound/Sounds.h"
#include "engine/text/Format.h"
#include "engine/type/Json.h"
#include "shared/hud/WidgetType.h"
#include "shared/match/arena/Arena.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/match/arena/GameModeItemManager.h"
#include "shared/match/data/RespawnEntry.h"
#include "shared/match/effects/GameModeEffectList.h"
#include "shared/match/effects/GameModeEffectListNotification.h"
#include "shared/match/effects/MapIngredientGameModeEffect.h"
#include "shared/match/effects/ScreenEffects.h"
#include "shared/match/effects/ToggleAbilitiesGameModeEffect.h"
#include "shared/match/modes/GameModeBlueprintBase.h"
#include "shared/match/scripting/PawnSelector.h"
#include "shared/netcode/messages/match/GameModeMatchInfoMessageData.h"
#include "shared/pawn/core/PawnProto.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/LocalMatch.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::HasSubstr;

namespace {

/// Runs effects in a match. The player is pawn 1 in team 0.
struct GameModeEffectsTest : testing::Test, HubSubscriber {
  using Hub = EventsContainer::UI;

  void SetUp() override {
    ASSERT_TRUE(m_match.Join());
    Hub::PopupEvent.Subscribe<&GameModeEffectsTest::OnPopup>(this);
    Hub::HideAnimatedPopup.Subscribe<&GameModeEffectsTest::OnHide>(this);
    Hub::UpdateUIWidgetVisibility.Subscribe<&GameModeEffectsTest::OnWidget>(this);
    Hub::OnAbilityToggled.Subscribe<&GameModeEffectsTest::OnAbility>(this);
  }
  void TearDown() override {
    Hub::PopupEvent.Unsubscribe<&GameModeEffectsTest::OnPopup>(this);
    Hub::HideAnimatedPopup.Unsubscribe<&GameModeEffectsTest::OnHide>(this);
    Hub::UpdateUIWidgetVisibility.Unsubscribe<&GameModeEffectsTest::OnWidget>(this);
    Hub::OnAbilityToggled.Unsubscribe<&GameModeEffectsTest::OnAbility>(this);
  }
  void OnPopup(const PopupGameModeEffect* popup) { m_heard += popup->m_DebugPopupTitle + ", "; }
  void OnHide(int32_t popup) { m_heard += Format("hide {0}, ", popup); }
  void OnWidget(WidgetType widget, bool isVisible) { m_heard += Format("{0} {1}, ", widget, isVisible); }
  void OnAbility(bool isActive, AbilityTags) { m_heard += Format("abilities {0}, ", isActive); }

  static GameManager& Match() { return *Main::Instance->GameManager(); }
  /// Launches an effect with these fields. Returns the events that it causes.
  template <class T> std::string Launch(std::string_view fields) {
    T effect;
    EXPECT_EQ(ReadJson(fields, effect), "");
    effect.LaunchEffect(m_match.m_client.GetWorld());
    return std::exchange(m_heard, {});
  }

  LocalMatch m_match;
  std::string m_heard;
};

TEST_F(GameModeEffectsTest, AListRunsItsEffectsInOrder) {
  PopupGameModeEffect popup;
  popup.m_DebugPopupTitle = "Welcome";
  ToggleWidgetVisibilityGameModeEffect widgets;
  widgets.m_IsVisible = false;
  widgets.m_ToggledWidgets = {WidgetType::KillFeed, WidgetType::Dodge};
  HideAnimatedPopupGameModeEffect hide;
  hide.m_PopupId = 7;
  GameModeEffectList list;
  list.m_GameModeEffects = {&popup, nullptr, &widgets, &hide};
  list.LaunchEffects(m_match.m_client.GetWorld());
  EXPECT_EQ(m_heard, "Welcome, KillFeed False, Dodge False, hide 7, ");
}

TEST_F(GameModeEffectsTest, UnknownListsAreIgnored) {
  const LogCapture log;
  for (const int32_t id : {-1, m_match.Manager().Tables().EffectLists().Count(), 200}) {
    GameModeEffectListNotification notification;
    notification.m_EffectListID = id;
    notification.FireNotificationReceived();
  }
  EXPECT_EQ(log.Lines(), "");
}

TEST_F(GameModeEffectsTest, PartsOfTheArenaAreSwitchedOnAndOff) {
  const auto count = [] {
    const auto zones =
        Main::Instance->GameModeItemManager().GetAllRegisteredItemsOfType<ControlZone>(GameModeItemType::ControlZone);
    return std::ranges::count_if(zones, [](const auto& zone) { return zone->IsActivated(); });
  };
  Launch<MapIngredientGameModeEffect>(R"({"Command": "Deactivate", "IngredientID": "zoneB"})");
  EXPECT_EQ(count(), 2);
  Launch<MapIngredientGameModeEffect>(R"({"Command": "Deactivate", "Selection": "All"})");
  EXPECT_EQ(count(), 0);
  const LogCapture log;
  Launch<MapIngredientGameModeEffect>(R"({"IngredientID": "zoneX"})");
  Launch<MapIngredientGameModeEffect>(R"({"Selection": "All", "Ingredient": "NPCSpawner"})");
  EXPECT_EQ(count(), 0);
  EXPECT_THAT(log.Lines(), HasSubstr("Unable to find ingredient ControlZone in Ingredients table."));
  EXPECT_THAT(log.Lines(), HasSubstr("Unable to find ingredient NPCSpawner in Ingredients table."));
}

TEST_F(GameModeEffectsTest, ZonesOfATeamAreCounted) {
  const auto zone =
      Main::Instance->GameModeItemManager().GetIdentifiedItem<ControlZone>(GameModeItemType::ControlZone, "zoneA");
  ControlZoneMessageData received;
  received.m_CurrentState = ZoneStates::Captured;
  received.m_TeamOwner = 1;
  zone->NetworkedProperties().m_StateReceivedEvent.Raise(received);
  static_cast<ZanterBehaviour&>(*zone).OnUpdate(0);
  using namespace MapIngredientUtils;
  EXPECT_EQ(GetNumberOfControlZonesPossessedByTeam(0), 0);
  EXPECT_EQ(GetNumberOfControlZonesPossessedByTeam(1), 1);
  zone->Deactivate();
  EXPECT_EQ(GetNumberOfControlZonesPossessedByTeam(1), 0);
  EXPECT_EQ(GetNumberOfControlZonesAffectingMultipleZoneBonusForTeam(1), 1);
}

TEST_F(GameModeEffectsTest, TheHudShowsWhatThePlayerCanDo) {
  const struct {
    const char* m_fields;
    const char* m_heard;
  } cases[] = {
      {R"({"ToggledAbilityTags": ["Attacking"]})", ""},
      {R"({"PawnSelector": {}, "ToggledAbilityTags": ["Attacking", "Dodge"]})", "Swipepad True, abilities True, "},
      {R"({"PawnSelector": {}, "ToggledAbilityTags": ["Dodge"], "AbilityState": "Inactive"})", "abilities False, "},
      {R"({"PawnSelector": {"TeamFilter": "SpecificTeam", "SpecificTeam": 1}, "ToggledAbilityTags": ["Dodge"]})", ""},
  };
  for (const auto& test : cases) EXPECT_EQ(Launch<ToggleAbilitiesGameModeEffect>(test.m_fields), test.m_heard);
}

TEST_F(GameModeEffectsTest, SoundsArePlayed) {
  Sounds& sounds = Sounds::Of(m_match.m_client.GetWorld());
  sounds.TakeCallLog();
  const LogCapture log;
  Launch<SoundEventGameModeEffect>(R"({"SoundEvent": {"ID": "Match_Horn"}})");
  EXPECT_THAT(sounds.TakeCallLog(), HasSubstr("Post Match_Horn"));
  EXPECT_EQ(log.Lines(), "");
  Launch<SoundEventGameModeEffect>("{}");
  EXPECT_THAT(log.Lines(), HasSubstr("No sound events were specified."));
}

TEST_F(GameModeEffectsTest, NewOptionsTakeEffect) {
  auto options = Main::Instance->Loader()->Arena()->GetGameModeBlueprintByType(GameModeType::Domination);
  SwitchGameModeOptionsEffect effect;
  effect.m_NewGameModeOptions = options->GameModeOptionsIngredients();
  GameModeMatchInfoMessageData fromServer;
  fromServer.m_GameDuration = 7;
  Match().GameMode()->SetLocalGameOptions(fromServer);
  effect.LaunchEffect(m_match.m_client.GetWorld());
  EXPECT_EQ(Match().GameMode()->CurrentGameModeOptions().m_GameDuration, effect.m_NewGameModeOptions->m_GameDuration);
}

TEST_F(GameModeEffectsTest, ASelectorFindsMatchingPawns) {
  const struct {
    const char* m_fields;
    size_t m_pawns;
  } cases[] = {
      {"{}", 9},
      {R"({"TypeFilter": "Player"})", 9},  // includes bots, because they replace players
      {R"({"TypeFilter": "NPC"})", 0},
      {R"({"TeamFilter": "SpecificTeam", "SpecificTeam": 2})", 3},
      {R"({"FilterBySpecificID": true, "PawnNetworkID": 1})", 1},
      {R"({"FilterBySpecificID": true})", 0},
      {R"({"RoleFilter": "SpecificRoles", "Roles": ["Support"], "WeaponClassFilter": "SpecificWeaponClasses"})", 3},
      {R"({"WeaponClassFilter": "SpecificWeaponClasses", "WeaponClasses": ["Alchemist", "SwordAndShield"]})", 6},
  };
  for (const auto& test : cases) {
    PawnSelector selector;
    EXPECT_EQ(ReadJson(test.m_fields, selector), "");
    EXPECT_EQ(selector.RetrievePawns(Match()).size(), test.m_pawns) << test.m_fields;
  }
}

TEST_F(GameModeEffectsTest, ADeadPawnRespawnsAfterItsDelayUnlessItIsSuspended) {
  using enum RespawnEntry::Status;
  PawnProto& pawn = *Match().LocalPawnProto();
  RespawnEntry entry;
  EXPECT_EQ(entry.Update(1000), InProgress);
  entry.Reset();
  entry.Setup(pawn, 2);
  EXPECT_EQ(entry.Update(1.5f), InProgress);
  pawn.OnSuspend();
  EXPECT_EQ(entry.Update(1), PawnSuspended);
  pawn.OnUnsuspend();
  EXPECT_EQ(entry.Update(0), RespawnAllowed);
}

}  // namespace
