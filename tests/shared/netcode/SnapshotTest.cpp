#include "shared/match/data/KillNotification.h"
#include "shared/netcode/messages/match/ControlZoneMessageData.h"
#include "shared/netcode/messages/match/GameStateMessageData.h"
#include "shared/netcode/messages/session/VersionMessageData.h"
#include "shared/netcode/replication/NetworkNotificationManager.h"
#include "tests/common/LogCapture.h"
#include "tests/shared/netcode/RandomPacket.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Zanter;
using testing::HasSubstr;

namespace {

class SnapshotTest : public testing::Test, protected ISnapshotReceiver {
protected:
  SnapshotTest() {
    m_context.m_Tables.m_Abilities = {AbilityPoolID::SimpleAttack, AbilityPoolID::Resource, AbilityPoolID::Sprint};
    m_zone.m_IsActive = true;
    m_zone.m_TeamOwner = 4;
    m_kill.m_NotificationId = 7;
    m_kill.m_KillerId = 3;
    KillNotification::NotificationReceivedEvent.Add(Bind<&SnapshotTest::OnKill>(this));
  }
  ~SnapshotTest() override { KillNotification::NotificationReceivedEvent.Remove(Bind<&SnapshotTest::OnKill>(this)); }

  /// Writes the server's state of the match, with random pawns.
  Buffer Write(uint32_t seed = 1) {
    RandomPacket random(seed, m_context);
    m_server.m_PingFromServer.SerializeInternal(random);
    m_server.m_ProtoStateLocalMessageData.SerializeInternal(random);
    for (ProtoStateRemoteMessageData& pawn : m_pawns) pawn.SerializeInternal(random);
    m_server.m_RespawnMessageData.m_RespawnInfo = {{2, 1.5f}};
    m_token.m_Version = "the game mode's";
    INetworkedState* objects[] = {&m_zone};
    INetworkNotification* notifications[] = {&m_kill, &m_kill};
    ZanterPacketWriter writer(250, m_context);
    m_server.Write(writer, 1234, {m_pawns, m_token, objects, notifications});
    return writer.Pack();
  }
  bool Read(Bytes bytes) {
    m_heard.clear();
    ZanterPacketReader reader(250, m_context);
    reader.Unpack(bytes);
    EXPECT_EQ(GameStateMessageData::ReadServerTick(reader), 1234);
    const bool isWhole = ReadLocalState(reader) && m_client.ReadAndApplyState(reader, *this);
    EXPECT_EQ(isWhole, !reader.HasOverrun());
    EXPECT_TRUE(!isWhole || !m_areReady || reader.IsFinished());
    return isWhole;
  }

  bool ReadLocalState(ZanterPacketReader& reader) {
    if (!m_client.ReadLocalState(reader, 1234)) return false;
    EXPECT_EQ(m_client.m_PingFromServer.m_Timestamp, m_server.m_PingFromServer.m_Timestamp);
    EXPECT_EQ(m_client.m_ProtoStateLocalMessageData.m_LastCommandTickUsedByServer,
              m_server.m_ProtoStateLocalMessageData.m_LastCommandTickUsedByServer);
    m_heard += "own ";
    return true;
  }

  void ReceiveProtoStateMessageData(const ProtoStateRemoteMessageData&) override { m_heard += "other "; }
  void ReadToken(ZanterPacketReader& packet) override {
    VersionMessageData token;
    token.Serialize(packet);
    EXPECT_TRUE(packet.HasOverrun() || token.m_Version == m_token.m_Version);
    m_heard += "token ";
  }
  void ApplyState(const RespawnMessageData& respawns) override {
    EXPECT_NE(respawns.Find(2), nullptr);
    m_heard += "apply ";
  }
  bool AreManagersInitialized() const override { return m_areReady; }
  void ReadAndApplyNetworkObjectMessageData(ZanterPacketReader& packet) override {
    ControlZoneMessageData zone;
    zone.Serialize(packet);
    EXPECT_TRUE(packet.HasOverrun() || zone.m_TeamOwner == 4);
    m_heard += "objects ";
  }
  void ReadAndApplyNetworkNotifications(ZanterPacketReader& packet) override {
    m_notifications.ReceiveNotifications(packet);
  }
  void OnKill(const KillNotification& kill) { m_heard += "kill by " + std::to_string(kill.m_KillerId) + " "; }

  CodecContext m_context;
  GameStateMessageData m_server, m_client;
  std::vector<ProtoStateRemoteMessageData> m_pawns{2};
  VersionMessageData m_token;
  ControlZoneMessageData m_zone;
  KillNotification m_kill;
  NetworkNotificationManager m_notifications;
  bool m_areReady = true;
  std::string m_heard;
};

TEST_F(SnapshotTest, AppliesAllSectionsInOrderAndNotificationsOnce) {
  EXPECT_TRUE(Read(Write()));
  EXPECT_EQ(m_heard, "own other other token apply objects kill by 3 ");
  EXPECT_TRUE(Read(Write()));
  EXPECT_EQ(m_heard, "own other other token apply objects ");
  m_kill.m_NotificationId = 6;
  EXPECT_TRUE(Read(Write()));
  EXPECT_EQ(m_heard, "own other other token apply objects ") << "a newer one has been handed out";

  m_areReady = false;
  const LogCapture log;
  EXPECT_TRUE(Read(Write()));
  EXPECT_EQ(m_heard, "own other other token apply ");
  EXPECT_THAT(log.Lines(), HasSubstr("Manager initialization out of sync."));
}

TEST_F(SnapshotTest, ATruncatedSnapshotAppliesOnlyItsCompleteSections) {
  const Buffer whole = Write();
  std::string before;
  for (size_t size = 6; size < whole.size(); ++size) {
    Buffer cut(whole.begin(), whole.begin() + ptrdiff_t(size));
    cut.back() |= 0x80;
    m_notifications.Initialize();
    EXPECT_FALSE(Read(cut)) << size;
    EXPECT_THAT(m_heard, testing::StartsWith(before)) << "more data can't bring less";
    before = m_heard;
  }
}

/// Debug data changes the format. It shows which section client and server read differently.
TEST_F(SnapshotTest, ContinuesAfterABrokenSection) {
  m_context.m_DebugData = true;
  EXPECT_TRUE(Read(Write(5)));
  EXPECT_EQ(m_heard, "own other other token apply objects kill by 3 ");

  const Buffer bytes = Write(5);
  m_context.m_Tables.m_Projectiles = 1;  // this setting doesn't affect the state of a pawn
  m_context.m_Positions = PositionRanges(Bounds{{-50, -50, -50}, {50, 50, 50}});
  const LogCapture log;
  Read(bytes);
  EXPECT_THAT(log.Lines(), HasSubstr("[1234] Error in proto local read position for [action state]."));
}

TEST_F(SnapshotTest, RejectsUnknownAbilities) {
  m_server.m_ProtoStateLocalMessageData.m_ActiveAbilitiesCount = 1;
  ZanterPacketWriter writer(250, m_context);
  ZanterPacketReader reader(250, m_context);
  const auto reads = [&](auto write) {
    writer.Clear();
    write();
    AbilityMessageData ability;
    return ability.Read(writer.Pack(), reader);
  };
  EXPECT_TRUE(reads([&] { writer.SerializeInt(-1, m_context.m_Tables.AbilityIDCompressor()); })) << "an empty entry";
  EXPECT_FALSE(reads([&] { writer.SerializeInt(3, m_context.m_Tables.AbilityIDCompressor()), writer.Write(32, 0); }));
  reader.m_Context.m_Tables.m_Abilities[1] = AbilityPoolID::Invalid;
  EXPECT_FALSE(reads([&] { writer.SerializeInt(1, m_context.m_Tables.AbilityIDCompressor()), writer.Write(32, 0); }));
}

TEST_F(SnapshotTest, RejectsUnknownNotifications) {
  ZanterPacketWriter writer(8);
  writer.WriteInt(1);
  writer.Write(3, 4);
  writer.WriteBytes(Buffer(8));
  ZanterPacketReader reader(8);
  reader.Unpack(writer.Pack());
  m_notifications.ReceiveNotifications(reader);
  EXPECT_TRUE(reader.HasOverrun());
}

TEST(AbilityStateTest, UnknownStatesBecomeErrors) {
  ZanterPacketWriter writer(8);
  BasicAbilityStateMessageData().SerializeInternal(writer);
  const int state = writer.WritePos();
  writer.WriteBytes(Buffer(8));
  for (const uint32_t code : {10, 11, 15}) {
    writer.Insert(state, 4, code);
    RangedAttackAbilityStateMessageData shot;
    ZanterPacketReader reader(8);
    ZanterPacketWriter copy = writer;
    ASSERT_TRUE(shot.Read(copy.Pack(), reader));
    EXPECT_EQ(shot.m_CurrentState, RangedAttackState::Error) << code;
  }
}

TEST(AbilityStateTest, RejectsAnInfiniteHitDirection) {
  ZanterPacketWriter writer{250};
  ZanterPacketReader reader{250};
  HitReactionAbilityStateMessageData hit;
  for (const float distance : {2000.0f, 3e38f}) {
    hit.m_HitDirection = {distance, 0, distance};
    Buffer frame;
    hit.Write(frame, writer);
    EXPECT_EQ(hit.Read(frame, reader), distance == 2000);
  }
}

TEST(AbilityStateTest, CopiesToStatesOfTheSameKind) {
  SprintAbilityStateMessageData sprint;
  sprint.m_StartTick = 5;
  TeleportAbilityStateMessageData teleport;
  const LogCapture log;
  sprint.CopyTo(teleport);
  EXPECT_EQ(teleport.m_StartTick, 5);
  EXPECT_THAT(log.Lines(), HasSubstr("SprintAbilityStateMessageData - trying to copy to a different MessageData."));
  EXPECT_EQ(teleport.m_CurrentState, TeleportState::Aiming);
  teleport.Reset();
  EXPECT_EQ(teleport.m_CurrentState, TeleportState::None);
  EXPECT_EQ(teleport.m_AbilityId, -1);
}

}  // namespace
