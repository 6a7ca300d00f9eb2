#include "engine/sound/Sounds.h"

#include "engine/content/Content.h"
#include "engine/sound/OpenAlDevice.h"
#include "engine/sound/SoundBank.h"
#include "engine/text/Format.h"
#include "engine/world/World.h"

#include <algorithm>

namespace Engine {
namespace {

constexpr size_t MaxCallLog = 1 << 20;
constexpr float LowestPitch = 0.1f;  // lower pitches would make sounds almost endless

constexpr float Inaudible = 0.0002f;
constexpr SoundId Language = "Language";
constexpr size_t InitialCapacity = 256;

std::string FileOf(std::string_view name) { return "Sounds/" + std::string(name); }

/// A fade duration in the call log. It is only converted to text while calls are logged.
struct FadeTime {
  int m_ms;
};

/// Returns the value of a switch or state. Empty if it wasn't set.
SoundId Find(std::span<const std::pair<SoundId, SoundId>> switches, SoundId group) {
  const auto found = std::ranges::find(switches, group, &std::pair<SoundId, SoundId>::first);
  return found == switches.end() ? SoundId() : found->second;
}

void Set(std::vector<std::pair<SoundId, SoundId>>& switches, SoundId group, SoundId value) {
  const auto found = std::ranges::find(switches, group, &std::pair<SoundId, SoundId>::first);
  found == switches.end() ? void(switches.emplace_back(group, value)) : void(found->second = value);
}

}  // namespace

Sounds::Sounds(World& world, Kind kind) : m_world(world), m_isLoggingCalls(kind == Kind::CallLog) {
  RegisterBanks();
  m_world.At(FramePhase::Effects).Add(Bind<&Sounds::Update>(this));
  const Content* content = m_world.Get<Content>();
  m_playing.reserve(InitialCapacity);
  m_ended.reserve(InitialCapacity);
  m_marked.reserve(InitialCapacity);
  m_audible.reserve(InitialCapacity);
  if ((kind != Kind::Device && kind != Kind::Memory) || !content) return;
  try {
    using enum OpenAlDevice::Output;
    m_device = std::make_unique<OpenAlDevice>(*content, kind == Kind::Memory ? Memory : Speakers);
    if (kind != Kind::Memory) return;
    m_mix = {.m_rate = OpenAlDevice::Rate, .m_channels = 2};
    m_world.At(FramePhase::Effects).Add(Bind(this, [this] {
      const std::vector<int16_t> samples = static_cast<OpenAlDevice&>(*m_device).Render(m_world.GetTime().RealDelta());
      m_mix.m_samples.insert(m_mix.m_samples.end(), samples.begin(), samples.end());
    }));
  } catch (const std::exception& error) {
    Log(LogKind::Warning, std::string(error.what()) + " The game continues without sound.");
  }
}

Sounds::Sounds(World& world, std::unique_ptr<ISoundDevice> device) : Sounds(world, Kind::Nothing) {
  m_device = std::move(device);
}

Sounds::~Sounds() { m_world.At(FramePhase::Effects).RemoveAllOf(this); }

Sounds& Sounds::Of(World& world) {
  if (Sounds* sounds = world.Get<Sounds>()) return *sounds;
  return world.Provide(std::make_shared<Sounds>(world, Kind::Nothing));
}

SoundId Sounds::Register(const std::string& name) {
  m_names.try_emplace(name, name);
  return name;
}

void Sounds::RegisterBanks() {
  Content* content = m_world.Get<Content>();
  if (!content) return;
  for (const Ref<SoundBank>& bank : content->LoadAll<SoundBank>("Sounds")) {
    m_banks.try_emplace(bank->Path().substr(FileOf("").size()), Bank{bank.Get()});
    for (const SoundParameter& parameter : bank->m_parameters) {
      m_knownParameters.try_emplace(Register(parameter.m_name), &parameter);
    }
    for (const SoundBus& bus : bank->m_buses) m_buses.try_emplace(Register(bus.m_name), &bus);
    for (const SoundDefault& value : bank->m_defaults) Set(m_states, value.m_group, value.m_value);
  }
  for (const auto& [name, bank] : m_banks) {
    for (const SoundDefinition& event : bank.m_asset->m_sounds) Register(event, bank);
  }
}

void Sounds::Register(const SoundDefinition& event, const Bank& bank) {
  const std::string& path = bank.m_asset->Path();
  const auto [entry, isNew] = m_sounds.try_emplace(Register(event.m_name), RegisteredSound{&event, &bank});
  if (!isNew) return Log(LogKind::Warning, path + ": another sound has the name or the id of " + event.m_name);
  for (const std::string& name : event.m_parameters) {
    const auto found = m_knownParameters.find(name);
    if (found == m_knownParameters.end()) {
      Log(LogKind::Warning, Format("{0}: {1} has a parameter {2}, which no bank defines", path, event.m_name, name));
      continue;
    }
    entry->second.m_parameters.push_back(found->second);
    entry->second.m_ids.push_back(found->first);
  }
  for (const SoundTake& take : event.m_takes) Register(take.m_group), Register(take.m_value);
}

// Nodes

Sounds::Source* Sounds::FindSource(const Ref<Node>& node) const {
  const auto found = node ? m_sources.find(node.Id()) : m_sources.end();
  return found == m_sources.end() ? nullptr : found->second.get();
}

bool Sounds::Add(Ref<Node> source, std::string_view name) {
  if (!source || FindSource(source)) return false;
  auto added = std::make_shared<Source>();
  added->m_node = source;
  added->m_name = name;
  added->m_parameters.reserve(4);
  added->m_sends.reserve(4);
  m_sources.emplace(source.Id(), std::move(added));
  LogCall("Add {0}", source);
  return true;
}

void Sounds::Remove(Ref<Node> source) {
  const auto found = m_sources.find(source.Id());
  if (found == m_sources.end()) return;
  LogCall("Remove {0}", source);
  found->second->m_isGone = true;
  m_sources.erase(found);
}

void Sounds::SetPose(Ref<Node> on, Vec3 at, Vec3 forward, Vec3 up) {
  Source* source = FindSource(on);
  if (!source || !at.IsFinite() || !forward.IsFinite() || !up.IsFinite()) return;
  source->m_at = at;
  source->m_forward = forward;
  source->m_up = up;
  source->m_hasPose = true;
}

// Playing

PlayingId Sounds::Post(SoundId event, Ref<Node> on, Callback<void(PlayingId)> whenEnded) {
  const auto sound = m_sounds.find(event);
  const auto source = on ? m_sources.find(on.Id()) : m_sources.end();
  if (source == m_sources.end() || sound == m_sounds.end() || IsAtItsLimit(sound->second)) {
    LogCall("Post {0} on {1} refused", event, on);
    return 0;
  }
  if (++m_lastId == 0) ++m_lastId;
  const SoundDefinition& what = *sound->second.m_event;
  for (const std::string& other : what.m_stops) Act(other, on, SoundAction::Stop, what.m_stopFadeMs);
  m_playing.push_back({.m_id = m_lastId,
                       .m_event = event,
                       .m_sound = &sound->second,
                       .m_take = ChooseTake(what, *source->second),
                       .m_source = source->second,
                       .m_whenEnded = std::move(whenEnded),
                       .m_loops = what.m_loops});
  LogCall("Post {0} on {1} = {2}", event, on, m_lastId);
  return m_lastId;
}

bool Sounds::IsAtItsLimit(const RegisteredSound& sound) const {
  const int limit = sound.m_event->m_maxInstances;
  return limit > 0 && std::ranges::count(m_playing, &sound, &Playing::m_sound) >= limit;
}

const SoundTake* Sounds::ChooseTake(const SoundDefinition& event, const Source& source) {
  const auto fits = [&](const SoundTake& take) {
    if (take.m_group.empty()) return true;
    const SoundId own = Find(source.m_switches, take.m_group);
    return (own ? own : Find(m_states, take.m_group)) == SoundId(take.m_value);
  };
  const SoundTake* chosen = nullptr;
  int count = 0;
  for (const SoundTake& take : event.m_takes) {
    if (fits(take) && m_random.Int(0, ++count) == 0) chosen = &take;
  }
  return chosen;
}

void Sounds::Apply(Playing& playing, SoundAction action, int fadeMs) {
  if (playing.m_state == Playing::Stopping && fadeMs > 0) return;
  switch (action) {
    case SoundAction::Stop:
      playing.m_state = Playing::Stopping;
      playing.m_fade.Go(0, fadeMs);
      break;
    case SoundAction::Pause:
      if (playing.m_state != Playing::Sounding) return;
      playing.m_state = Playing::Pausing;
      playing.m_fade.Go(0, fadeMs);
      break;
    case SoundAction::Resume:
      if (playing.m_state != Playing::Pausing) return;
      playing.m_state = Playing::Sounding;
      playing.m_fade.Go(1, fadeMs);
      break;
    case SoundAction::Break: playing.m_loops = false; break;
  }
}

void Sounds::Act(SoundId event, Ref<Node> on, SoundAction action, int fadeMs) {
  LogCall("{0} {1} on {2}{3}", action, event, on, FadeTime{fadeMs});
  for (Playing& playing : m_playing) {
    if (playing.m_event == event && (!on.Id() || playing.m_source->m_node.Id() == on.Id()))
      Apply(playing, action, fadeMs);
  }
}

void Sounds::Stop(PlayingId id, int fadeMs) {
  LogCall("Stop {0}{1}", id, FadeTime{fadeMs});
  const auto found = std::ranges::find(m_playing, id, &Playing::m_id);
  if (found != m_playing.end()) Apply(*found, SoundAction::Stop, fadeMs);
}

void Sounds::StopAll(Ref<Node> on, int fadeMs) {
  LogCall("StopAll on {0}{1}", on, FadeTime{fadeMs});
  for (Playing& playing : m_playing) {
    if (!on.Id() || playing.m_source->m_node.Id() == on.Id()) Apply(playing, SoundAction::Stop, fadeMs);
  }
}

bool Sounds::IsPlaying(PlayingId id) const {
  return std::ranges::find(m_playing, id, &Playing::m_id) != m_playing.end();
}

float Sounds::LengthOf(SoundId event) const {
  const auto found = m_sounds.find(event);
  float length = 0;
  if (found == m_sounds.end()) return length;
  for (const SoundTake& take : found->second.m_event->m_takes) length = Max(length, take.m_length);
  return length / Max(found->second.m_event->m_pitch, LowestPitch);
}

// Parameters, switches and reverb

void Sounds::Glide::Go(float target, int ms) {
  m_target = target;
  m_speed = ms > 0 ? Abs(target - m_value) * 1000 / float(ms) : 0;
  if (ms <= 0) m_value = target;
}

void Sounds::Glide::Advance(float seconds) {
  const float step = m_speed * seconds;
  m_value = Abs(m_target - m_value) <= step ? m_target : m_value + (m_target > m_value ? step : -step);
}

Sounds::Parameters* Sounds::ParametersOf(const Ref<Node>& on) {
  if (!on.Id()) return &m_parameters;
  Source* source = FindSource(on);
  return source ? &source->m_parameters : nullptr;
}

float Sounds::ValueOf(SoundId parameter, const Source* source) const {
  const auto find = [&](const Parameters& parameters) {
    const auto found = std::ranges::find(parameters, parameter, &Parameter::m_id);
    return found == parameters.end() ? nullptr : &found->m_glide.m_value;
  };
  if (const float* own = source ? find(source->m_parameters) : nullptr) return *own;
  if (const float* global = find(m_parameters)) return *global;
  const auto known = m_knownParameters.find(parameter);
  return known == m_knownParameters.end() ? 0 : known->second->m_value;
}

void Sounds::SetParameter(SoundId parameter, float value, int ms, Ref<Node> on) {
  LogCall("SetParameter {0} {1} on {2}{3}", parameter, value, on, FadeTime{ms});
  Parameters* parameters = ParametersOf(on);
  if (!parameters || !std::isfinite(value)) return;
  auto found = std::ranges::find(*parameters, parameter, &Parameter::m_id);
  if (found == parameters->end()) {
    const float now = ValueOf(parameter, FindSource(on));
    found = parameters->insert(found, {parameter, {now, now}});
  }
  found->m_isLeaving = false;
  found->m_glide.Go(value, ms);
}

void Sounds::ResetParameter(SoundId parameter, int ms, Ref<Node> on) {
  LogCall("ResetParameter {0} on {1}{2}", parameter, on, FadeTime{ms});
  Parameters* parameters = ParametersOf(on);
  if (!parameters) return;
  const auto found = std::ranges::find(*parameters, parameter, &Parameter::m_id);
  if (found == parameters->end()) return;
  const Parameter own = *found;
  parameters->erase(found);
  if (ms <= 0) return;
  const float target = ValueOf(parameter, nullptr);
  parameters->push_back(own);
  parameters->back().m_isLeaving = true;
  parameters->back().m_glide.Go(target, ms);
}

float Sounds::GetParameter(SoundId parameter, Ref<Node> on) const { return ValueOf(parameter, FindSource(on)); }

float Sounds::FactorOf(const Playing& playing, Curve SoundParameter::*curve) const {
  const RegisteredSound& sound = *playing.m_sound;
  float factor = 1;
  for (size_t i = 0; i < sound.m_parameters.size(); ++i) {
    const Curve& effect = sound.m_parameters[i]->*curve;
    if (!effect.Keys().empty()) factor *= effect.At(ValueOf(sound.m_ids[i], playing.m_source.get()));
  }
  return factor;
}

void Sounds::SetSwitch(Ref<Node> on, SoundId group, SoundId value) {
  LogCall("SetSwitch {0} {1} on {2}", group, value, on);
  if (Source* source = FindSource(on)) Set(source->m_switches, group, value);
}

void Sounds::SetState(SoundId group, SoundId value) {
  LogCall("SetState {0} {1}", group, value);
  Set(m_states, group, value);
}

bool Sounds::SetLanguage(std::string_view name) {
  const auto isInIt = [&](const SoundTake& take) { return Language == take.m_group && take.m_value == name; };
  const auto hasIt = [&](const auto& sound) { return std::ranges::any_of(sound.second.m_event->m_takes, isInIt); };
  if (std::ranges::none_of(m_sounds, hasIt)) return false;
  SetState(Language, name);
  return true;
}

void Sounds::SetRoomSends(Ref<Node> on, std::span<const SoundSend> sends) {
  sends.empty() ? void(m_roomSends.erase(on.Id())) : m_roomSends[on.Id()].assign(sends.begin(), sends.end());
}

void Sounds::SetSends(Ref<Node> on, std::span<const SoundSend> sends) {
  if (m_isLoggingCalls) {
    std::string all;
    for (const SoundSend& send : sends) all += Format(" {0} {1}", NameFor(send.m_bus), send.m_amount);
    LogCall("SetSends on {0}:{1}", on, all);
  }
  if (Source* source = FindSource(on)) source->m_sends.assign(sends.begin(), sends.end());
}

// Memory

Sounds::Bank* Sounds::TakeBank(std::string_view name) {
  const auto found = m_banks.find(name);
  LogCall(found != m_banks.end() ? "LoadBank {0}" : "LoadBank {0} failed", name);
  if (found == m_banks.end()) return nullptr;
  ++found->second.m_loads;
  return &found->second;
}

std::vector<std::string> Sounds::FilesOf(const Bank& bank) const {
  std::vector<std::string> files;
  if (!m_device || !bank.m_kept.empty()) return files;
  for (const SoundDefinition& event : bank.m_asset->m_sounds) {
    for (const SoundTake& take : event.m_takes) {
      if (Language != take.m_group || Find(m_states, Language) == take.m_value) files.push_back(take.m_file);
    }
  }
  return files;
}

bool Sounds::LoadBank(std::string_view name) {
  Bank* bank = TakeBank(name);
  if (!bank) return false;
  for (const std::string& file : FilesOf(*bank)) m_device->Retain(bank->m_kept.emplace_back(file));
  return true;
}

bool Sounds::LoadBankInBackground(std::string_view name, Callback<void()> whenLoaded) {
  if (!TakeBank(name)) return false;
  m_world.Run(ReadBank(std::string(name), std::move(whenLoaded)));
  return true;
}

Routine Sounds::ReadBank(std::string name, Callback<void()> whenLoaded) {
  Bank& bank = m_banks.at(name);
  const std::vector<std::string> files = FilesOf(bank);
  auto reading = Background([files, content = m_world.Get<Content>()] {
    std::vector<std::optional<Recording>> recordings;
    recordings.reserve(files.size());
    for (const std::string& file : files) recordings.push_back(Recording::Load(*content, file));
    return recordings;
  });
  const auto recordings = co_await reading;
  if (bank.m_loads > 0 && bank.m_kept.empty()) {  // if false, another call has already unloaded or loaded the bank
    bank.m_kept = files;
    for (size_t i = 0; i < files.size(); ++i) m_device->Retain(files[i], recordings[i] ? &*recordings[i] : nullptr);
  }
  whenLoaded();
}

void Sounds::UnloadBank(std::string_view name) {
  const auto found = m_banks.find(name);
  if (found == m_banks.end() || found->second.m_loads == 0) return;
  LogCall("UnloadBank {0}", name);
  if (--found->second.m_loads) return;
  for (const std::string& file : std::exchange(found->second.m_kept, {})) m_device->Release(file);
}

template <class F> void Sounds::EachBankIn(std::string_view package, F visit) const {
  const std::string text = m_world.Get<Content>()->LoadText(FileOf(package)).value_or("");
  for (size_t begin = 0; begin < text.size();) {
    const size_t end = std::min(text.find('\n', begin), text.size());
    if (end > begin) visit(std::string_view(text).substr(begin, end - begin));
    begin = end + 1;
  }
}

bool Sounds::LoadPackage(std::string_view file) {
  const Content* content = m_world.Get<Content>();
  const bool exists = content && content->HasText(FileOf(file));
  LogCall(exists ? "LoadPackage {0}" : "LoadPackage {0} failed", file);
  if (exists && !m_packages[std::string(file)]++) EachBankIn(file, [&](std::string_view bank) { LoadBank(bank); });
  return exists;
}

bool Sounds::UnloadPackage(std::string_view file) {
  const auto found = m_packages.find(file);
  if (found == m_packages.end()) return false;
  LogCall("UnloadPackage {0}", file);
  if (--found->second) return true;
  m_packages.erase(found);
  EachBankIn(file, [&](std::string_view bank) { UnloadBank(bank); });
  return true;
}

// Frame

void Sounds::Update() {
  const float seconds = m_world.GetTime().RealDelta();
  UpdateSources(seconds);

  auto kept = m_playing.begin();
  for (Playing& playing : m_playing) {
    if (!Advance(playing, seconds)) {
      const bool cutsOff = playing.m_state == Playing::Stopping || playing.m_source->m_isGone;
      if (playing.m_isHeard) m_device->End(playing.m_id, cutsOff);
      m_ended.push_back(std::move(playing));
      continue;
    }
    if (&*kept != &playing) *kept = std::move(playing);
    ++kept;
  }
  m_playing.erase(kept, m_playing.end());
  if (m_device) UpdateVoices();

  // Listeners may post and stop sounds, and remove nodes.
  for (const auto& [id, marker, length] : m_marked) {
    marker ? m_markerReached.Raise(id, marker->m_name) : m_begun.Raise(id, length);
  }
  m_marked.clear();
  for (const Playing& ended : m_ended) {
    LogCall("End {0}", ended.m_id);
    try {
      ended.m_whenEnded(ended.m_id);
    } catch (...) { LogCurrentException(); }
  }
  m_ended.clear();
}

void Sounds::UpdateSources(float seconds) {
  const auto advance = [&](Parameters& parameters) {
    for (Parameter& parameter : parameters) parameter.m_glide.Advance(seconds);
    std::erase_if(parameters, [](const Parameter& parameter) {
      return parameter.m_isLeaving && parameter.m_glide.m_value == parameter.m_glide.m_target;
    });
  };
  advance(m_parameters);
  std::erase_if(m_sources, [&](const auto& entry) {
    Source& source = *entry.second;
    source.m_isGone = !source.m_node;
    if (source.m_isGone) return true;
    advance(source.m_parameters);
    if (m_device && !source.m_hasPose) source.m_at = source.m_node->Position();
    return false;
  });
}

Vec3 Sounds::UpdateListener() {
  const auto set = [&](Vec3 at, Vec3 forward, Vec3 up) { return m_device->SetListener(at, forward, up), at; };
  if (!m_listener) return set({}, Vec3::Forward, Vec3::Up);
  const Source* source = FindSource(m_listener);
  if (source && source->m_hasPose) return set(source->m_at, source->m_forward, source->m_up);
  return set(m_listener->Position(), m_listener->Forward(), m_listener->Up());
}

float Sounds::VolumeAt(Vec3 listener, const Playing& playing) const {
  const SoundDefinition& event = *playing.m_sound->m_event;
  const Bank& bank = *playing.m_sound->m_bank;
  if (!playing.m_take || playing.m_take->m_file.empty() || (bank.m_asset->m_isPackaged && !bank.m_loads)) return 0;
  const bool isSpatial = m_listener && event.m_maxDistance > 0;
  const float attenuation =
      isSpatial ? Clamp01(1 - Distance(playing.m_source->m_at, listener) / event.m_maxDistance) : 1;
  return event.m_volume * attenuation * attenuation * playing.m_fade.m_value *
         FactorOf(playing, &SoundParameter::m_volume);
}

void Sounds::UpdateVoices() {
  const Vec3 listener = UpdateListener();
  m_audible.clear();
  for (Playing& playing : m_playing) {
    playing.m_volume = VolumeAt(listener, playing);
    m_audible.push_back(&playing);
  }
  // A sound that already has a voice keeps it unless another one is clearly louder.
  const auto claim = [](const Playing* playing) { return playing->m_volume * (playing->m_isHeard ? 1.2f : 1); };
  const auto loudest = m_audible.begin() + ptrdiff_t(std::min(m_audible.size(), ISoundDevice::MaxVoices));
  std::ranges::nth_element(m_audible, loudest, std::greater(), claim);
  for (auto quiet = loudest; quiet != m_audible.end(); ++quiet) (*quiet)->m_volume = 0;
  for (Playing& playing : m_playing) {
    if (playing.m_volume < Inaudible && std::exchange(playing.m_isHeard, false)) m_device->End(playing.m_id, true);
  }
  for (Playing& playing : m_playing) {
    if (playing.m_volume >= Inaudible) UpdateVoice(playing);
  }
}

bool Sounds::Advance(Playing& playing, float seconds) {
  if (playing.m_source->m_isGone) return false;
  const float length = playing.m_take ? playing.m_take->m_length : 0;
  const float pitch = Max(playing.m_sound->m_event->m_pitch * FactorOf(playing, &SoundParameter::m_pitch), LowestPitch);
  if (!std::exchange(playing.m_hasBegun, true)) {  // a sound that was posted in this frame begins now
    seconds = 0;
    m_marked.push_back({playing.m_id, nullptr, length / pitch});
  }
  playing.m_fade.Advance(seconds);
  if (playing.m_state != Playing::Sounding && playing.m_fade.m_value <= 0) return playing.m_state == Playing::Pausing;

  const float from = playing.m_position;
  playing.m_position += seconds * pitch;
  RaiseMarkers(playing, from, playing.m_position);
  if (playing.m_position < length) return true;
  if (!playing.m_loops || length <= 0) return false;
  playing.m_position = std::fmod(playing.m_position, length);
  RaiseMarkers(playing, 0, playing.m_position);
  return true;
}

void Sounds::RaiseMarkers(const Playing& playing, float from, float to) {
  for (const SoundMarker& marker : playing.m_sound->m_event->m_markers) {
    if (marker.m_time >= from && marker.m_time < to) m_marked.push_back({playing.m_id, &marker});
  }
}

void Sounds::UpdateVoice(Playing& playing) {
  const SoundDefinition& event = *playing.m_sound->m_event;
  const Source& source = *playing.m_source;
  ISoundDevice::Voice voice{.m_at = source.m_at,
                            .m_isSpatial = m_listener && event.m_maxDistance > 0,
                            .m_volume = playing.m_volume,
                            .m_pitch = Max(event.m_pitch * FactorOf(playing, &SoundParameter::m_pitch), LowestPitch),
                            .m_brightness = FactorOf(playing, &SoundParameter::m_brightness),
                            .m_loops = playing.m_loops};
  size_t count = 0;
  const auto add = [&](std::span<const SoundSend> sends) {
    for (const SoundSend& send : sends) {
      const auto bus = m_buses.find(send.m_bus);
      if (event.m_isDry || bus == m_buses.end() || send.m_amount <= 0 || count == voice.m_sends.size()) continue;
      voice.m_sends[count++] = {bus->second, send.m_amount};
    }
  };
  add(source.m_sends);
  if (const auto own = m_roomSends.find(source.m_node.Id()); own != m_roomSends.end()) add(own->second);
  if (std::exchange(playing.m_isHeard, true)) return m_device->Change(playing.m_id, voice);
  m_device->Start(playing.m_id, playing.m_take->m_file, voice, playing.m_position);
}

// Recording

std::string Sounds::TakeCallLog() {
  m_isLoggingCalls = true;
  return std::exchange(m_callLog, {});
}

template <class... A> void Sounds::LogCall(std::string_view pattern, const A&... arguments) {
  if (!m_isLoggingCalls) return;
  const auto describe = [&](const auto& argument) {
    using Argument = std::remove_cvref_t<decltype(argument)>;
    if constexpr (std::same_as<Argument, SoundId> || std::same_as<Argument, Ref<Node>>) {
      return NameFor(argument);
    } else if constexpr (std::same_as<Argument, FadeTime>) {
      return argument.m_ms > 0 ? Format(" over {0} ms", argument.m_ms) : std::string();
    } else {
      return argument;
    }
  };
  if (m_callLog.size() > MaxCallLog) m_callLog.erase(0, m_callLog.find('\n', MaxCallLog / 2) + 1);
  m_callLog += Format(pattern, describe(arguments)...) + "\n";
}

std::string Sounds::NameFor(SoundId id) const {
  const auto found = m_names.find(id);
  return found == m_names.end() ? std::to_string(id.Value()) : found->second;
}

std::string Sounds::NameFor(const Ref<Node>& node) const {
  if (const Source* source = FindSource(node)) return source->m_name;
  return node ? node->Name() : node.Id() ? "gone" : "all";
}

}  // namespace Engine
