#pragma once
#include "shared/netcode/messages/match/GameStateMessageData.h"
#include "shared/netcode/replication/ContentTables.h"
#include "shared/netcode/replication/NetworkNotificationManager.h"
#include "tests/common/ServerContent.h"
#include "tests/shared/abilities/AbilityFixture.h"
#include "tests/shared/netcode/AllMessages.h"

#include <cstdio>
#include <cstdlib>
#include <deque>

/// Skaters of all characters that accept every state from the network. Each exists as the player's own skater and as
/// another player's.
class GullibleSkaters {
public:
  GullibleSkaters() {
    const Zanter::PawnUtils tables = GameTables(m_content);
    for (const auto& character : tables.m_PawnDescriptors) {
      m_local.emplace_back(AbilityFixture::Role::Predicted, tables, character->m_PawnWeaponClass);
      m_remote.emplace_back(AbilityFixture::Role::Remote, tables, character->m_PawnWeaponClass);
    }
    m_rollback.ReportRollback();
  }
  const Zanter::TableSizes& Sizes() const { return m_tables.Sizes(); }

  // Applies a state. Returns false if any skater is in an invalid state a few ticks later.
  bool Apply(const Zanter::ProtoStateLocalMessageData& state) {
    return Play(m_local, [&](AbilityFixture& skater) { skater.System().LoadProtoState(state, 1, m_rollback); });
  }
  bool Apply(const Zanter::ProtoStateRemoteMessageData& state) {
    return Play(m_remote, [&](AbilityFixture& skater) { skater.System().LoadProtoState(state, 1); });
  }

private:
  /// The skaters are reset afterwards, so that the result of an input doesn't depend on earlier ones.
  template <class Load> static bool Play(std::deque<AbilityFixture>& skaters, Load load) {
    return std::ranges::all_of(skaters, [&](AbilityFixture& skater) {
      for (int round = 0; round < 2; ++round) {  // in the second round, abilities are already running
        load(skater);
        skater.Tick(3);
      }
      const bool isFinite = skater.m_pawn->GetNode().WorldPose().IsFinite();
      skater.System().SetShouldCancellAll(true);
      skater.Tick(2);
      skater.System().SetShouldCancellAll(false);
      skater.m_pawn->GetNode().SetWorldPose({});
      return isFinite && skater.System().ActiveAbilityCount() == 0;
    });
  }

  ServerContent m_content;
  const Zanter::ContentTables m_tables{m_content};
  std::deque<AbilityFixture> m_local, m_remote;
  Zanter::PawnPredictionContext m_rollback;
};

/// Simulates a hostile peer: its frames are read as every type of message. Messages that can be read must be the same
/// after writing and reading them back. With the game's own tables, states of pawns are also applied to skaters.
class MessageTrial final : Zanter::ISnapshotReceiver {
public:
  static constexpr uint8_t GameTablesBit = 4;

  /// The first byte selects the message. The second byte selects the settings that both peers use.
  void Run(Zanter::Bytes input) {
    if (input.size() < 2) return;
    const size_t kind = input[0];
    m_writer.m_Context = m_reader.m_Context = Context(input[1]);
    m_hasGameTables = input[1] & GameTablesBit;
    if (m_hasGameTables) m_writer.m_Context.m_Tables = m_reader.m_Context.m_Tables = m_skaters.Sizes();
    const Zanter::Bytes frame = input.subspan(2);
    size_t i = 0;
    AllMessages::Each([&]<class T>(std::type_identity<T>) {
      if (i++ == kind) TryMessage<T>(frame);
    });
    if (i == kind) TrySnapshot(frame);
  }

  static Zanter::CodecContext Context(uint8_t choice) {
    using enum Zanter::AbilityPoolID;
    Zanter::CodecContext context;
    if (choice & 1) context.m_Positions = Zanter::PositionRanges({{-50, -5, -50}, {50, 25, 50}});
    context.m_DebugData = choice & 2;
    context.m_Tables = {
        12,
        30,
        40,
        7,
        {SimpleAttack, Toggle, HitReaction, Basic, Sprint, RangedAttack, Resource, Teleport, Death, Invalid}};
    return context;
  }

private:
  template <class T> void TryMessage(Zanter::Bytes frame) {
    T message, again;
    // These messages depend on the snapshot around them, which contains the positions of their sections.
    if constexpr (requires { message.m_Sections; })
      m_writer.m_Context.m_DebugData = m_reader.m_Context.m_DebugData = false;
    if (!message.Read(frame, m_reader)) return;
    if constexpr (requires { m_skaters.Apply(message); }) Play(message);
    // Numbers close to 0 are written as 0, so only messages that were written twice stay the same.
    Zanter::Buffer first, second;
    message.Write(first, m_writer);
    Require(message.Read(first, m_reader) && m_reader.IsFinished(), "what was written can't be read");
    message.Write(first, m_writer);
    Require(again.Read(first, m_reader), "what was written twice can't be read");
    again.Write(second, m_writer);
    // The times in this message have more steps than a float can represent, so the last digit may change every time.
    const bool hasLongTimes = std::is_same_v<T, Zanter::MatchEndDominationMessageData>;
    Require(first == second || hasLongTimes, "it reads back differently");
  }

  void TrySnapshot(Zanter::Bytes frame) {
    m_reader.Unpack(frame);
    const int32_t tick = Zanter::GameStateMessageData::ReadServerTick(m_reader);
    m_hasBroken = false;
    if (m_snapshot.ReadLocalState(m_reader, tick)) {
      m_snapshot.m_ProtoStateLocalMessageData.CopyTo(m_copy);
      Check();
      Play(m_snapshot.m_ProtoStateLocalMessageData);
      m_snapshot.ReadAndApplyState(m_reader, *this);
    }
    Require(!m_hasBroken, "something broken was handed out");
  }

  void ReceiveProtoStateMessageData(const Zanter::ProtoStateRemoteMessageData& other) override {
    Check();
    Play(other);
  }
  void ReadToken(Zanter::ZanterPacketReader& packet) override { m_token.Serialize(packet); }
  void ApplyState(const Zanter::RespawnMessageData&) override { Check(); }
  bool AreManagersInitialized() const override { return true; }
  void ReadAndApplyNetworkObjectMessageData(Zanter::ZanterPacketReader& packet) override {
    m_zones->Serialize(packet, 1);
  }
  void ReadAndApplyNetworkNotifications(Zanter::ZanterPacketReader& packet) override {
    m_notifications.ReceiveNotifications(packet);
  }
  template <class State> void Play(const State& state) {
    if (m_hasGameTables) Require(m_skaters.Apply(state), "a pawn's state has broken the pawn");
  }
  void Check() { m_hasBroken |= m_reader.HasOverrun(); }

  static void Require(bool holds, const char* what) {
    if (holds) return;
    std::fprintf(stderr, "%s\n", what);
    std::abort();
  }

  Zanter::ZanterPacketWriter m_writer{250};
  Zanter::ZanterPacketReader m_reader{250};
  Zanter::GameStateMessageData m_snapshot;
  Zanter::ProtoStateLocalMessageData m_copy;
  Zanter::WorkshopMessageData m_token;
  Zanter::ControlZoneMessageData m_zone;
  std::unique_ptr<Zanter::INetworkedStateSerializer> m_zones = m_zone.CreateStateSerializer();
  Zanter::NetworkNotificationManager m_notifications;
  GullibleSkaters m_skaters;
  bool m_hasBroken = false, m_hasGameTables = false;
};
