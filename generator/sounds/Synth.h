#pragma once
#include "engine/math/Random.h"

#include <span>
#include <vector>

namespace Generator {
using namespace Engine;

constexpr int SampleRate = 32000;
/// One channel.
using Signal = std::vector<float>;

constexpr size_t SampleAt(float seconds) { return size_t(seconds * SampleRate); }
/// Adds `part` from that sample on. The signal grows as needed.
void MixInto(Signal& signal, std::span<const float> part, size_t from, float gain);
/// Makes a loop of so many seconds: what rings on beyond its end is added to its beginning, so there is no seam.
void Fold(Signal& signal, float seconds);

/// A state-variable band-pass filter, which stays stable while its frequency moves. Its gain at the centre is 1.
class BandPass {
public:
  void Tune(float hertz, float q);
  float operator()(float input);

private:
  float m_g = 0, m_k = 1, m_a = 1, m_band = 0, m_low = 0;
};

/// When a layer sounds, in seconds, and how loud. It swells for a share of its time, and dies away in the rest.
struct Envelope {
  /// In place of that share, for loops: it holds its level, and cross-fades with its own next round.
  static constexpr float Steady = -1;

  float m_at, m_seconds, m_gain, m_swell = 0;

  size_t Samples() const;
  float At(size_t sample) const;
};

/// A frequency that glides during a layer.
struct Glide {
  float m_from, m_to = m_from;
  float At(float share) const { return m_from * std::pow(m_to / m_from, share); }
};

/// The modes of something that is struck, as multiples of the lowest.
using Modes = std::span<const float>;
inline constexpr float Steel[] = {1, 1.51f, 2.76f, 3.43f, 5.4f, 6.9f, 8.93f};
inline constexpr float Plate[] = {1, 1.34f, 1.73f, 2.33f, 2.91f, 3.87f, 4.61f, 6.1f};
inline constexpr float Wood[] = {1, 2.3f, 3.9f};
inline constexpr float Glass[] = {1, 2.32f, 4.25f};
inline constexpr float String[] = {1, 2, 3, 4, 5, 6, 7};

/// The two lowest formants of a vowel.
struct Vowel {
  float m_first, m_second;
};
inline constexpr Vowel Ah{750, 1200}, Eh{550, 1750}, Oh{450, 800};

/// Builds one recording out of layers. Each seed gives another take: other noise, and a slightly other tuning.
class Synth {
public:
  explicit Synth(uint64_t seed) : m_random(seed), m_tuning(m_random.Float(0.93f, 1.07f)) {}

  /// Filtered noise: air, wheels, fire. The higher `q`, the more it whistles. `flutter` is a tremolo, in hertz.
  Synth& Hiss(Envelope envelope, Glide hertz, float q, float flutter = 0);
  /// Something is struck and rings. Its higher modes die sooner.
  Synth& Ring(Envelope envelope, float hertz, Modes modes);
  /// The weight of a blow.
  Synth& Thump(Envelope envelope, Glide hertz);
  /// Detuned saws behind a filter: energy, horns.
  Synth& Hum(Envelope envelope, Glide hertz, float brightness, float flutter = 0);
  /// So many short pings at random times and pitches: debris, shards, sparks. With `rise` above 1 they are bubbles.
  Synth& Scatter(Envelope envelope, int count, Glide range, float pingSeconds, float rise = 1);
  /// So many hands, each once.
  Synth& Clap(Envelope envelope, int count);
  /// So many people, each with a pitch of his own, which goes up or down by `bend`.
  Synth& Shout(Envelope envelope, int count, Vowel vowel, float bend);

  float Between(float from, float to) { return m_random.Float(from, to); }
  Signal Take() { return std::move(m_signal); }

private:
  /// `retune` gets the share of the time that has passed, every few samples; `next` gives a sample.
  template <class Retune, class Next> Synth& Layer(const Envelope& envelope, float flutter, Retune retune, Next next);
  /// For one of many small things within the envelope.
  Envelope Grain(const Envelope& envelope, float seconds);
  float White() { return float(int32_t(m_random.Bits())) / 2147483648.0f; }

  Random m_random;
  float m_tuning;
  Signal m_signal;
};

}  // namespace Generator
