#include "generator/sounds/Bank.h"

#include "engine/sound/Recording.h"
#include "engine/text/Format.h"
#include "engine/type/Json.h"
#include "engine/type/Schema.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <sstream>

namespace Generator {

SoundDefinition& Bank::Add(const std::string& name, float decibels, std::string_view group) {
  m_out.Write("Sounds/Events/" + name + ".json",
              Format("{{ \"type\": \"SoundEventData\", \"Event\": {{ \"ID\": \"{0}\" }} }}\n", name));
  return m_sounds.emplace_back(SoundDefinition{.m_name = name,
                                               .m_volume = std::pow(10.0f, decibels / 20),
                                               .m_parameters = {"Volume_Main", Format("Volume_{0}", group)}});
}

SoundTake& Bank::AddTake(const Channels& channels) {
  float peak = 1e-6f;
  for (const Signal& channel : channels) {
    for (const float sample : channel) peak = Max(peak, Abs(sample));
  }
  Recording recording{.m_rate = SampleRate, .m_channels = int(channels.size())};
  for (size_t i = 0; i < channels.front().size(); ++i) {
    for (const Signal& channel : channels) recording.m_samples.push_back(int16_t(channel[i] / peak * 32000));
  }
  SoundDefinition& sound = m_sounds.back();
  const std::string file = Format("Sounds/{0}/{1}_{2}", m_name, sound.m_name, sound.m_takes.size() + 1);
  m_out.Write(file + ".wav", TextOf(recording.Write()));
  return sound.m_takes.emplace_back(SoundTake{file, recording.Length()});
}

std::string Bank::Finish() {
  m_out.Write("Sounds/" + m_name + ".json",
              "{ \"type\": \"SoundBank\", \"isPackaged\": true, \"sounds\": " + WriteJson(m_sounds) + " }\n");
  return m_name + "\n";
}

namespace {

bool Run(std::vector<std::string>& arguments) {
  std::vector<char*> pointers;
  for (std::string& argument : arguments) pointers.push_back(argument.data());
  pointers.push_back(nullptr);
  pid_t child = 0;
  int status = 0;
  return !posix_spawnp(&child, pointers[0], nullptr, nullptr, pointers.data(), environ) &&
         waitpid(child, &status, 0) == child && status == 0;
}

Channels Resample(const Recording& recording) {
  const auto count = size_t(recording.m_channels);
  const double step = double(recording.m_rate) / SampleRate;
  Channels channels(count);
  for (double position = 0; (size_t(position) + 2) * count <= recording.m_samples.size(); position += step) {
    const int16_t* frame = &recording.m_samples[size_t(position) * count];
    const auto between = float(position - std::floor(position));
    for (size_t i = 0; i < count; ++i) channels[i].push_back(Lerp(frame[i], frame[count + i], between) / 32768);
  }
  return channels;
}

}  // namespace

Channels RecordProgram(std::vector<std::string> arguments, std::string_view input) {
  std::string folder = std::filesystem::temp_directory_path() / "sounds-XXXXXX";
  if (!mkdtemp(folder.data())) throw std::runtime_error("can't create " + folder);
  const std::string inputFile = folder + "/input", outputFile = folder + "/output.wav";
  std::ranges::replace(arguments, std::string("<>"), inputFile);
  std::ranges::replace(arguments, std::string("{}"), outputFile);
  std::ofstream(inputFile, std::ios::binary) << input;
  std::stringstream written;
  if (Run(arguments)) written << std::ifstream(outputFile, std::ios::binary).rdbuf();
  std::filesystem::remove_all(folder);
  const std::optional<Recording> recording = Recording::Read(BytesOf(written.view()));
  if (!recording) throw std::runtime_error(arguments.front() + " has failed; tools/prepare installs it");
  return Resample(*recording);
}

void Generate(Output& out) {
  std::stringstream init;
  init << std::ifstream("Init.json").rdbuf();
  out.Write("Sounds/Init.json", init.view());

  Bank effects(out, "Effects"), crowd(out, "Crowd"), music(out, "Music"), speech(out, "Speech");
  AddEffects(effects);
  AddCrowd(crowd);
  AddMusic(music);
  AddSpeech(speech, out);
  out.Write("Sounds/sound_sfx.pck", effects.Finish() + crowd.Finish() + music.Finish());
  out.Write("Sounds/sound_en.pck", speech.Finish());

  // In no package: the arenas that need it load it.
  Bank fortress(out, "Fortress");
  AddFortress(fortress);
  fortress.Finish();
}

}  // namespace Generator
