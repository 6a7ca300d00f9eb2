#pragma once
#include "engine/sound/SoundBank.h"
#include "generator/common/Output.h"
#include "generator/sounds/Synth.h"

namespace Generator {

/// One or two channels of the same length.
using Channels = std::vector<Signal>;

/// Collects sounds, and writes their recordings and the table that describes them.
class Bank {
public:
  Bank(Output& out, std::string name) : m_out(out), m_name(std::move(name)) {}

  /// `decibels` is the peak level of the sound's takes. `group` is the name of the volume setting that applies in
  /// addition to the main volume.
  SoundDefinition& Add(const std::string& name, float decibels, std::string_view group);
  /// Adds a take to the sound that was added last. The recording is normalised.
  SoundTake& AddTake(const Channels& channels);
  /// Writes the table, and returns the bank's line for a package.
  std::string Finish();

private:
  Output& m_out;
  std::string m_name;
  std::vector<SoundDefinition> m_sounds;
};

/// Runs a program that writes a WAV file, and returns its sound at our sample rate. In the arguments, `{}` is replaced
/// by the path of that file, and `<>` by the path of a file that contains `input`. Throws if the program fails.
Channels RecordProgram(std::vector<std::string> arguments, std::string_view input = {});

void AddEffects(Bank& bank);
void AddCrowd(Bank& bank);
void AddFortress(Bank& bank);
void AddMusic(Bank& bank);
/// Also writes the subtitles.
void AddSpeech(Bank& bank, Output& out);

}  // namespace Generator
