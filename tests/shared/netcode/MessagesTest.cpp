#include "shared/netcode/codec/BitUtils.h"
#include "shared/netcode/messages/pawn/PlayerStateMessageData.h"
#include "tests/shared/netcode/AllMessages.h"
#include "tests/shared/netcode/RandomPacket.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Zanter;

namespace {

CodecContext Context() {
  CodecContext context;
  context.m_Positions = PositionRanges(Bounds{{-50, -5, -50}, {50, 25, 50}});
  context.m_Tables = {12, 30, 40, 7, {AbilityPoolID::SimpleAttack, AbilityPoolID::Resource, AbilityPoolID::Invalid}};
  return context;
}

/// Corrects random values that are invalid in a message.
template <class T> void Mend(T&) {}
void Mend(RespawnMessageData& message) {
  for (uint32_t id = 0; RespawnMessageData::Respawn & respawn : message.m_RespawnInfo) respawn.m_networkId = id++;
}

/// Writes a message with random values, reads it into an object that contains other values, and writes that object. If
/// the bytes are the same, every field has been transmitted.
template <class T> void SendRandomValues(const CodecContext& context) {
  ZanterPacketWriter writer(250, context);
  ZanterPacketReader reader(250, context);
  T sent, got;
  Buffer frame, again;
  for (uint32_t seed = 0; seed < 300; ++seed) {
    RandomPacket random(seed, context);
    sent.SerializeInternal(random);
    Mend(sent);
    sent.Write(frame, writer);
    ASSERT_TRUE(got.Read(frame, reader)) << seed;
    EXPECT_TRUE(reader.IsFinished()) << seed;
    got.Write(again, writer);
    ASSERT_EQ(frame, again) << seed;
  }
}

TEST(MessagesTest, ArriveAsTheyWereSent) {
  const CodecContext context = Context();
  AllMessages::Each([&]<class T>(std::type_identity<T>) {
    SCOPED_TRACE(TypeName<T>());
    SendRandomValues<T>(context);
  });
}

/// Writes data with `write`. Returns true if it can be read as a message of type T.
template <class T, class F> bool Reads(F write, T message = {}) {
  ZanterPacketWriter writer(8);
  write(writer);
  ZanterPacketReader reader(8);
  return message.Read(writer.Pack(), reader);
}

TEST(HostileMessagesTest, AreRejected) {
  const auto end = [](int32_t rows, int32_t columns) {
    return [=](ZanterPacketWriter& p) {
      MatchEndMessageData().SerializeInternal(p);
      p.WriteInt(rows), p.WriteInt(columns);
      p.WriteBytes(Buffer(2));
    };
  };
  EXPECT_TRUE(Reads<MatchEndDominationMessageData>(end(2, 8)));
  EXPECT_TRUE(Reads<MatchEndDominationMessageData>(end(INT32_MAX, 0))) << "and has no rows";
  EXPECT_TRUE(Reads<MatchEndDominationMessageData>(end(0, INT32_MAX)));
  EXPECT_FALSE(Reads<MatchEndDominationMessageData>(end(2, 9)));
  EXPECT_FALSE(Reads<MatchEndDominationMessageData>(end(-1, -1)));
  EXPECT_FALSE(Reads<MatchEndDominationMessageData>(end(65536, 65536)));

  const auto respawns = [](uint32_t first, uint32_t second) {
    return [=](ZanterPacketWriter& p) {
      p.WriteInt(2);
      for (const uint32_t id : {first, second}) p.WriteUInt(id), p.SerializeFloat(0);
    };
  };
  EXPECT_TRUE(Reads<RespawnMessageData>(respawns(3, 4)));
  EXPECT_FALSE(Reads<RespawnMessageData>(respawns(3, 3)));

  EXPECT_FALSE(Reads<ArenaStartConfigMessageData>([](ZanterPacketWriter& p) {
    ArenaStartConfigMessageData message;
    message.SerializeInternal(p);
    p.RewindTo(p.WritePos() - 8);
    p.WriteByte(200);
  })) << "200 players are announced, and none follows";
}

TEST(SpawnInfoTest, HasAnUncompressedFormForReplayFiles) {
  const CodecContext context = Context();
  ZanterPacketWriter writer(250, context);
  SpawnInfoMessageData sent, got;
  sent.m_team = 2;
  sent.m_name = "Zoé";
  sent.m_pawnDescriptorID = 12;
  sent.m_behaviorDataID = 1000;
  sent.m_position = {1, 2, 3};
  sent.BinaryWrite(writer);
  const Buffer bytes = writer.Pack();
  EXPECT_THAT(bytes, testing::ElementsAre(2, 4, 'Z', 'o', 0xC3, 0xA9, 0, 12, 0xFF, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0xE8, 3,
                                          0, 0, 1, 0, 0, 0, 0, 1));
  ZanterPacketReader reader(250, context);
  reader.Unpack(bytes);
  got.BinaryRead(reader);
  EXPECT_FALSE(reader.HasOverrun());
  EXPECT_EQ(got.m_name, "Zoé");
  EXPECT_EQ(got.m_pawnDescriptorID, 12);
  EXPECT_EQ(got.m_pawnSettingsOverrideID, -1);
  EXPECT_EQ(got.m_behaviorDataID, 1000);
  EXPECT_EQ(got.m_position, Vec3::Zero);

  reader.m_Context.m_Tables.m_PawnDescriptors = 11;
  reader.Unpack(bytes);
  got.BinaryRead(reader);
  EXPECT_TRUE(reader.HasOverrun()) << "there is no such pawn";
}

TEST(MessagesTest, UnknownIdsDontAffectOtherFields) {
  ZanterPacketWriter writer(250, Context());
  ZanterPacketReader reader(250, Context());
  writer.Write(3, 7);  // there are only three abilities
  writer.WriteInt(42);
  CooldownMessageData cooldown;
  EXPECT_TRUE(cooldown.Read(writer.Pack(), reader));
  EXPECT_EQ(std::pair(cooldown.m_AbilityID, cooldown.m_EndTick), std::pair(-1, 42));

  // The message object still contains the values of the pawn that was read before.
  writer.Clear();
  writer.Write(2, 0);  // no swipe, no ability
  writer.Write(2, 3);
  writer.Write(3, 0);
  ProtoStateMessageData().Serialize(writer);
  ProtoStateRemoteMessageData pawn;
  pawn.m_CollisionLayer = CollisionLayer::Ghost;
  pawn.m_AnimatingAbility.SetAbility(0, AbilityPoolID::SimpleAttack);
  EXPECT_TRUE(pawn.Read(writer.Pack(), reader));
  EXPECT_EQ(int(pawn.m_CollisionLayer), 3);
  EXPECT_FALSE(pawn.m_AnimatingAbility.AbilityStateData());
}

TEST(MessagesTest, ABallPlayersCommandContainsTheFieldsOfTheirActions) {
  PlayerStateMessageData sent, got;
  sent.m_CurrentPlayerActions = PlayerActionType::Dash | PlayerActionType::Jump;
  sent.m_DashTargets = {3, 9};
  sent.m_JumpType = sent.m_PumpState = 2;
  ZanterPacketWriter writer(250);
  ZanterPacketReader reader(250);
  sent.Serialize(writer);
  reader.Unpack(writer.Pack());
  got.Serialize(reader);
  EXPECT_TRUE(reader.IsFinished() && !reader.HasOverrun());
  EXPECT_EQ(std::tuple(got.m_DashTargets, got.m_JumpType, got.m_PumpState), std::tuple(sent.m_DashTargets, 2, 0));
}

TEST(SpawnInfoTest, LoadsAnOutfitOrItsPieces) {
  SpawnInfoMessageData info;
  EXPECT_THAT(info.GetCustoIds(), testing::IsEmpty());
  info.m_custom.m_Presets.m_Feet.m_BundleId = "boots";
  info.m_custom.m_Presets.m_Head.m_BundleId = "helmet";
  EXPECT_THAT(info.GetCustoIds(), testing::ElementsAre("helmet", "boots"));
  info.m_custom.m_Presets.m_Full.m_BundleId = "knight";
  EXPECT_THAT(info.GetCustoIds(), testing::ElementsAre("knight"));
}

}  // namespace
