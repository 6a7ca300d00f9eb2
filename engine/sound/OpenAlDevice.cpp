#include "engine/sound/OpenAlDevice.h"

#include "engine/content/Content.h"
#include "engine/log/Log.h"
#include "engine/sound/Recording.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <stdexcept>

namespace Engine {
namespace {

template <class F> F FunctionOf(const char* name) { return reinterpret_cast<F>(alcGetProcAddress(nullptr, name)); }

ALCdevice* OpenMemory() {
  const auto open = FunctionOf<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT");
  return open ? open(nullptr) : nullptr;
}

/// Without a card, each sound system that OpenAL tries complains on the error stream. Our one warning says it all.
ALCdevice* OpenSoundCard() {
  const int errors = dup(STDERR_FILENO), nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
  if (errors >= 0) dup2(nowhere, STDERR_FILENO);
  ALCdevice* device = alcOpenDevice(nullptr);
  dup2(errors, STDERR_FILENO);
  close(errors);
  close(nowhere);
  return device;
}

/// OpenAL's z points backwards.
void Set(ALuint source, ALenum what, Vec3 v) { alSource3f(source, what, v.x, v.y, -v.z); }

}  // namespace

OpenAlDevice::OpenAlDevice(const Content& content, Output output) : m_content(content) {
  const bool isMemory = output == Output::Memory;
  m_device = isMemory ? OpenMemory() : OpenSoundCard();
  if (!m_device) throw std::runtime_error("There is no sound device.");
  // Headphones' tricks would blur what memory is asked for.
  const ALCint inMemory[] = {ALC_FORMAT_CHANNELS_SOFT,
                             ALC_STEREO_SOFT,
                             ALC_FORMAT_TYPE_SOFT,
                             ALC_SHORT_SOFT,
                             ALC_FREQUENCY,
                             Rate,
                             ALC_HRTF_SOFT,
                             ALC_FALSE,
                             0};
  m_context = alcCreateContext(m_device, isMemory ? inMemory : nullptr);
  if (!m_context || !alcMakeContextCurrent(m_context)) {
    if (m_context) alcDestroyContext(m_context);
    alcCloseDevice(m_device);
    throw std::runtime_error("The sound device can't be used.");
  }
  alDistanceModel(AL_LINEAR_DISTANCE_CLAMPED);
  for (Slot& slot : m_slots) {
    alGenSources(1, &slot.m_source);
    if (alGetError() != AL_NO_ERROR) slot.m_source = 0;  // a small device
  }
}

OpenAlDevice::~OpenAlDevice() {
  for (Slot& slot : m_slots) {
    if (!slot.m_source) continue;
    Silence(slot);
    alDeleteSources(1, &slot.m_source);
  }
  m_files.clear();
  alcMakeContextCurrent(nullptr);
  alcDestroyContext(m_context);
  alcCloseDevice(m_device);
}

std::vector<int16_t> OpenAlDevice::Render(float seconds) {
  const int moments = int(seconds * Rate);
  std::vector<int16_t> samples(size_t(moments) * 2);
  FunctionOf<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT")(m_device, samples.data(), moments);
  return samples;
}

// Files --------------------------------------------------------------------------------------------------------------

OpenAlDevice::Loaded::~Loaded() { alDeleteBuffers(1, &m_buffer); }

OpenAlDevice::File& OpenAlDevice::Load(const std::string& name) {
  const auto [place, isNew] = m_files.try_emplace(name);
  File& file = place->second;
  if (!isNew) return file;
  const std::optional<std::string> bytes = m_content.LoadText(name + ".wav");
  const std::optional<Recording> recording = bytes ? Recording::Read(BytesOf(*bytes)) : std::nullopt;
  if (!recording) {
    Log(LogKind::Warning, name + ".wav is missing, or no plain recording");
    return file;
  }
  ALuint buffer = 0;
  alGenBuffers(1, &buffer);
  file.m_loaded = std::make_shared<Loaded>(buffer);
  alBufferData(buffer, recording->m_channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, recording->m_samples.data(),
               ALsizei(recording->m_samples.size() * 2), recording->m_rate);
  return file;
}

void OpenAlDevice::Keep(const std::string& file) {
  if (!file.empty()) ++Load(file).m_keepers;
}

void OpenAlDevice::Drop(const std::string& file) {
  const auto found = m_files.find(file);
  if (found != m_files.end() && --found->second.m_keepers <= 0) m_files.erase(found);  // who plays it still has it
}

// Voices -------------------------------------------------------------------------------------------------------------

OpenAlDevice::Slot* OpenAlDevice::Find(uint32_t id) {
  const auto found = std::ranges::find(m_slots, id, &Slot::m_id);
  return found == m_slots.end() ? nullptr : &*found;
}

/// When all are taken, the oldest sound that would end anyway makes room.
OpenAlDevice::Slot* OpenAlDevice::FindFree() {
  Slot* oldest = nullptr;
  for (Slot& slot : m_slots) {
    if (!slot.m_source) continue;
    ALint state = AL_STOPPED;
    if (slot.m_playing) alGetSourcei(slot.m_source, AL_SOURCE_STATE, &state);
    if (!slot.m_id && state != AL_PLAYING) return &slot;
    if (!slot.m_voice.m_loops && (!oldest || slot.m_id < oldest->m_id)) oldest = &slot;
  }
  return oldest;
}

void OpenAlDevice::Silence(Slot& slot) {
  alSourceStop(slot.m_source);
  alSourcei(slot.m_source, AL_BUFFER, 0);
  slot.m_playing = nullptr;
  slot.m_id = 0;
}

void OpenAlDevice::Apply(const Slot& slot) {
  const Voice& voice = slot.m_voice;
  const ALuint source = slot.m_source;
  const bool isNear = voice.m_reach <= 0;
  alSourcef(source, AL_GAIN, std::min(voice.m_volume, 1.0f));
  alSourcef(source, AL_PITCH, voice.m_pitch);
  alSourcei(source, AL_LOOPING, voice.m_loops);
  alSourcei(source, AL_SOURCE_RELATIVE, isNear);
  alSourcef(source, AL_REFERENCE_DISTANCE, std::min(1.0f, voice.m_reach / 2));
  alSourcef(source, AL_MAX_DISTANCE, isNear ? 1 : voice.m_reach);
  alSourcef(source, AL_ROLLOFF_FACTOR, isNear ? 0 : 1);
  Set(source, AL_POSITION, isNear ? Vec3() : voice.m_at);
}

void OpenAlDevice::Start(uint32_t id, const std::string& file, const Voice& voice) {
  const std::shared_ptr<Loaded> loaded = Load(file).m_loaded;
  Slot* slot = loaded ? FindFree() : nullptr;
  if (!slot) return;
  Silence(*slot);
  slot->m_id = id;
  slot->m_playing = loaded;
  slot->m_voice = voice;
  alSourcei(slot->m_source, AL_BUFFER, ALint(loaded->m_buffer));
  Apply(*slot);
  if (!voice.m_isPaused) alSourcePlay(slot->m_source);
}

void OpenAlDevice::Change(uint32_t id, const Voice& voice) {
  Slot* slot = Find(id);
  if (!slot) return;
  const bool wasPaused = std::exchange(slot->m_voice, voice).m_isPaused;
  Apply(*slot);
  if (voice.m_isPaused != wasPaused) (voice.m_isPaused ? alSourcePause : alSourcePlay)(slot->m_source);
}

void OpenAlDevice::End(uint32_t id, bool cutsOff) {
  Slot* slot = Find(id);
  if (!slot) return;
  cutsOff ? Silence(*slot) : void(slot->m_id = 0);
}

void OpenAlDevice::SetListener(Vec3 at, Vec3 front, Vec3 top) {
  const ALfloat directions[] = {front.x, front.y, -front.z, top.x, top.y, -top.z};
  alListener3f(AL_POSITION, at.x, at.y, -at.z);
  alListenerfv(AL_ORIENTATION, directions);
}

}  // namespace Engine
