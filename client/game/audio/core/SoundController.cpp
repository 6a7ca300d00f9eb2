#include "client/game/audio/core/SoundController.h"

#include "client/game/audio/core/SoundObjects.h"
#include "client/game/audio/spatial/Obstruction.h"
#include "client/game/audio/spatial/SpatialAudio.h"
#include "engine/render/Camera.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

using Tessaryn::Sound::BoundedRegistry;

constinit BoundedRegistry<SoundController::SoundEmitter, SoundController::SOUND_EMITTERS_LIMIT>
    SoundController::s_registeredDynamicEmitters(&SoundEmitter::m_dynamicSlot),
    SoundController::s_registeredEnvironmentEmitters(&SoundEmitter::m_environmentSlot);
constinit BoundedRegistry<SoundController::SoundEmitterObject, SoundController::EMITTER_OBJECTS_LIMIT>
    SoundController::s_registeredSoundEmitterObjects(&SoundEmitterObject::m_slot);

void SoundControllerData::Describe(Schema<SoundControllerData>& schema) {
  using T = SoundControllerData;
  schema.Fields<&T::m_VolumeMainRTPC, &T::m_VolumeAmbianceRTPC, &T::m_VolumeMusicRTPC, &T::m_VolumeVoiceRTPC,
                &T::m_VolumeSFXRTPC>();
}

void SoundController::Describe(Schema<SoundController>& schema) { schema.Fields<&SoundController::m_data>(); }

void SoundController::Initialize() {
  s_registeredSoundRtpcValueProviders.reserve(RTPC_VALUE_PROVIDERS_LIST_CAPACITY);
  s_spatialAudioEmitterRefreshList.reserve(SPATIAL_EMITTER_LIST_CAPACITY);
  Node* listener = GetNode().AddChild("DefaultListener");
  m_defaultEmitter = listener->Add<SoundEmitter>();
  m_defaultEmitter->m_positionHandledExternally = true;
  m_spatialListener = listener->Add<Tessaryn::Sound::SpatialAudioListener>();
  SoundEngine()->SetListener(listener);
  Tessaryn::Sound::SoundRTPC::SendGlobalValues();
}

void SoundController::Shutdown() {
  if (m_defaultEmitter) std::exchange(m_defaultEmitter, {})->Shutdown();
  Tessaryn::Sound::SoundRTPC::ForgetGlobalValues();
}

Sounds* SoundController::SoundEngine() {
  const Ref<SoundEmitter> emitter = DefaultEmitter();
  return emitter && emitter->IsRegistered() ? &emitter->SoundEngine() : nullptr;
}

void SoundController::RestartSequence() {
  if (Sounds* sounds = SoundEngine()) sounds->StopAll();
}

void SoundController::SetListenerFollower(const Ref<Camera>& camera) {
  if (Instance) Instance->m_listenerCam = camera;
}

// Called in each frame

/// Ambient zones add their sends in UpdateEmitterObjects, which therefore comes before UpdateAux.
void SoundController::OnUpdate() {
  if (!m_defaultEmitter) return;
  UpdateListener();
  m_spatialListener->UpdateRooms();
  UpdateRtpcValueProviders();
  UpdateEmitterObjects();
  UpdateDynamicEmitters();
  UpdateSpatialEmitters();
  UpdateObstructions();
  UpdateAux();
}

void SoundController::UpdateListener() {
  if (!m_listenerCam) return;
  const Pose pose = m_listenerCam->GetNode().WorldPose();
  const Vec3 forward = pose.m_rotation * Vec3::Forward, up = pose.m_rotation * Vec3::Up;
  if (pose.m_position == m_listenerPosition && forward == m_listenerForward && up == m_listenerUp) return;
  m_listenerPosition = pose.m_position;
  m_listenerForward = forward;
  m_listenerUp = up;
  Node& listener = m_defaultEmitter->GetNode();
  listener.SetPosition(m_listenerPosition);
  SoundEngine()->SetPose(&listener, m_listenerPosition, forward, up);
}

void SoundController::UpdateRtpcValueProviders() {
  for (const Ref<SoundRtpcValueProvider>& provider : s_registeredSoundRtpcValueProviders) provider->OnUpdate();
}

void SoundController::UpdateEmitterObjects() {
  s_registeredSoundEmitterObjects.Each([](SoundEmitterObject& object) { object.Tick(); });
}

void SoundController::UpdateDynamicEmitters() {
  s_registeredDynamicEmitters.Each([](SoundEmitter& emitter) {
    if (emitter.IsPlaying() || emitter.ShouldAlwaysUpdatePosition()) emitter.UpdatePosition();
  });
}

void SoundController::UpdateSpatialEmitters() {
  for (const Ref<SpatialAudioEmitter>& emitter : s_spatialAudioEmitterRefreshList) {
    if (emitter) emitter->DelayedRefresh();
  }
  s_spatialAudioEmitterRefreshList.clear();
}

void SoundController::UpdateObstructions() {
  constexpr int FadeMs = 150;
  constexpr int GroupCount = 6;  // each emitter is checked once in this number of frames
  m_obstructionGroup = (m_obstructionGroup + 1) % GroupCount;
  s_registeredEnvironmentEmitters.Each([&](SoundEmitter& emitter) {
    if (emitter.m_environmentSlot % GroupCount == m_obstructionGroup && emitter.IsPlaying())
      Tessaryn::Sound::UpdateObstruction(emitter, FadeMs);
  });
}

// Reverb

void SoundController::UpdateAux() {
  const Ref<SoundRoom> room = m_enteredRooms.empty() ? nullptr : m_enteredRooms.front();
  if (!m_sends.EndFrame(room ? room->ReverbAuxBus().GetID() : 0)) return;
  m_auxLastUpdateTime = GetWorld().GetTime().Total();
  s_registeredEnvironmentEmitters.Each([&](SoundEmitter& emitter) {
    if (!emitter.IsPlaying()) return;
    emitter.m_auxLastUpdateTime = m_auxLastUpdateTime;
    SendAux(emitter);
  });
}

void SoundController::SendAux(const SoundEmitter& emitter) const {
  if (emitter.IsRegistered()) emitter.SoundEngine().SetSends(&emitter.GetNode(), m_sends.Sends());
}

void SoundController::RefreshEmitterAuxValues(const SoundEmitter& emitter) {
  if (Instance && emitter.m_auxLastUpdateTime < Instance->m_auxLastUpdateTime) Instance->SendAux(emitter);
}

void SoundController::SetAmbientZoneAux(uint32_t zoneAuxId, float sendAmount) {
  if (Instance) Instance->m_sends.AddZone(zoneAuxId, sendAmount);
}

void SoundController::SetMainAux(uint32_t mainAuxId) {
  if (Instance) Instance->m_sends.SetMain(mainAuxId);
}

void SoundController::EnteredRoom(const Ref<SoundRoom>& room) {
  if (!Instance || !room) return;
  auto& rooms = Instance->m_enteredRooms;
  const auto isLower = [&](const Ref<SoundRoom>& other) { return !other || other->Priority() < room->Priority(); };
  rooms.insert(std::ranges::find_if(rooms, isLower), room);
}

/// References to destroyed rooms are all equal, so this removes all of them together.
void SoundController::ExitedRoom(const Ref<SoundRoom>& room) {
  if (Instance) std::erase(Instance->m_enteredRooms, room);
}

// Registries

bool SoundController::RegisterSoundEmitter(const Ref<SoundEmitter>& emitter) {
  if (!emitter) return false;
  if (emitter->IsDynamic()) s_registeredDynamicEmitters.Add(*emitter);
  if (emitter->m_useEnvironment) s_registeredEnvironmentEmitters.Add(*emitter);
  ++s_registeredSoundEmittersCount;
  return true;
}

/// Works even if the emitter's flags have changed since it was registered.
bool SoundController::UnregisterSoundEmitter(const Ref<SoundEmitter>& emitter) {
  if (!emitter) return false;
  s_registeredDynamicEmitters.Remove(*emitter);
  s_registeredEnvironmentEmitters.Remove(*emitter);
  --s_registeredSoundEmittersCount;
  return true;
}

void SoundController::RefreshDynamicSoundEmitterRegistration(const Ref<SoundEmitter>& emitter) {
  if (!emitter) return;
  emitter->IsDynamic() ? s_registeredDynamicEmitters.Add(*emitter) : s_registeredDynamicEmitters.Remove(*emitter);
}

void SoundController::RegisterSoundEmitterObject(const Ref<SoundEmitterObject>& object) {
  if (object) s_registeredSoundEmitterObjects.Add(*object);
}

void SoundController::UnregisterSoundEmitterObject(const Ref<SoundEmitterObject>& object) {
  if (object) s_registeredSoundEmitterObjects.Remove(*object);
}

namespace {

/// Returns the first provider with the same parameter.
template <class Provider> Ref<Provider> PartnerOf(const Provider& provider, const std::vector<Ref<Provider>>& all) {
  for (const Ref<Provider>& other : all) {
    if (other->RTPC().GetID() == provider.RTPC().GetID()) return other;
  }
  return {};
}

}  // namespace

void SoundController::RegisterSoundRtpcValueProvider(const Ref<SoundRtpcValueProvider>& provider) {
  if (!provider) return;
  const Ref<SoundRtpcValueProvider> partner = PartnerOf(*provider, s_registeredSoundRtpcValueProviders);
  if (!partner || partner->LinkTo(*provider)) s_registeredSoundRtpcValueProviders.push_back(provider);
}

void SoundController::UnregisterSoundRtpcValueProvider(const Ref<SoundRtpcValueProvider>& provider) {
  if (!provider || !std::erase(s_registeredSoundRtpcValueProviders, provider)) return;
  if (const auto partner = PartnerOf(*provider, s_registeredSoundRtpcValueProviders)) partner->Unlink(*provider);
}

void SoundController::RefreshSpatialAudioEmitter(const Ref<SpatialAudioEmitter>& emitter) {
  if (emitter) s_spatialAudioEmitterRefreshList.push_back(emitter);
}

void SoundController::CancelRefreshSpatialAudioEmitter(const Ref<SpatialAudioEmitter>& emitter) {
  std::erase(s_spatialAudioEmitterRefreshList, emitter);
}

}  // namespace Zanter
