#pragma once
#include "shared/match/data/ScoreTypes.h"
#include "shared/netcode/codec/ZanterMessageData.h"

#include <algorithm>
#include <vector>

namespace Zanter {

/// One value for each score type, in the order in which the types were added.
class ScoreList {
public:
  struct Score {
    ScoreTypes m_type = ScoreTypes::TotalScore;
    int32_t m_value = 0;
  };

  /// Returns null if the list has no score of this type.
  const int32_t* Find(ScoreTypes type) const {
    const auto found = std::ranges::find(m_scores, type, &Score::m_type);
    return found == m_scores.end() ? nullptr : &found->m_value;
  }
  void Set(ScoreTypes type, int32_t value) {
    const auto found = std::ranges::find(m_scores, type, &Score::m_type);
    found == m_scores.end() ? m_scores.push_back({type, value}) : void(found->m_value = value);
  }
  bool Has(const Score& score) const {
    const int32_t* value = Find(score.m_type);
    return value && *value == score.m_value;
  }
  auto begin() const { return m_scores.begin(); }
  auto end() const { return m_scores.end(); }

  /// Writes the scores for whose type `isSent` returns true.
  template <class F> void Write(ZanterPacketWriter& packet, F isSent) const {
    packet.SerializeByte(std::ranges::count_if(m_scores, isSent, &Score::m_type));
    for (const Score& score : m_scores) {
      if (!isSent(score.m_type)) continue;
      packet.SerializeEnum(score.m_type);
      packet.SerializeInt(score.m_value);
    }
  }
  /// Scores that aren't in the packet keep their values.
  void Read(ZanterPacketReader& packet) {
    uint8_t count = 0;
    packet.SerializeByte(count);
    for (; count > 0 && !packet.HasOverrun(); --count) {
      Score score;
      packet.SerializeEnum(score.m_type);
      packet.SerializeInt(score.m_value);
      if (!packet.HasOverrun()) Set(score.m_type, score.m_value);
    }
  }

private:
  std::vector<Score> m_scores;
};

}  // namespace Zanter
