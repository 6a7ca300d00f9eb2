#pragma once
#include "engine/math/Random.h"

#include <span>
#include <vector>

namespace Generator {
using namespace Engine;

constexpr int SampleRate = 32000;
/// The samples of one channel.
using Signal = std::vector<float>;

constexpr size_t SampleAt(float seconds) { return size_t(seconds * SampleRate); }
/// Adds `part` to the signal, starting at the sample `from`. The signal grows as needed.
void MixInto(Signal& signal, std::span<const float> part, size_t from, float gain);
/// Turns the signal into a loop of that length. The sound after its end is added to the beginning, so that there is no
/// audible seam.
void Fold(Signal& signal, float seconds);

/// A state-variable band-pass filter. It stays stable while its frequency changes. Its gain at the centre frequency
/// is 1.
class BandPass {
public:
  void Tune(float hertz, float q);
  float operator()(float input);

private:
  float m_g = 0, m_k = 1, m_a = 1, m_band = 0, m_low = 0;
};

/// Describes when a layer sounds, in seconds, and how loud. It gets louder during the share `m_attack` of its time, and
/// fades away in the rest.
struct Envelope {
  /// A value of `m_attack` for loops: the loudness stays constant, and the end is cross-faded with the beginning.
  static constexpr float Steady = -1;

  float m_at, m_seconds, m_gain, m_attack = 0;

  size_t Samples() const;
  float At(size_t sample) const;
};

/// A frequency in hertz that changes during a layer.
struct Glide {
  float m_from, m_to = m_from;
  float At(float share) const { return m_from * std::pow(m_to / m_from, share); }
};

/// Frequencies at which an object rings when it is struck, as multiples of the lowest one.
using Modes = std::span<const float>;
inline constexpr float Steel[] = {1, 1.51f, 2.76f, 3.43f, 5.4f, 6.9f, 8.93f};
inline constexpr float Plate[] = {1, 1.34f, 1.73f, 2.33f, 2.91f, 3.87f, 4.61f, 6.1f};
inline constexpr float Wood[] = {1, 2.3f, 3.9f};
inline constexpr float Glass[] = {1, 2.32f, 4.25f};
inline constexpr float String[] = {1, 2, 3, 4, 5, 6, 7};

/// The two lowest formants of a vowel, in hertz.
struct Vowel {
  float m_first, m_second;
};
inline constexpr Vowel Ah{750, 1200}, Eh{550, 1750}, Oh{450, 800};

/// Builds a recording out of layers. Each seed results in another take, with different noise and slightly different
/// tuning.
class Synth {
public:
  explicit Synth(uint64_t seed) : m_random(seed), m_tuning(m_random.Float(0.93f, 1.07f)) {}

  /// Adds filtered noise: air, wheels, fire. The higher `q`, the more it whistles. `flutter` is the frequency of a
  /// tremolo in hertz.
  Synth& Hiss(Envelope envelope, Glide hertz, float q, float flutter = 0);
  /// Adds the ringing of an object that is struck. Its higher modes fade sooner.
  Synth& Ring(Envelope envelope, float hertz, Modes modes);
  /// Adds the low thump of a heavy blow.
  Synth& Thump(Envelope envelope, Glide hertz);
  /// Adds detuned sawtooth waves behind a filter: energy, horns. `brightness` is the frequency of the filter as a
  /// multiple of the pitch.
  Synth& Hum(Envelope envelope, Glide hertz, float brightness, float flutter = 0);
  /// Adds `count` short pings at random times and pitches: debris, shards, sparks. The pitch of each ping changes by
  /// the factor `rise`; above 1, they sound like bubbles.
  Synth& Scatter(Envelope envelope, int count, Glide range, float pingSeconds, float rise = 1);
  /// Adds `count` claps at random times.
  Synth& Clap(Envelope envelope, int count);
  /// Adds `count` people who shout a vowel. Each has their own pitch, which changes by the factor `bend`.
  Synth& Shout(Envelope envelope, int count, Vowel vowel, float bend);

  float Between(float from, float to) { return m_random.Float(from, to); }
  Signal Take() { return std::move(m_signal); }

private:
  /// `retune` is called every few samples with the share of the time that has passed. `next` returns the next sample.
  template <class Retune, class Next> Synth& Layer(const Envelope& envelope, float flutter, Retune retune, Next next);
  /// Returns the envelope of one of many small sounds at a random time within `envelope`.
  Envelope Grain(const Envelope& envelope, float seconds);
  float White() { return float(int32_t(m_random.Bits())) / 2147483648.0f; }

  Random m_random;
  float m_tuning;
  Signal m_signal;
};

}  // namespace Generator
