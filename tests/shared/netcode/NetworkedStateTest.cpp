#include "shared/netcode/messages/match/ControlZoneMessageData.h"
#include "shared/netcode/messages/projectiles/BoomerangProjectileMessageData.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

/// The state of an object on the server, its copy on a client, and the events that the client's object receives.
template <class T> class Replica {
public:
  Replica() {
    m_state.m_StateActivatedEvent.Add(Bind(this, [this](const T&) { m_heard += "activated "; }));
    m_state.m_StateDeactivatedEvent.Add(Bind(this, [this] { m_heard += "deactivated "; }));
    if constexpr (requires { m_state.m_StateReceivedEvent; }) {
      m_state.m_StateReceivedEvent.Add(Bind(this, [this](const T&) { m_heard += "received "; }));
    } else {
      m_state.m_StateInterpolatedEvent.Add(Bind(this, [this](const T&) { m_heard += "interpolated "; }));
    }
  }

  std::string Send(T server, int32_t tick = 0, size_t cut = 0) {
    ZanterPacketWriter writer(50);
    server.Serialize(writer);
    if (cut) writer.RewindTo(int(cut));
    ZanterPacketReader reader(50);
    reader.Unpack(writer.Pack());
    m_serializer->Serialize(reader, tick);
    return std::exchange(m_heard, {});
  }
  std::string Show(int32_t tick, float fraction) {
    GameTime time(60);
    time.SetTime(tick, fraction / 60);
    dynamic_cast<IInterpolatedNetworkedStateSerializer&>(*m_serializer).Interpolate(time);
    return std::exchange(m_heard, {});
  }

  T m_state;

private:
  std::string m_heard;
  std::unique_ptr<INetworkedStateSerializer> m_serializer = m_state.CreateStateSerializer();
};

TEST(NetworkedStateTest, RaisesEventsForChanges) {
  Replica<ControlZoneMessageData> zone;
  ControlZoneMessageData server;
  EXPECT_EQ(zone.Send(server), "");
  server.m_IsActive = true;
  server.m_TeamOwner = 2;
  server.m_ZoneCaptureProgress = 0.0004f;
  server.m_TotalScoreGivenOnZoneTick = 2000;
  EXPECT_EQ(zone.Send(server), "activated received ");
  EXPECT_EQ(zone.m_state.m_TeamOwner, 2);
  EXPECT_EQ(zone.m_state.m_ZoneCaptureProgress, 0);
  EXPECT_EQ(zone.m_state.m_TotalScoreGivenOnZoneTick, 1024);
  EXPECT_EQ(zone.Send(server), "received ");

  server.m_TeamOwner = 3;
  EXPECT_EQ(zone.Send(server, 0, 20), "") << "the data ended too soon";
  EXPECT_EQ(zone.m_state.m_TeamOwner, 2);

  server.m_IsActive = false;
  EXPECT_EQ(zone.Send(server), "deactivated ");
  EXPECT_EQ(zone.m_state.m_TeamOwner, 2) << "an inactive state tells nothing else";
}

TEST(NetworkedStateTest, InterpolatesBetweenTwoValues) {
  Replica<BoomerangProjectileMessageData> sword;
  EXPECT_EQ(sword.Show(5, 0), "") << "nothing has come yet";
  BoomerangProjectileMessageData server;
  sword.Send(server, 10);
  server.m_IsActive = true;
  server.m_Position = {1, 0, 0};
  sword.Send(server, 12);
  server.m_Position = {3, 0, 0};
  server.m_ProjectileState = BoomerangState::Recall;
  sword.Send(server, 14);
  server.m_IsActive = false;
  sword.Send(server, 16);

  EXPECT_EQ(sword.Show(11, 0), "activated interpolated ") << "it appears with its first value";
  EXPECT_NEAR(sword.m_state.m_Position.x, 1, 0.01f);
  EXPECT_EQ(sword.Show(12, 0.5f), "interpolated ");
  EXPECT_NEAR(sword.m_state.m_Position.x, 1.5f, 0.01f);
  EXPECT_EQ(sword.m_state.m_ProjectileState, BoomerangState::Recall);
  EXPECT_EQ(sword.Show(15, 0), "deactivated ");
  EXPECT_EQ(sword.Show(20, 0), "");
}

TEST(NetworkedStateTest, KeepsTheLastValueWithoutNewStates) {
  Replica<BoomerangProjectileMessageData> sword;
  BoomerangProjectileMessageData server;
  server.m_IsActive = true;
  server.m_Position = {7, 0, 0};
  sword.Send(server, 10);
  EXPECT_EQ(sword.Show(30, 0), "activated interpolated ");
  EXPECT_EQ(sword.Show(31, 0), "interpolated ");
  EXPECT_NEAR(sword.m_state.m_Position.x, 7, 0.01f);
}

}  // namespace
