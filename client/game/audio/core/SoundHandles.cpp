#include "client/game/audio/core/SoundHandles.h"

#include "client/game/audio/core/SoundController.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "engine/sound/Sounds.h"
#include "engine/type/Schema.h"

#include <unordered_map>

namespace Tessaryn::Sound {
namespace {

std::unordered_map<uint32_t, float> s_globalValues(32);

void SendState(uint32_t group, uint32_t value) {
  if (Sounds* sounds = Zanter::SoundController::SoundEngine()) sounds->SetState(SoundId::Of(group), SoundId::Of(value));
}

}  // namespace

void SoundRTPCValue::Describe(Schema<SoundRTPCValue>& schema) {
  schema.Fields<&SoundRTPCValue::m_RTPC, &SoundRTPCValue::m_Value>();
}

void SoundRTPC::SetValue(const Ref<SoundEmitter>& emitter, float value, int changeDuration) const {
  if (IsValid() && emitter) emitter->SetRTPC(GetID(), value, changeDuration);
}

void SoundRTPC::ResetValue(const Ref<SoundEmitter>& emitter) const {
  if (IsValid() && emitter) emitter->ResetRTPC(GetID());
}

float SoundRTPC::GetValue(const Ref<SoundEmitter>& emitter, float previousValue) const {
  if (!IsValid() || !emitter || !emitter->IsRegistered()) return previousValue;
  return emitter->SoundEngine().GetParameter(m_ID, &emitter->GetNode());
}

void SoundRTPC::SetGlobalValue(float value, int changeDuration) const {
  if (!IsValid()) return;
  const auto [cached, isNew] = s_globalValues.try_emplace(GetID(), value);
  if (!isNew && Abs(cached->second - value) <= Tolerance) return;
  cached->second = value;
  if (Sounds* sounds = Zanter::SoundController::SoundEngine()) sounds->SetParameter(m_ID, value, changeDuration);
}

void SoundRTPC::ResetGlobalValue() const {
  if (!s_globalValues.erase(GetID())) return;
  if (Sounds* sounds = Zanter::SoundController::SoundEngine()) sounds->ResetParameter(m_ID);
}

float SoundRTPC::GetGlobalValue(float previousValue) const {
  const Sounds* sounds = Zanter::SoundController::SoundEngine();
  return IsValid() && sounds ? sounds->GetParameter(m_ID) : previousValue;
}

void SoundRTPC::SendGlobalValues() {
  for (const auto& [id, value] : s_globalValues) {
    Zanter::SoundController::SoundEngine()->SetParameter(SoundId::Of(id), value);
  }
}

void SoundRTPC::ForgetGlobalValues() { s_globalValues.clear(); }

void SoundSwitch::SetSwitch(const Ref<SoundEmitter>& emitter) const {
  if (IsValid() && emitter) emitter->SetSwitch(GetGroupID(), GetID());
}

void SoundState::SetState() const {
  if (IsValid()) SendState(GetGroupID(), GetID());
}

void SoundStateGroup::ResetState() const {
  if (IsValid()) SendState(GetID(), 0);
}

}  // namespace Tessaryn::Sound
