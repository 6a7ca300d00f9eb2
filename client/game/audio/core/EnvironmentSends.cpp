#include "client/game/audio/core/EnvironmentSends.h"

namespace Tessaryn::Sound {
using namespace Engine;

EnvironmentSends::EnvironmentSends() {
  for (auto* sends : {&m_current.m_zones, &m_previous.m_zones, &m_sends}) sends->reserve(4);
}

void EnvironmentSends::AddZone(uint32_t bus, float amount) {
  auto& zones = m_current.m_zones;
  const auto found = std::ranges::find(zones, SoundId::Of(bus), &SoundSend::m_bus);
  found == zones.end() ? zones.push_back({SoundId::Of(bus), amount}) : void(found->m_amount += amount);
}

bool EnvironmentSends::EndFrame(uint32_t roomBus) {
  m_current.m_room = roomBus;
  const bool hasChanged = HasChanged();
  if (hasChanged) Build();
  m_previous = m_current;
  m_current.m_zones.clear();
  return hasChanged;
}

bool EnvironmentSends::HasChanged() const {
  const auto isSame = [](const SoundSend& a, const SoundSend& b) {
    return a.m_bus == b.m_bus && Abs(a.m_amount - b.m_amount) <= 0.001f;
  };
  return m_current.m_room != m_previous.m_room || m_current.m_main != m_previous.m_main ||
         !std::ranges::equal(m_current.m_zones, m_previous.m_zones, isSame);
}

void EnvironmentSends::Build() {
  m_sends.clear();
  if (m_current.m_room) return m_sends.push_back({SoundId::Of(m_current.m_room), 1});
  float left = 1;
  for (const SoundSend& zone : m_current.m_zones) {
    const float amount = Clamp01(zone.m_amount);
    if (!zone.m_bus || amount <= 0) continue;
    m_sends.push_back({zone.m_bus, amount});
    left -= amount;
  }
  if (left > 0) m_sends.push_back({SoundId::Of(m_current.m_main), left});
}

}  // namespace Tessaryn::Sound
