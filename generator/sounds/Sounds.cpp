// Recordings, and the banks that list them.
#include "engine/math/Random.h"
#include "engine/sound/Recording.h"
#include "engine/sound/SoundId.h"
#include "engine/text/Format.h"
#include "generator/common/Output.h"

namespace Generator {
namespace {

/// A tone that stands for a sound until somebody records one. Those that loop join their end to their beginning.
struct Tone {
  // Serves as file name, name in the bank and seed of the noise, so two tones with the same name
  // would share one path.
  const char *m_name, *m_volume;
  // Pitch glides linearly from m_from to m_to over the whole length.
  float m_seconds, m_from, m_to;  // Hz
  float m_hiss = 0;               // from a pure tone to mere noise
  float m_reach = 0;
  bool m_loops = false;
};

// A looping tone needs a whole number of cycles, or its pure part would jump where the end meets
// the beginning: "Roll" makes 110 Hz * 1 s = 110 cycles, "Crowd" 200 Hz * 2 s = 400.
constexpr Tone Tones[] = {
    {"Click", "Volume_SFX", 0.1f, 900, 1100},
    {"Confirm", "Volume_SFX", 0.3f, 660, 990},
    {"Back", "Volume_SFX", 0.2f, 660, 440},
    {"Refuse", "Volume_SFX", 0.3f, 180, 160},
    {"Countdown", "Volume_SFX", 0.2f, 880, 880},
    {"Whistle", "Volume_SFX", 0.8f, 2100, 2200, 0.1f},
    {"Horn", "Volume_SFX", 1.5f, 220, 215},
    {"Capture", "Volume_SFX", 1, 440, 880},
    {"Score", "Volume_SFX", 1.2f, 523, 1047},
    {"Victory", "Volume_Music", 2, 392, 784},
    {"Defeat", "Volume_Music", 2, 392, 196},
    {"Push", "Volume_SFX", 0.3f, 140, 90, 0.8f, 25},
    {"Roll", "Volume_SFX", 1, 110, 110, 0.7f, 25, true},
    {"Grind", "Volume_SFX", 1, 1300, 1300, 0.6f, 35, true},
    {"Jump", "Volume_SFX", 0.3f, 300, 600, 0.2f, 30},
    {"Land", "Volume_SFX", 0.3f, 160, 60, 0.5f, 30},
    {"Swing", "Volume_SFX", 0.25f, 700, 300, 0.9f, 30},
    {"Shoot", "Volume_SFX", 0.3f, 900, 250, 0.4f, 45},
    {"Hit", "Volume_SFX", 0.25f, 250, 80, 0.6f, 45},
    {"Block", "Volume_SFX", 0.4f, 1500, 1400, 0.2f, 45},
    {"Fall", "Volume_SFX", 0.9f, 400, 70, 0.2f, 45},
    {"Respawn", "Volume_SFX", 0.8f, 200, 800, 0.1f, 45},
    {"Speech", "Volume_Voice", 0.7f, 240, 200, 0.1f},
    {"Crowd", "Volume_Ambiance", 2, 200, 200, 0.95f, 0, true},
    {"Music", "Volume_Music", 2, 110, 110, 0, 0, true},
};

Recording Play(const Tone& tone) {
  Recording recording{.m_rate = 22050};
  const auto rate = float(recording.m_rate);
  const int count = int(tone.m_seconds * rate + 0.5f), seam = count / 4;
  // The seed depends only on the name, not on the tone's place in the table.
  Random random(SoundId(tone.m_name).Value());
  std::vector<float> hiss;
  float soft = 0;
  // Each step moves 30% of the way to a new random value, which dulls the noise. The extra quarter
  // at the end is what a loop blends into its beginning.
  for (int i = 0; i < count + seam; ++i) hiss.push_back(soft += (random.Float(-1, 1) - soft) * 0.3f);
  float phase = 0;
  for (int i = 0; i < count; ++i) {
    const float part = float(i) / float(count);
    // Summing up the phase keeps the wave continuous while the frequency changes.
    phase += 2 * Pi * Lerp(tone.m_from, tone.m_to, part) / rate;
    const float pure = 0.7f * Sin(phase) + 0.2f * Sin(2 * phase) + 0.1f * Sin(3 * phase);
    float noise = 2 * hiss[size_t(i)], loudness = 0.5f;
    if (tone.m_loops) {
      const float mix = Clamp01(float(i) / float(seam));
      // The first sample is hiss[count], the natural successor of the last one, hiss[count - 1],
      // so the noise runs on across the loop. Square roots keep the power even, as the two
      // stretches are unrelated.
      noise = 2 * (hiss[size_t(i)] * std::sqrt(mix) + (i < seam ? hiss[size_t(count + i)] * std::sqrt(1 - mix) : 0));
    } else {
      // Rises over the first 5 ms (1/200 s) to avoid a click, then falls to zero by the square:
      // halfway through, 0.5 * 0.25 = 0.125 remains.
      loudness *= Clamp01(part * tone.m_seconds * 200) * (1 - part) * (1 - part);
    }
    // Blended noise can exceed 1, as both square roots add up to 1.41 mid-seam; unclamped, it
    // would not fit into 16 bits.
    recording.m_samples.push_back(int16_t(Clamp(loudness * Lerp(pure, noise, tone.m_hiss), -1, 1) * 32767));
  }
  return recording;
}

void WriteSounds(Output& out) {
  std::string bank = "{ \"type\": \"SoundBank\", \"parameters\": [";
  const char* separator = "\n";
  for (const char* volume : {"Volume_Main", "Volume_Ambiance", "Volume_Music", "Volume_Voice", "Volume_SFX"}) {
    bank += Format("{0}  {{ \"name\": \"{1}\", \"value\": 100, \"volume\": [[0, 0, 0, 0], [100, 1, 0.02, 0]] }}",
                   std::exchange(separator, ",\n"), volume);
  }
  bank += "\n], \"sounds\": [";
  // Without this reset, the list of sounds would begin with a comma.
  separator = "\n";
  for (const Tone& tone : Tones) {
    // The bank refers to this path without the extension.
    const std::string file = std::string("Sounds/") + tone.m_name;
    const Recording recording = Play(tone);
    out.Write(file + ".wav", TextOf(recording.Write()));
    bank += Format(
        "{0}  {{ \"name\": \"{1}\", \"reach\": {2}, \"loops\": {3}, \"parameters\": [\"Volume_Main\", \"{4}\"],\n"
        "    \"takes\": [ {{ \"file\": \"{5}\", \"length\": {6} }} ] }}",
        std::exchange(separator, ",\n"), tone.m_name, tone.m_reach, tone.m_loops ? "true" : "false", tone.m_volume,
        file, recording.Length());
  }
  out.Write("Sounds/tones.json", bank + "\n] }\n");
  // Both packages are written with empty contents; the sounds are in the .wav files.
  for (const char* package : {"Sounds/sound_sfx.pck", "Sounds/sound_en.pck"}) out.Write(package, "");
}

}  // namespace

void Generate(Output& out) { WriteSounds(out); }

}  // namespace Generator
