#include "client/game/match/legacy/SpeedStats.h"

#include "client/game/match/legacy/PlayerBHV.h"

#include <numeric>

namespace Zanter {

void SpeedStats::Start(const Ref<PlayerBHV>& player, int32_t maxGameLength) {
  if (maxGameLength == std::numeric_limits<int32_t>::max()) return;
  *this = {};
  m_maxSamples = size_t(std::max(maxGameLength, 0));
  m_samples.reserve(m_maxSamples);
  m_player = player;
  m_isStarted = true;
}

void SpeedStats::Update(float frameTime) {
  if (!m_isStarted || !m_player) return;
  const float speed = m_player->GetVelocity().Length() * 3.6f;
  m_min = std::min(m_min, speed);
  m_max = std::max(m_max, speed);
  m_sinceSample += frameTime;
  if (m_sinceSample < 1 || m_samples.size() >= m_maxSamples) return;
  m_samples.push_back(speed);
  m_sinceSample -= 1;
}

float SpeedStats::GameAvg() const {
  return std::accumulate(m_samples.begin(), m_samples.end(), 0.0f) / float(m_samples.size());
}

float SpeedStats::STDDev() const {
  const float mean = GameAvg();
  float squares = 0;
  for (const float sample : m_samples) squares += (sample - mean) * (sample - mean);
  return std::sqrt(squares / float(m_samples.size()));
}

}  // namespace Zanter
