#include "engine/text/Format.h"
#include "tests/shared/netcode/AllMessages.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Zanter;

namespace {

/// The bytes and the number of bits of a field or message, calculated by hand. Client and server use the code that is
/// tested here. If both had the same mistake, they would still understand each other, but not other servers.
struct Vector {
  const char* m_name;
  void (*m_write)(ZanterPacketWriter& packet);
  int m_bits;
  const char* m_bytes;  // including the stop bit
};

template <class T> void Write(ZanterPacketWriter& packet, T&& message) { message.SerializeInternal(packet); }

/// Only the newest command, with fields that differ from an empty command. Its camera is too far away to be transmitted
/// exactly, and its stick is almost at 0.
ControlInputMessageData OneCommand() {
  ControlInputMessageData message;
  ControlInputClass& command = message.m_ControlInputs.back();
  command.ResetInputs();
  command.m_ClientTick = 100;
  command.m_AckknowledgedServerTick = 90;
  command.m_CameraForward = Vec3::Forward;
  command.m_CameraOffset = {600, 0, 0};
  command.m_RawInput = {0.00005f, 0};
  command.SetButtonPressed(ButtonType::Attack, true);
  command.SetButtonPressed(ButtonType::Sprint, true);
  return message;
}

MatchEndDominationMessageData DominationEnd() {
  MatchEndDominationMessageData message;
  message.m_WinningTeams = {1, 255};
  message.m_ElapsedTime = 12.5f;
  message.m_TimePerNumberOfControlZonesCaptured = {{0, 1, 2}, {3, 4, 5}};
  return message;
}

GameModeMatchInfoMessageData NoTimeLimit() {
  GameModeMatchInfoMessageData message;
  message.m_GameDuration = 0;
  return message;
}

ControlZoneMessageData CapturedZone() {
  ControlZoneMessageData zone;
  zone.m_IsActive = zone.m_ZoneIsCaptured = true;
  zone.m_CurrentState = ZoneStates::Captured;
  zone.m_TeamOwner = 1;
  zone.m_CapturingTeam = 255;
  zone.m_NumberOfPlayers = 3;
  zone.m_ZoneCaptureProgress = 0.5f;
  zone.m_TotalScoreGivenOnZoneTick = 10;
  zone.m_TotalScoreGivenOnZoneCapture = 20;
  zone.m_TotalScoreGivenOnZoneLoss = -5;
  return zone;
}

SimpleProjectileMessageData RestingArrow() {
  SimpleProjectileMessageData arrow;
  arrow.m_PoolID = NetworkedTemplatePoolID::Arrow;
  arrow.m_Position = {1, 2, 3};
  arrow.m_Direction = Vec3::Forward;
  arrow.m_OwnerNetworkID = 2;
  return arrow;
}

SimpleAttackAbilityStateMessageData Swing() {
  SimpleAttackAbilityStateMessageData swing;
  swing.m_AbilityId = 5;
  swing.m_StartTick = 100;
  swing.m_CurrentPhaseContainerIndex = 0;
  swing.m_CurrentPhaseContainerLoopTag = 255;
  swing.m_PhaseContainerTime = 0.1f;
  swing.m_PreviousPhaseContainerTime = 0.08f;
  swing.m_CurrentMovementPhaseIndex = 2;
  swing.m_CurrentAnimationPhaseIndex = 0;
  swing.m_CurrentFeedbackPhaseIndex = 1;
  swing.m_CurrentState = SimpleAttackState::Loop;
  swing.m_CurrentStateStartTick = 90;
  swing.m_AttackId = 7;
  swing.m_CameraAngleDegree = 12.344f;
  return swing;
}

ProtoStateMessageData HealthyPawn() {
  ProtoStateMessageData pawn;
  pawn.m_ProtoNetworkId = 3;
  pawn.m_GameplayAttributes[0] = {100, 0, 100};
  return pawn;
}

const Vector s_vectors[] = {
    // The packer
    {"nothing", [](auto&) {}, 0, "01"},
    {"5 and 3 bits", [](auto& p) { p.Write(5, 0x1F), p.Write(3, 5); }, 8, "BF 01"},
    {"only the lowest bits", [](auto& p) { p.Write(4, 0xFF), p.Write(4, 0); }, 8, "0F 01"},
    {"32 bits from bit 30 on", [](auto& p) { p.Write(30, 0), p.Write(32, 0x80000001); }, 62, "00 00 00 40 00 00 00 60"},
    {"unsigned 127", [](auto& p) { p.WriteUInt(127); }, 8, "7F 01"},
    {"unsigned 128", [](auto& p) { p.WriteUInt(128); }, 16, "80 01 01"},
    {"the largest unsigned", [](auto& p) { p.WriteUInt(0xFFFFFFFF); }, 40, "FF FF FF FF 0F 01"},
    {"0, -1, 1, -2", [](auto& p) { p.WriteInt(0), p.WriteInt(-1), p.WriteInt(1), p.WriteInt(-2); }, 32,
     "00 01 02 03 01"},
    {"the smallest signed", [](auto& p) { p.WriteInt(INT32_MIN); }, 40, "FF FF FF FF 0F 01"},
    {"a float", [](auto& p) { p.WriteFloat(1); }, 32, "00 00 80 3F 01"},
    {"no text", [](auto& p) { p.SerializeString(""); }, 8, "00 01"},
    {"a text", [](auto& p) { p.SerializeString("Zoé"); }, 40, "04 5A 6F C3 A9 01"},

    // The packet
    {"bytes",
     [](auto& p) {
       p.SerializeBytes({7, 8});
     },
     24, "04 07 08 01"},
    {"9 bits", [](auto& p) { p.SerializeByte(3), p.SerializeBool(true); }, 9, "03 03"},
    {"a short", [](auto& p) { p.SerializeShort(-2); }, 16, "FE FF 01"},
    {"a range of one value",
     [](auto& p) {
       p.SerializeInt(5, {5, 5});
     },
     1, "02"},
    {"a range of no value",
     [](auto& p) {
       p.SerializeInt(5, {6, 5});
     },
     0, "01"},
    {"below the range",
     [](auto& p) {
       p.SerializeInt(-7, {-1, 14});
     },
     4, "10"},
    {"0.004", [](auto& p) { p.SerializeFloat(0.004f); }, 1, "02"},
    {"0.01", [](auto& p) { p.SerializeFloat(0.01f); }, 19, "E7 FD 0B"},
    {"700", [](auto& p) { p.SerializeFloat(700); }, 34, "01 00 BC 10 05"},
    {"the common range has no ends: -654", [](auto& p) { p.SerializeFloat(-654); }, 34, "01 00 8E 10 07"},
    {"-653.99", [](auto& p) { p.SerializeFloat(-653.99f); }, 19, "07 00 08"},
    {"700 in a narrower range",
     [](auto& p) {
       p.SerializeFloat(700, {-654, 655, 0.01f});
     },
     18, "A9 FE 07"},
    {"no rotation",
     [](auto& p) {
       Quat none;
       p.SerializeQuaternion(none);
     },
     19, "08 E2 0C"},
    {"an empty list",
     [](auto& p) {
       std::vector<int32_t> none;
       p.SerializeListInt(none);
     },
     8, "00 01"},

    // Players
    {"a look of nothing", [](auto& p) { PlayerCustom().Serialize(p); }, 88, "00 00 00 00 00 00 00 00 00 00 00 01"},
    {"the last body type",
     [](auto& p) {
       PlayerPhysicalAspect aspect{BodyType::SkinnyMale};
       aspect.Serialize(p);
     },
     8, "0A 01"},
    {"the end of a match", [](auto& p) { Write(p, DominationEnd()); }, 215,
     "04 01 FF 6B 11 24 30 10 E2 04 00 08 E2 04 00 84 A9 03 00 02 71 02 00 A1 86 01 80"},
    {"match options", [](auto& p) { Write(p, NoTimeLimit()); }, 59, "06 1B 78 81 B9 FF 0D 08"},

    {"a new spawn record",
     [](auto& p) {
       p.m_Context.m_Tables.m_PawnDescriptors = 12;
       p.m_Context.m_Tables.m_PawnSettings = 30;
       p.m_Context.m_Tables.m_BehaviorData = 7;
       Write(p, SpawnInfoMessageData());
     },
     244, "00 00 40 10 27 00 00 00 00 00 00 FE FF FF FF 1F 00 00 00 00 00 00 00 00 00 00 00 00 00 00 10"},

    // Pawns
    {"a pawn with 100 of 100 health", [](auto& p) { Write(p, HealthyPawn()); }, 94,
     "00 82 38 07 60 44 93 46 34 09 00 40"},
    {"feedback",
     [](auto& p) {
       FeedbackRequest request;
       request.m_RequestSource = FeedbackRequest::Source::Contact;
       request.m_FeedbackTableIdentifier = FeedbackTableIdentifier::NormalSimpleAttackContact;
       request.m_InstigatorNetworkId = 300;
       request.m_RequestType = FeedbackRequestType::VFX;
       request.m_UniqueID = 7;
       request.Serialize(p);
     },
     38, "27 AC 02 E0 41"},
    {"a movement phase",
     [](auto& p) {
       ProtoActionStateMessageData action;
       action.m_RawInputSnapshot.y = 1;
       action.m_SpeedAtStart = 2.5f;
       Write(p, action);
     },
     43, "CD FD 0F CB 01 0C"},
    {"a swing", [](auto& p) { Write(p, Swing()); }, 143, "0A C8 01 00 FF 0B FE 1B F0 DF 40 08 88 36 E0 A0 5C A4"},
    {"an ability with its state",
     [](auto& p) {
       p.m_Context.m_Tables.m_Abilities = {AbilityPoolID::Sprint, AbilityPoolID::Resource};
       AbilityMessageData stamina;
       auto* state = dynamic_cast<ResourceAbilityStateMessageData*>(stamina.SetAbility(1, AbilityPoolID::Resource));
       state->m_CurrentValue = 50;
       Write(p, stamina);
     },
     80, "06 00 04 00 00 00 00 19 60 22 01"},

    // Objects
    {"an inactive zone", [](auto& p) { Write(p, ControlZoneMessageData()); }, 1, "02"},
    {"a captured zone", [](auto& p) { Write(p, CapturedZone()); }, 76, "27 E0 9F 98 3E 05 A2 A0 FD 11"},
    {"an arrow that doesn't fly", [](auto& p) { Write(p, RestingArrow()); }, 89, "C2 DC FF 06 02 38 29 40 82 38 05 02"},
    {"a kill",
     [](auto& p) {
       KillNotification kill;
       kill.m_NotificationId = 7;
       kill.m_KillerId = 3;
       kill.m_TargetId = 4;
       kill.m_Points = 10;
       kill.m_PersonalPointsOnKill = 5;
       kill.m_PersonalPointsOnDeath = -5;
       Write(p, kill);
     },
     48, "0E 03 04 14 0A 09 01"},

    // Commands
    {"no time stamp", [](auto& p) { Write(p, PingMessageData()); }, 1, "02"},
    {"59:58:999",
     [](auto& p) {
       PingMessageData ping;
       ping.m_Timestamp = 3'598'999;
       Write(p, ping);
     },
     23, "CF D7 F7"},
    {"no swipe", [](auto& p) { Write(p, SwipeMessageData()); }, 2, "04"},
    {"no command", [](auto& p) { Write(p, ControlInputMessageData()); }, 82, "04 04 04 04 04 04 04 04 04 04 04"},
    {"a command", [](auto& p) { Write(p, OneCommand()); }, 177,
     "04 04 04 04 04 04 04 04 04 20 07 A4 0D 48 10 A7 81 84 1E 05 41 02 02"},
};

TEST(WireFormatTest, MatchesTheExpectedBytes) {
  for (const Vector& vector : s_vectors) {
    ZanterPacketWriter packet(1);
    vector.m_write(packet);
    EXPECT_EQ(packet.PackedBits(), vector.m_bits) << vector.m_name;
    std::string bytes;
    for (const uint8_t byte : packet.Pack()) bytes += Format(bytes.empty() ? "{0:X2}" : " {0:X2}", byte);
    EXPECT_EQ(bytes, vector.m_bytes) << vector.m_name;
  }
}

}  // namespace
