#pragma once
#include "engine/sound/SoundBank.h"
#include "generator/common/Output.h"
#include "generator/sounds/Synth.h"

namespace Generator {

/// One channel or two, of the same length.
using Channels = std::vector<Signal>;

/// Collects sounds, and writes their recordings and their table.
class Bank {
public:
  Bank(Output& out, std::string name) : m_out(out), m_name(std::move(name)) {}

  /// `decibels` is the peak of its takes. `group` names the player's volume that it follows beside the main one.
  SoundDefinition& Add(const std::string& name, float decibels, std::string_view group);
  /// To the sound that was added last. The recording is normalised.
  SoundTake& AddTake(const Channels& channels);
  /// Returns its line for a package.
  std::string Finish();

private:
  Output& m_out;
  std::string m_name;
  std::vector<SoundDefinition> m_sounds;
};

/// Runs a program that writes a WAV file, and returns that at our sample rate. `{}` among the arguments stands for that
/// file, and `<>` for one that holds `input`. Throws when it fails.
Channels RecordProgram(std::vector<std::string> arguments, std::string_view input = {});

void AddEffects(Bank& bank);
void AddCrowd(Bank& bank);
void AddMusic(Bank& bank);
/// Also writes the subtitles.
void AddSpeech(Bank& bank, Output& out);

}  // namespace Generator
