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

/// Skaters of the game's own characters, who believe what they are told: each as the player's own and as somebody else.
class GullibleSkaters {
public:
  GullibleSkaters() {
    const Zanter::PawnUtils tables = GameTables(m_content);
    for (const auto& character : tables.m_PawnDescriptors) {
      m_own.emplace_back(AbilityFixture::Role::Predicted, tables, character->m_PawnWeaponClass);
      m_others.emplace_back(AbilityFixture::Role::Remote, tables, character->m_PawnWeaponClass);
    }
    m_rollback.ReportRollback();
  }
  const Zanter::TableSizes& Sizes() const { return m_tables.Sizes(); }

  // False when one of them isn't sound a few ticks later.
  bool Tell(const Zanter::ProtoStateLocalMessageData& state) {
    return Play(m_own, [&](AbilityFixture& skater) { skater.System().LoadProtoState(state, 1, m_rollback); });
  }
  bool Tell(const Zanter::ProtoStateRemoteMessageData& state) {
    return Play(m_others, [&](AbilityFixture& skater) { skater.System().LoadProtoState(state, 1); });
  }

private:
  /// Afterwards they are as they were, so that each input stands alone.
  template <class Load> static bool Play(std::deque<AbilityFixture>& skaters, Load load) {
    return std::ranges::all_of(skaters, [&](AbilityFixture& skater) {
      for (int round = 0; round < 2; ++round) {  // the second finds the abilities running
        load(skater);
        skater.Tick(3);
      }
      const bool isSomewhere = skater.m_pawn->GetNode().WorldPose().IsFinite();
      skater.System().SetShouldCancellAll(true);
      skater.Tick(2);
      skater.System().SetShouldCancellAll(false);
      skater.m_pawn->GetNode().SetWorldPose({});
      return isSomewhere && skater.System().ActiveAbilityCount() == 0;
    });
  }

  ServerContent m_content;
  const Zanter::ContentTables m_tables{m_content};
  std::deque<AbilityFixture> m_own, m_others;
  Zanter::PawnPredictionContext m_rollback;
};

/// What a hostile peer can do to the codec: its frames are read as every message there is. What was read can be
/// written, and reads back the same. With the game's own tables, the states of pawns are also played.
class MessageTrial final : Zanter::ISnapshotReceiver {
public:
  static constexpr uint8_t GameTablesBit = 4;

  /// The first byte chooses the message, the second what both ends have agreed on.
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
    // Where the sections of a pawn's state begin is told by the snapshot around it.
    if constexpr (requires { message.m_Sections; })
      m_writer.m_Context.m_DebugData = m_reader.m_Context.m_DebugData = false;
    if (!message.Read(frame, m_reader)) return;
    if constexpr (requires { m_skaters.Tell(message); }) Play(message);
    // Numbers near 0 become 0 when they are written, so only what was written twice stays as it is.
    Zanter::Buffer first, second;
    message.Write(first, m_writer);
    Require(message.Read(first, m_reader) && m_reader.IsFinished(), "what was written can't be read");
    message.Write(first, m_writer);
    Require(again.Read(first, m_reader), "what was written twice can't be read");
    again.Write(second, m_writer);
    // The times of a match's end have more steps than a float, so the last digit may change every time.
    const bool hasLongTimes = std::is_same_v<T, Zanter::MatchEndDominationMessageData>;
    Require(first == second || hasLongTimes, "it reads back differently");
  }

  void TrySnapshot(Zanter::Bytes frame) {
    m_reader.Unpack(frame);
    const int32_t tick = Zanter::GameStateMessageData::ReadServerTick(m_reader);
    m_hasBroken = false;
    if (m_snapshot.ReadOwnState(m_reader, tick)) {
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
    if (m_hasGameTables) Require(m_skaters.Tell(state), "a pawn's state has broken the pawn");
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
