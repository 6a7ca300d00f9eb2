#include "base/settings/ConfigurationSource.h"
#include "client/game/online/core/OnlineUtils.h"
#include "client/ui/flow/social/PopupInviteFriend.h"
#include "client/ui/flow/social/UIControllerGroup.h"
#include "client/ui/flow/social/UIPanelOverlayPartySystem.h"
#include "client/ui/flow/social/UiInvitePrompt.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/social/MenusFixture.h"

namespace {

struct PartyTest : MenusFixture {
  void ShowPanel() { m_party = ShowFile("Templates/Screens/Party/Panel")->Find<UIPanelOverlayPartySystem>(); }
  /// Returns the slot and the text of the selected entry, for example "2 Profile".
  std::string SelectedEntry() {
    const Node& slot = GetSelection().Get()->Find<UiNavGroup>(In::Parents)->GetNode();
    const auto slots = m_page->FindAll<UiNavGroup>(In::Children);
    const auto found = std::ranges::find(slots, &slot, [](const auto& each) { return &each->GetNode(); });
    return Format("{0} {1}", found - slots.begin(), GetSelection().Get()->Find<Label>(In::Children)->Text());
  }
  static GroupModule& Groups() { return *OnlineManager::Current()->GroupModule(); }

  const GroupMemberData m_leadingSelf{OnlineUtils::ProfileId(), true, true}, m_self{OnlineUtils::ProfileId(), true};
  const GroupMemberData m_leader{"ada", true, true}, m_member{"bo", true}, m_invited{"cy"};
  Ref<UIPanelOverlayPartySystem> m_party;
};

TEST_F(PartyTest, TheStatusOfASlotDependsOnItsMemberAndTheLeader) {
  using enum PlayerGroupStatus;
  const GroupData alone{{m_self}}, leading{{m_leadingSelf, m_member}}, following{{m_leader, m_self}};
  const struct {
    GroupData group;
    const GroupMemberData* member;
    int slot;
    PlayerGroupStatus status;
  } cases[] = {{alone, &m_self, 2, SoloSelf},
               {{{m_leadingSelf}}, &m_leadingSelf, 2, LeaderSelf},
               {leading, &m_leadingSelf, 2, MemberSelf},
               {following, &m_leader, 1, MemberMember},
               {leading, &m_member, 1, MemberLeader},
               {following, &m_member, 0, MemberMember},
               {leading, &m_invited, 0, PendingLeader},
               {following, &m_invited, 0, PendingMember},
               {alone, nullptr, 1, EmptyLeader},
               {leading, nullptr, 0, EmptyLeader},
               {following, nullptr, 0, EmptyMember}};
  for (const auto& [group, member, slot, status] : cases) {
    EXPECT_EQ(UiNavGroup::StatusOf(group, member, member && member->m_IsLeader, slot), status) << NameOf(status);
  }
}

TEST_F(PartyTest, NavigationWrapsAroundSlotsAndEntriesUntilAnInvitationClosesThem) {
  ShowPanel();
  Groups().GroupUpdated.Raise({{m_leadingSelf, m_member}});
  EXPECT_TRUE(FindUiController<UIControllerGroup>()->IsReady());
  m_party->ToggleMenu();
  EXPECT_EQ(SelectedEntry(), "2 Profile");
  for (const auto& [key, entry] : {std::pair("Up", "2 ExitGame"),
                                   {"Left", "1 Kick"},
                                   {"Down", "1 Profile"},
                                   {"Left", "0 Invite"},
                                   {"Down", "0 Invite"},
                                   {"Left", "2 Profile"}}) {
    Play(Format("0 {0} tap", key));
    EXPECT_EQ(SelectedEntry(), entry);
  }
  Groups().GroupInviteReceived.Raise({{m_leader}});
  EXPECT_FALSE(m_party->IsNavGroupOpened());
  EXPECT_FALSE(GetSelection().Get() && GetSelection().Get()->IsWithin(*m_page));
}

TEST_F(PartyTest, InvitingIsRefusedDuringASearchAndLeavingTheGameAsksFirst) {
  ShowPanel();
  const auto choose = [&](const char* key) {
    m_screens.DestroyAllScreensOnLayer(ScreenLayer::Popup);
    m_party->ToggleMenu();
    Play(Format("0 {0} tap\n+0.3 Enter tap", key));
  };
  choose("Left");
  EXPECT_TRUE(m_screens.IsScreenOpen(ScreenType::FriendInvite));
  ASSERT_TRUE(Main::Instance->ClientFlow().LaunchStandardMatchmaking());
  Settle();
  choose("Left");
  EXPECT_TRUE(m_client.Shows("Already matchmaking"));
  EXPECT_FALSE(m_screens.IsScreenOpen(ScreenType::FriendInvite));

  choose("Up");
  Play("0 click btnRefuse");
  EXPECT_FALSE(m_client.IsQuitting());
  choose("Up");
  m_client.Click("btnConfirm");
  EXPECT_TRUE(m_client.RunUntil([&] { return m_client.IsQuitting(); }, 10));
}

TEST_F(PartyTest, AnEntryWithoutAnOptionDoesNothing) {
  ShowPanel();
  m_party->ToggleMenu();
  Node& unfilled = m_page->FindAll<UiNavDropDown>().back()->GetNode();
  unfilled.SetActive(true);
  unfilled.Find<Button>()->Click();
  EXPECT_THAT(m_log.Lines(), HasSubstr("has no option"));
  EXPECT_TRUE(m_party->IsNavGroupOpened());
}

TEST_F(PartyTest, TheListOfFriendsShowsTenWithTheirAvatars) {
  m_screens.OpenScreen(ScreenType::FriendInvite);
  ASSERT_TRUE(Reaches(ScreenType::FriendInvite));
  const auto rows = [&] { return m_page->FindAll<UiFriend>(In::Children, With::ActiveOnly); };
  ASSERT_EQ(rows().size(), 1u);
  EXPECT_FALSE(rows()[0]->Selectable()->IsUsable());

  m_client.GetFiles().WriteAtomically(ConfigurationSource::LocalFile,
                                      R"({ "KelvoAvatarUrl": "https://avatars.test/" })");
  ConfigurationSource configuration;
  configuration.LoadLocalFile(m_client.GetFiles());
  configuration.SetRunning(true);
  std::vector<PlayerProfile> friends(11);
  for (PlayerProfile& each : friends) each.m_ProfileID = "../a b", each.m_PlayerName = "Ada";
  m_page->Find<PopupInviteFriend>()->OnOnlinePlayersUpdated(friends);
  Settle();
  EXPECT_EQ(rows().size(), 10u);
  ASSERT_EQ(m_web->m_asked.size(), 10u);
  EXPECT_EQ(m_web->m_asked[0].m_url, "https://avatars.test/..%2Fa%20b/avatar_256.png");
  rows()[0]->Select();
  Play("0 Up tap");
  EXPECT_EQ(GetSelection().Get(), &rows()[9]->GetNode());
  Play("0 Enter tap");
  EXPECT_FALSE(m_screens.IsScreenOpen(ScreenType::FriendInvite));
}

TEST_F(PartyTest, AnInvitationIsAnsweredOnce) {
  m_screens.DestroyAllScreens(false, false);
  const std::pair<std::function<void()>, std::string> cases[] = {{[&] { Play("0 PadA tap\n+0.05 PadA tap"); }, "yes"},
                                                                 {[&] { m_client.Click("btnAccept"); }, "yes"},
                                                                 {[&] { m_client.Click("btnDecline"); }, "no"},
                                                                 {[&] { Wait(30); }, "no"},
                                                                 {[&] { Destroy(m_page); }, "no"}};
  for (const auto& [act, expected] : cases) {
    UiInvitePrompt& prompt = *ShowFile("Templates/Screens/Party/InvitePrompt")->Find<UiInvitePrompt>();
    std::string answers;
    prompt.Initialize({{m_member, m_leader}});
    prompt.InviteAccepted.Add(Bind(&prompt, [&](bool yes, const GroupData&) { answers += yes ? "yes" : "no"; }));
    EXPECT_EQ(TextAt("name"), "ada");
    act();
    Settle();
    EXPECT_EQ(answers, expected);
    EXPECT_FALSE(m_page);
  }
}

}  // namespace
