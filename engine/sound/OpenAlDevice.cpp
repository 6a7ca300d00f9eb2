#include "engine/sound/OpenAlDevice.h"

#include "engine/content/Content.h"
#include "engine/log/Log.h"
#include "engine/sound/Recording.h"
#include "engine/sound/SoundBank.h"
#include "engine/sound/SoundStream.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <AL/efx.h>

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <stdexcept>

namespace Engine {
namespace {

constexpr size_t InitialStreams = 8;  // number of streams created in advance; more are created when necessary

template <class F> F FunctionOf(const char* name) { return reinterpret_cast<F>(alcGetProcAddress(nullptr, name)); }

ALCdevice* OpenMemory() {
  const auto open = FunctionOf<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT");
  return open ? open(nullptr) : nullptr;
}

/// Opens the default sound device. Null if there is none. Suppresses the error messages of OpenAL's sound systems, as
/// the caller logs a single warning instead.
ALCdevice* OpenSoundCard() {
  const int errors = dup(STDERR_FILENO), devNull = open("/dev/null", O_WRONLY | O_CLOEXEC);
  if (errors >= 0) dup2(devNull, STDERR_FILENO);
  ALCdevice* device = alcOpenDevice(nullptr);
  dup2(errors, STDERR_FILENO);
  close(errors);
  close(devNull);
  return device;
}

/// Sets a vector. OpenAL's z axis points backwards.
void Set(ALuint source, ALenum what, Vec3 v) { alSource3f(source, what, v.x, v.y, -v.z); }

}  // namespace

struct OpenAlDevice::Connection {
  ALCdevice* m_device = nullptr;
  ALCcontext* m_context = nullptr;

  ~Connection() {
    alcMakeContextCurrent(nullptr);
    if (m_context) alcDestroyContext(m_context);
    if (m_device) alcCloseDevice(m_device);
  }
};

OpenAlDevice::OpenAlDevice(const Content& content, Output output)
    : m_content(content), m_connection(std::make_unique<Connection>()) {
  auto& [device, context] = *m_connection;
  const bool isMemory = output == Output::Memory;
  device = isMemory ? OpenMemory() : OpenSoundCard();
  if (!device) throw std::runtime_error("There is no sound device.");
  std::vector<ALCint> attributes{ALC_MAX_AUXILIARY_SENDS, ALCint(Voice().m_sends.size())};
  if (isMemory) {  // effects for headphones would change the recorded sound
    attributes.insert(attributes.end(), {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
                                         ALC_SHORT_SOFT, ALC_FREQUENCY, Rate, ALC_HRTF_SOFT, ALC_FALSE});
  }
  attributes.push_back(0);
  context = alcCreateContext(device, attributes.data());
  if (!context || !alcMakeContextCurrent(context)) throw std::runtime_error("The sound device can't be used.");
  alDistanceModel(AL_NONE);
  for (ALuint* filter : {&m_sendFilter, &m_directFilter}) {
    alGenFilters(1, filter);
    alFilteri(*filter, AL_FILTER_TYPE, AL_FILTER_LOWPASS);
  }
  for (Slot& slot : m_slots) {
    alGenSources(1, &slot.m_source);
    if (alGetError() != AL_NO_ERROR) slot.m_source = 0;  // the device supports fewer sources
  }
  m_freeStreams.resize(InitialStreams);
  for (auto& stream : m_freeStreams) stream = std::make_unique<SoundStream>();
}

OpenAlDevice::~OpenAlDevice() {
  for (Slot& slot : m_slots) {
    if (!slot.m_source) continue;
    Stop(slot);
    alDeleteSources(1, &slot.m_source);
  }
  for (const auto& [bus, effectSlot] : m_effectSlots) alDeleteAuxiliaryEffectSlots(1, &effectSlot);
  alDeleteFilters(1, &m_sendFilter);
  alDeleteFilters(1, &m_directFilter);
}

std::vector<int16_t> OpenAlDevice::Render(float seconds) {
  m_framesOwed += seconds * Rate;
  const int frames = int(m_framesOwed);
  m_framesOwed -= float(frames);
  std::vector<int16_t> samples(size_t(frames) * 2);
  const auto render = FunctionOf<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
  if (frames > 0) render(m_connection->m_device, samples.data(), frames);
  return samples;
}

// Files

OpenAlDevice::Loaded::~Loaded() { alDeleteBuffers(1, &m_buffer); }

OpenAlDevice::File& OpenAlDevice::Load(const std::string& name, const Recording* recording) {
  const auto [entry, isNew] = m_files.try_emplace(name);
  File& file = entry->second;
  if (!isNew) return file;
  file.m_long = LongRecording::Open(m_content.Locate(name + ".wav"));
  if (file.m_long) return file;
  const std::optional<Recording> read = recording ? std::nullopt : Recording::Load(m_content, name);
  if (read) recording = &*read;
  if (!recording) {
    Log(LogKind::Warning, name + ".wav is missing or has an unsupported format");
    return file;
  }
  ALuint buffer = 0;
  alGenBuffers(1, &buffer);
  file.m_loaded = std::make_shared<Loaded>(buffer);
  alBufferData(buffer, recording->m_channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, recording->m_samples.data(),
               ALsizei(recording->m_samples.size() * 2), recording->m_rate);
  return file;
}

void OpenAlDevice::Retain(const std::string& file, const Recording* read) {
  if (!file.empty()) ++Load(file, read).m_users;
}

void OpenAlDevice::Release(const std::string& file) {
  const auto found = m_files.find(file);
  // A sound that is playing keeps its own reference.
  if (found != m_files.end() && --found->second.m_users <= 0) m_files.erase(found);
}

// Voices

OpenAlDevice::Slot* OpenAlDevice::Find(uint32_t id) {
  const auto found = std::ranges::find(m_slots, id, &Slot::m_id);
  return found == m_slots.end() ? nullptr : &*found;
}

/// Returns a slot that isn't in use. If there is none, returns one that only plays the rest of an ended sound. Null if
/// all are in use.
OpenAlDevice::Slot* OpenAlDevice::FindFree() {
  Slot* ringing = nullptr;
  for (Slot& slot : m_slots) {
    if (!slot.m_source || slot.m_id) continue;
    if (!IsPlaying(slot)) return &slot;
    ringing = &slot;
  }
  return ringing;
}

bool OpenAlDevice::IsPlaying(const Slot& slot) {
  ALint state = AL_STOPPED;
  if (slot.m_playing || slot.m_stream) alGetSourcei(slot.m_source, AL_SOURCE_STATE, &state);
  return state == AL_PLAYING;
}

void OpenAlDevice::Stop(Slot& slot) {
  alSourceStop(slot.m_source);
  alSourcei(slot.m_source, AL_BUFFER, 0);
  slot.m_playing = nullptr;
  if (slot.m_stream) m_freeStreams.push_back(std::move(slot.m_stream));
  slot.m_id = 0;
}

std::unique_ptr<SoundStream> OpenAlDevice::TakeStream() {
  for (Slot& slot : m_slots) {
    if (slot.m_stream && !slot.m_id && !IsPlaying(slot)) Stop(slot);  // it has finished playing
  }
  if (m_freeStreams.empty()) return std::make_unique<SoundStream>();
  std::unique_ptr<SoundStream> stream = std::move(m_freeStreams.back());
  m_freeStreams.pop_back();
  return stream;
}

uint32_t OpenAlDevice::EffectSlotOf(const SoundBus& bus) {
  const auto [entry, isNew] = m_effectSlots.try_emplace(&bus);
  if (!isNew) return entry->second;
  ALuint effect = 0;
  alGenEffects(1, &effect);
  alEffecti(effect, AL_EFFECT_TYPE, AL_EFFECT_REVERB);
  alEffectf(effect, AL_REVERB_GAIN, bus.m_volume);
  alEffectf(effect, AL_REVERB_DECAY_TIME, bus.m_decay);
  alEffectf(effect, AL_REVERB_DECAY_HFRATIO, bus.m_brightness);
  alEffectf(effect, AL_REVERB_REFLECTIONS_GAIN, 0.4f);
  alEffectf(effect, AL_REVERB_REFLECTIONS_DELAY, bus.m_delay);
  alGenAuxiliaryEffectSlots(1, &entry->second);
  alAuxiliaryEffectSloti(entry->second, AL_EFFECTSLOT_EFFECT, ALint(effect));  // copies the effect
  alAuxiliaryEffectSloti(entry->second, AL_EFFECTSLOT_AUXILIARY_SEND_AUTO, AL_FALSE);
  alDeleteEffects(1, &effect);
  return entry->second;
}

void OpenAlDevice::Apply(Slot& slot, const Voice& voice) {
  const ALuint source = slot.m_source;
  alSourcef(source, AL_GAIN, std::min(voice.m_volume, 1.0f));
  alSourcef(source, AL_PITCH, voice.m_pitch);
  alSourcei(source, AL_LOOPING, voice.m_loops && !slot.m_stream);
  alSourcei(source, AL_SOURCE_RELATIVE, !voice.m_isSpatial);
  // Sounds that are very near come from all directions.
  alSourcef(source, AL_SOURCE_RADIUS, voice.m_isSpatial ? 0.7f : 0);
  Set(source, AL_POSITION, voice.m_isSpatial ? voice.m_at : Vec3());
  if (std::exchange(slot.m_brightness, voice.m_brightness) != voice.m_brightness) {
    alFilterf(m_directFilter, AL_LOWPASS_GAINHF, Clamp01(voice.m_brightness));  // the source copies the filter
    alSourcei(source, AL_DIRECT_FILTER, ALint(m_directFilter));
  }
  for (size_t i = 0; i < voice.m_sends.size(); ++i) {
    const Send& send = voice.m_sends[i];
    if (std::exchange(slot.m_sends[i], send) == send) continue;
    alFilterf(m_sendFilter, AL_LOWPASS_GAIN, std::min(send.m_amount, 1.0f));  // the source copies the filter
    const ALuint effectSlot = send.m_bus ? EffectSlotOf(*send.m_bus) : AL_EFFECTSLOT_NULL;
    alSource3i(source, AL_AUXILIARY_SEND_FILTER, ALint(effectSlot), ALint(i), ALint(m_sendFilter));
  }
  if (slot.m_stream) slot.m_stream->Feed(voice.m_loops);
}

void OpenAlDevice::Start(uint32_t id, const std::string& name, const Voice& voice, float from) {
  const File& file = Load(name);
  Slot* slot = file.m_loaded || file.m_long ? FindFree() : nullptr;
  if (!slot) return;
  Stop(*slot);
  slot->m_id = id;
  if (file.m_long) {
    slot->m_stream = TakeStream();
    slot->m_stream->Begin(slot->m_source, file.m_long, from);
    return Apply(*slot, voice);
  }
  slot->m_playing = file.m_loaded;
  alSourcei(slot->m_source, AL_BUFFER, ALint(file.m_loaded->m_buffer));
  alSourcef(slot->m_source, AL_SEC_OFFSET, from);
  Apply(*slot, voice);
  alSourcePlay(slot->m_source);
}

void OpenAlDevice::Change(uint32_t id, const Voice& voice) {
  if (Slot* slot = Find(id)) Apply(*slot, voice);
}

void OpenAlDevice::End(uint32_t id, bool cutsOff) {
  Slot* slot = Find(id);
  if (!slot) return;
  cutsOff || (slot->m_stream && slot->m_stream->HasLooped()) ? Stop(*slot) : void(slot->m_id = 0);
}

void OpenAlDevice::SetListener(Vec3 at, Vec3 forward, Vec3 up) {
  const ALfloat directions[] = {forward.x, forward.y, -forward.z, up.x, up.y, -up.z};
  alListener3f(AL_POSITION, at.x, at.y, -at.z);
  alListenerfv(AL_ORIENTATION, directions);
}

}  // namespace Engine
