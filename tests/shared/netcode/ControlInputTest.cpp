#include "shared/netcode/messages/pawn/ControlInputMessageData.h"

#include <gtest/gtest.h>

#include <random>

using namespace Zanter;

namespace {

struct Link {
  ZanterPacketWriter m_writer{250};
  ZanterPacketReader m_reader{250};
  Buffer m_frame;

  void Send(ControlInputMessageData& from, ControlInputMessageData& to) {
    from.Write(m_frame, m_writer);
    ASSERT_TRUE(to.Read(m_frame, m_reader));
    EXPECT_TRUE(m_reader.IsFinished());
  }
};

bool IsNear(Vec3 a, Vec3 b, float precision) {
  return std::abs(a.x - b.x) <= precision && std::abs(a.y - b.y) <= precision && std::abs(a.z - b.z) <= precision;
}

/// The player changes their input from time to time. At the start, there are fewer commands than fit into a message.
TEST(ControlInputTest, CommandsAreReadAsTheyWereWritten) {
  std::mt19937 random(2);
  std::uniform_real_distribution<float> unit(-1, 1);
  ControlInputMessageData sent, received;
  Link link;
  ControlInputClass command;
  command.ResetAll();
  std::vector<ControlInputClass> stored;
  for (int tick = 1; tick <= 200; ++tick) {
    command.m_ClientTick = tick;
    command.m_AckknowledgedServerTick = tick / 3;
    if (random() % 2) command.m_CameraForward = Vec3{unit(random), unit(random), unit(random)}.Normalized();
    if (random() % 4 == 0) command.m_CameraOffset = Vec3{unit(random), unit(random), unit(random)} * 10;
    if (random() % 4 == 0) command.m_RawInput = {unit(random), unit(random)};
    if (random() % 4 == 0) command.m_SwipeEndPoint = {unit(random) * 3, unit(random) * 3};
    if (random() % 4 == 0) command.m_BillboardTargetNetworkID = random() % 2 ? random() % 9 : 0xFFFFFFFF;
    if (random() % 4 == 0) command.FlipModalSwitch();
    command.SetButtonPressed(ButtonType(random() % 12), random() % 2);
    stored.push_back(command);
    // Simulates that the buffer was cleared, so that most slots are empty again.
    if (tick % 50 == 0) stored.erase(stored.begin(), stored.end() - 1);

    for (size_t i = 0; i < 10; ++i) {
      ControlInputClass& slot = sent.m_ControlInputs[9 - i];
      if (i < stored.size()) {
        slot = stored[stored.size() - 1 - i];
      } else {
        slot.m_ClientTick = -1;
      }
    }
    link.Send(sent, received);
    for (size_t i = 0; i < 10; ++i) {
      const ControlInputClass &a = sent.m_ControlInputs[i], &b = received.m_ControlInputs[i];
      ASSERT_EQ(a.m_ClientTick, b.m_ClientTick);
      if (a.m_ClientTick == -1) continue;
      EXPECT_EQ(a.m_AckknowledgedServerTick, b.m_AckknowledgedServerTick);
      EXPECT_EQ(a.m_ButtonStateArray, b.m_ButtonStateArray);
      EXPECT_EQ(a.m_BillboardTargetNetworkID, b.m_BillboardTargetNetworkID);
      EXPECT_EQ(a.m_BillboardLockTargetNetworkID, b.m_BillboardLockTargetNetworkID);
      EXPECT_EQ(a.m_ModalFlipSwitch, b.m_ModalFlipSwitch) << tick;
      EXPECT_TRUE(IsNear(a.m_CameraForward, b.m_CameraForward, 0.0001f));
      EXPECT_TRUE(IsNear(a.m_CameraOffset, b.m_CameraOffset, 0.001f)) << tick;
      EXPECT_NEAR(a.m_RawInput.x, b.m_RawInput.x, 0.0001f);
      EXPECT_NEAR(a.m_SwipeEndPoint.y, b.m_SwipeEndPoint.y, 0.0001f);
    }
  }
}

TEST(ControlInputTest, AnUnchangedCommandTakesTwoBytesAndAHalf) {
  ControlInputMessageData message;
  for (int i = 0; i < 10; ++i) {
    message.m_ControlInputs[size_t(i)].ResetInputs();
    message.m_ControlInputs[size_t(i)].m_ClientTick = 40 + i;
  }
  ZanterPacketWriter packet(250);
  message.SerializeInternal(packet);
  EXPECT_EQ(packet.PackedBits(), 2 + 10 * 20);
}

TEST(ControlInputTest, MergingKeepsPressedButtons) {
  ControlInputClass older, newer;
  older.ResetAll();
  newer.ResetAll();
  older.m_ClientTick = 5;
  older.SetButtonPressed(ButtonType::Attack, true);
  newer.m_ClientTick = 6;
  newer.SetButtonPressed(ClientButtonType::ReplayPause, true);
  newer.m_MoveInput = {0, 1};
  newer.MergeTo(older);
  EXPECT_TRUE(older.IsButtonPressed(ButtonType::Attack) && older.IsButtonPressed(ClientButtonType::ReplayPause));
  EXPECT_TRUE(older.IsMoveInput());
  EXPECT_EQ(older.m_ClientTick, 6);
}

TEST(PingMessageDataTest, MeasuresAcrossAFullHour) {
  using namespace std::chrono_literals;
  const PingMessageData::Date hour = std::chrono::sys_days(std::chrono::year(2024) / 5 / 1) + 13h;
  PingMessageData ping;
  EXPECT_EQ(ping.ToString(), "Invalid");
  ping.Stamp(hour - 20ms);
  EXPECT_EQ(ping.ToString(), "59:59:980");
  EXPECT_DOUBLE_EQ(ping.RoundTrip(hour + 35ms), 55);
  EXPECT_DOUBLE_EQ(ping.RoundTrip(hour - 20ms), 0);
  EXPECT_DOUBLE_EQ(ping.RoundTrip(hour - 25ms), 5) << "the clock was set back";
}

}  // namespace
