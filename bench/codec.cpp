// The message of bench/peers/message.h in our own wire format, to be compared with bench/peers/pack.cpp, and the
// largest snapshot of a match with nine players, as a whole and in parts. The measured code must not allocate memory.
#include "bench/CountAllocations.h"
#include "bench/peers/message.h"
#include "shared/netcode/messages/match/GameStateMessageData.h"
#include "shared/netcode/replication/NetworkNotificationManager.h"
#include "tests/shared/netcode/AllMessages.h"
#include "tests/shared/netcode/RandomPacket.h"

#include <benchmark/benchmark.h>

#include <cmath>

using namespace Zanter;

namespace {

struct HundredFields : Zanter::Message<HundredFields> {
  ::Message m = sampleMessage();

  template <class Packet> void SerializeInternal(Packet& packet) {
    static constexpr CompressorInt tiny{0, 15}, mid{-512, 511}, big{0, 1'000'000}, length{0, 15};
    static constexpr CompressorFloat pos{-256, 256, 0.01f};
    for (bool* v = m.flag; v < m.flag + 14; v += 7) packet.SerializeBools(v[0], v[1], v[2], v[3], v[4], v[5], v[6]);
    packet.SerializeBools(m.flag[14], m.flag[15], m.flag[16], m.flag[17], m.flag[18], m.flag[19]);
    All(m.tiny, [&](auto&... v) { packet.SerializeInts(tiny, v...); });
    All(m.mid, [&](auto&... v) { packet.SerializeInts(mid, v...); });
    All(m.big, [&](auto&... v) { packet.SerializeInts(big, v...); });
    All(m.pos, [&](auto&... v) { Values(packet, pos, v...); });
    Plain(packet, m.raw);
    Plain(packet, m.id);
    auto size = int32_t(Packet::IsWriter ? std::strlen(m.name) : 0);
    packet.SerializeInt(size, length);
    Text(packet, m.name, size_t(size));
    Plain(packet, m.blob);
  }

  /// Passes all elements of an array to one call.
  template <class T, size_t N, class F> static void All(T (&array)[N], F f) {
    [&]<size_t... I>(std::index_sequence<I...>) { f(array[I]...); }
    (std::make_index_sequence<N>());
  }
  template <class... T> static void Values(ZanterPacketWriter& packet, const CompressorFloat& range, T&... values) {
    WriteValues(packet, range, values...);
  }
  template <class... T> static void Values(ZanterPacketReader& packet, const CompressorFloat& range, T&... values) {
    if (!ReadValues(packet, range, values...)) packet.SetOverrun();
  }
  template <class T> static void Plain(ZanterPacketWriter& packet, T& field) {
    for (size_t i = 0; i < sizeof(T); i += 8) {
      uint64_t eight;
      std::memcpy(&eight, reinterpret_cast<char*>(&field) + i, 8);
      packet.Put(64, eight);
    }
  }
  template <class T> static void Plain(ZanterPacketReader& packet, T& field) {
    for (size_t i = 0; i < sizeof(T); i += 8) {
      const uint64_t eight = packet.Take(64);
      std::memcpy(reinterpret_cast<char*>(&field) + i, &eight, 8);
    }
  }
  static void Text(ZanterPacketWriter& packet, char* text, size_t size) {
    packet.WriteBytes({reinterpret_cast<uint8_t*>(text), size});
  }
  static void Text(ZanterPacketReader& packet, char* text, size_t size) {
    packet.ReadBytes({reinterpret_cast<uint8_t*>(text), size});
    text[size] = 0;
  }
};

void HundredFields_Write(benchmark::State& state) {
  HundredFields message;
  ZanterPacketWriter packet(250);
  for (auto _ : state) {
    benchmark::DoNotOptimize(&message);
    benchmark::ClobberMemory();
    packet.Clear();
    message.SerializeInternal(packet);
    benchmark::ClobberMemory();
  }
  state.counters["bytes"] = packet.PackedBytes();
}
BENCHMARK(HundredFields_Write);

void HundredFields_Read(benchmark::State& state) {
  HundredFields sent, got;
  ZanterPacketWriter writer(250);
  ZanterPacketReader reader(250);
  Buffer frame;
  sent.Write(frame, writer);
  reader.Unpack(frame);
  got.m = {};
  for (auto _ : state) {
    benchmark::ClobberMemory();
    reader.SetReadPos(0);
    got.SerializeInternal(reader);
    if (reader.HasOverrun()) return state.SkipWithError("unreadable");
    benchmark::DoNotOptimize(&got);
    benchmark::ClobberMemory();
  }
  const ::Message &a = sent.m, &b = got.m;
  const bool isSame = a.id[1] == b.id[1] && a.big[9] == b.big[9] && !std::strcmp(a.name, b.name) &&
                      std::abs(a.pos[19] - b.pos[19]) < 0.006f && !std::memcmp(a.blob, b.blob, sizeof a.blob) &&
                      !std::memcmp(a.tiny, b.tiny, sizeof a.tiny);
  if (!isSame) state.SkipWithError("not the same message");
}
BENCHMARK(HundredFields_Read);

/// Client and server of a match with nine players in which every part of a snapshot is used.
class Match final : ISnapshotReceiver {
public:
  Match() {
    CodecContext context;
    context.m_Positions = PositionRanges(Bounds{{-50, -5, -50}, {50, 25, 50}});
    context.m_Tables = {12, 30, 40, 7, std::vector<AbilityPoolID>(60, AbilityPoolID::RangedAttack)};
    m_writer.m_Context = m_reader.m_Context = context;

    RandomPacket random(1, context);
    for (auto& state : m_zones) Activate(state, random);
    for (auto& state : m_arrows) Activate(state, random);
    for (auto& state : m_areas) Activate(state, random);
    for (auto& kill : m_kills) {
      kill.SerializeInternal(random);
      m_notifications.push_back(&kill);
    }
    for (auto& pawn : m_pawns) {
      pawn.SerializeInternal(random);
      Fill(pawn.m_CommonStateData, random);
      pawn.m_HasAnimatingAbility = true;
      Fill(pawn.m_AnimatingAbility, random);
    }
    m_local.SerializeInternal(random);
    Fill(m_local.m_CommonStateData, random);
    m_local.m_ActiveAbilitiesCount = m_local.m_ActiveCooldownsCount =
        ProtoStateLocalMessageData::MaxConcurrentAbilities;
    for (auto& ability : m_local.m_Abilities) Fill(ability, random);
    for (auto& cooldown : m_local.m_Cooldowns) cooldown.SerializeInternal(random);
    m_state.m_PingFromServer.Stamp({});
    m_state.m_PongForClient.Stamp({});
    for (uint32_t id = 1; id <= 9; ++id) m_state.m_RespawnMessageData.m_RespawnInfo.push_back({id, 1.5f});
  }

  // These functions read or write one part of the snapshot, depending on the type of packet.
  template <class Packet> void Snapshot(Packet& packet) {
    if constexpr (Packet::IsWriter) {
      m_state.Write(packet, 1234, {m_pawns, m_token, m_objects, m_notifications});
    } else {
      const int32_t tick = GameStateMessageData::ReadServerTick(packet);
      if (m_state.ReadLocalState(packet, tick)) m_state.ReadAndApplyState(packet, *this);
    }
  }
  template <class Packet> void LocalPawn(Packet& packet) { m_local.SerializeInternal(packet); }
  template <class Packet> void LocalAbilities(Packet& packet) {
    for (auto& ability : m_local.m_Abilities) ability.SerializeInternal(packet);
  }
  template <class Packet> void LocalCooldowns(Packet& packet) {
    for (auto& cooldown : m_local.m_Cooldowns) cooldown.SerializeInternal(packet);
  }
  template <class Packet> void RemotePawn(Packet& packet) { m_pawns[0].SerializeInternal(packet); }
  template <class Packet> void Pose(Packet& packet) {
    packet.SerializePosition(m_local.m_CommonStateData.m_Position);
    packet.SerializeQuaternion(m_local.m_CommonStateData.m_Rotation);
  }
  template <class Packet> void Attributes(Packet& packet) {
    for (auto& attribute : m_local.m_CommonStateData.m_GameplayAttributes) attribute.Serialize(packet);
  }
  template <class Packet> void Feedback(Packet& packet) {
    for (auto& request : m_local.m_CommonStateData.m_FeedbackRequests) request.Serialize(packet);
  }
  template <class Packet> void Respawns(Packet& packet) { m_state.m_RespawnMessageData.SerializeInternal(packet); }
  template <class Packet> void Zone(Packet& packet) { m_zones[0].SerializeInternal(packet); }
  template <class Packet> void Arrow(Packet& packet) { m_arrows[0].SerializeInternal(packet); }
  template <class Packet> void Kill(Packet& packet) { m_kills[0].SerializeInternal(packet); }

  ZanterPacketWriter m_writer{1000};
  ZanterPacketReader m_reader{1000};

private:
  template <class T> void Activate(T& state, RandomPacket& random) {
    state.m_IsActive = true;
    state.OnSerialize(random);
    m_objects.push_back(&state);
  }
  static void Fill(ProtoStateMessageData& pawn, RandomPacket& random) {
    pawn.m_ActiveFeedbackRequests = ProtoStateMessageData::MaxFeedbackRequests;
    for (auto& request : pawn.m_FeedbackRequests) request.Serialize(random);
  }
  static void Fill(AbilityMessageData& ability, RandomPacket& random) {
    dynamic_cast<RangedAttackAbilityStateMessageData*>(ability.SetAbility(7, AbilityPoolID::RangedAttack))
        ->SerializeInternal(random);
  }

  void ReceiveProtoStateMessageData(const ProtoStateRemoteMessageData&) override {}
  void ReadToken(ZanterPacketReader& packet) override { m_token.Serialize(packet); }
  void ApplyState(const RespawnMessageData&) override {}
  bool AreManagersInitialized() const override { return true; }
  void ReadAndApplyNetworkObjectMessageData(ZanterPacketReader& packet) override {
    for (INetworkedState* object : m_objects) object->Serialize(packet);
  }
  void ReadAndApplyNetworkNotifications(ZanterPacketReader& packet) override {
    m_notificationManager.ReceiveNotifications(packet);
  }

  GameStateMessageData m_state;
  ProtoStateLocalMessageData& m_local = m_state.m_ProtoStateLocalMessageData;
  std::array<ProtoStateRemoteMessageData, 8> m_pawns;
  WorkshopMessageData m_token;
  std::array<ControlZoneMessageData, 5> m_zones;
  std::array<SimpleProjectileMessageData, 30> m_arrows;
  std::array<AoEZoneProjectileMessageData, 30> m_areas;
  std::array<KillNotification, 8> m_kills;
  std::vector<INetworkedState*> m_objects;
  std::vector<INetworkNotification*> m_notifications;
  NetworkNotificationManager m_notificationManager;
};

template <class F> void Write(benchmark::State& state, F part) {
  Match match;
  part(match, match.m_writer);
  const int64_t before = s_allocations;
  for (auto _ : state) {
    match.m_writer.Clear();
    part(match, match.m_writer);
    benchmark::ClobberMemory();
  }
  if (s_allocations != before) state.SkipWithError("it allocates");
  state.counters["bytes"] = match.m_writer.PackedBits() / 8.0;
}
template <class F> void Read(benchmark::State& state, F part) {
  Match match;
  part(match, match.m_writer);
  match.m_reader.Unpack(match.m_writer.Pack());
  part(match, match.m_reader);
  const int64_t before = s_allocations;
  for (auto _ : state) {
    match.m_reader.SetReadPos(0);
    part(match, match.m_reader);
    benchmark::ClobberMemory();
  }
  if (s_allocations != before) state.SkipWithError("it allocates");
  if (!match.m_reader.IsFinished() || match.m_reader.HasOverrun()) state.SkipWithError("unreadable");
}

#define PART(Name)                                                                        \
  BENCHMARK_CAPTURE(Write, Name, [](Match& match, auto& packet) { match.Name(packet); }); \
  BENCHMARK_CAPTURE(Read, Name, [](Match& match, auto& packet) { match.Name(packet); })
PART(Snapshot);
PART(LocalPawn);
PART(LocalAbilities);
PART(LocalCooldowns);
PART(RemotePawn);
PART(Pose);
PART(Attributes);
PART(Feedback);
PART(Respawns);
PART(Zone);
PART(Arrow);
PART(Kill);

}  // namespace

BENCHMARK_MAIN();
