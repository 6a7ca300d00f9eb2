#include "generator/sounds/Synth.h"

#include "engine/math/Math.h"

#include <cmath>
#include <complex>

namespace Generator {
namespace {

constexpr float CrossFadeSeconds = 0.2f;
constexpr size_t ControlPeriod = 16;  // number of samples between two changes of gain and tuning
constexpr float HighestHertz = 0.45f * SampleRate;

/// A sawtooth wave with a rounded edge, which avoids aliasing.
struct Saw {
  float m_phase = 0, m_step = 0;

  float operator()() {
    if ((m_phase += m_step) >= 1) m_phase -= 1;
    const float after = Max(1 - m_phase / m_step, 0), before = Max(1 - (1 - m_phase) / m_step, 0);
    return 2 * m_phase - 1 + after * after - before * before;
  }
};

}  // namespace

void MixInto(Signal& signal, std::span<const float> part, size_t from, float gain) {
  signal.resize(std::max(signal.size(), from + part.size()));
  for (size_t i = 0; i < part.size(); ++i) signal[from + i] += part[i] * gain;
}

void Fold(Signal& signal, float seconds) {
  const size_t length = SampleAt(seconds);
  for (size_t i = length; i < signal.size(); ++i) signal[i % length] += signal[i];
  signal.resize(length);
}

void BandPass::Tune(float hertz, float q) {
  m_g = std::tan(Pi * Min(hertz, HighestHertz) / SampleRate);
  m_k = 1 / q;
  m_a = 1 / (1 + m_g * (m_g + m_k));
}

float BandPass::operator()(float input) {
  const float band = m_a * (m_band + m_g * (input - m_low));
  m_band = 2 * band - m_band;
  m_low += 2 * m_g * band;
  return band * m_k;
}

size_t Envelope::Samples() const { return SampleAt(m_seconds + (m_attack == Steady ? CrossFadeSeconds : 0)); }

float Envelope::At(size_t sample) const {
  const float time = float(sample) / SampleRate;
  if (m_attack == Steady) {
    return m_gain * std::sqrt(Clamp01(Min(time, m_seconds + CrossFadeSeconds - time) / CrossFadeSeconds));
  }
  const float attack = Max(m_attack * m_seconds, 0.001f);
  if (time < attack) return m_gain * (time / attack) * (time / attack);
  const float decay = Clamp01((time - attack) / (m_seconds - attack));
  return m_gain * std::exp(-3 * decay) * (1 - decay);
}

template <class Retune, class Next>
Synth& Synth::Layer(const Envelope& envelope, float flutter, Retune retune, Next next) {
  const size_t count = envelope.Samples(), first = SampleAt(envelope.m_at);
  m_signal.resize(std::max(m_signal.size(), first + count));
  float gain = 0;
  for (size_t block = 0; block < count; block += ControlPeriod) {
    retune(float(block) / float(count));
    const size_t end = std::min(block + ControlPeriod, count);
    const float tremolo = flutter > 0 ? 0.6f - 0.4f * std::cos(2 * Pi * flutter * float(end) / SampleRate) : 1;
    const float step = (envelope.At(end) * tremolo - gain) / float(end - block);
    for (size_t i = block; i < end; ++i) m_signal[first + i] += next() * (gain += step);
  }
  return *this;
}

Synth& Synth::Hiss(Envelope envelope, Glide hertz, float q, float flutter) {
  BandPass first, second;
  float loudness = 1;  // makes up for the loudness that a narrow frequency band loses
  const auto retune = [&](float share) {
    const float centre = hertz.At(share) * m_tuning;
    first.Tune(centre, q);
    second.Tune(centre, 0.6f);
    loudness = std::sqrt(Max(q, 0.6f) * 5000 / centre);
  };
  return Layer(envelope, flutter, retune, [&] { return loudness * second(first(White())); });
}

Synth& Synth::Ring(Envelope envelope, float hertz, Modes modes) {
  for (const float mode : modes) {
    const float frequency = hertz * mode * Between(0.995f, 1.005f);
    const float gain = envelope.m_gain * Between(0.3f, 0.6f) / std::sqrt(mode);
    Thump({envelope.m_at, envelope.m_seconds / std::sqrt(mode), gain, envelope.m_attack}, {frequency});
  }
  return Hiss({envelope.m_at, 0.015f, envelope.m_gain}, {Min(hertz * 4, 6000)}, 0.6f);
}

Synth& Synth::Thump(Envelope envelope, Glide hertz) {
  if (Max(hertz.m_from, hertz.m_to) * m_tuning > HighestHertz) return *this;
  std::complex<float> phase = 1, turn;
  const auto retune = [&](float share) { turn = std::polar(1.0f, 2 * Pi * hertz.At(share) * m_tuning / SampleRate); };
  return Layer(envelope, 0, retune, [&] { return (phase *= turn).imag(); });
}

Synth& Synth::Hum(Envelope envelope, Glide hertz, float brightness, float flutter) {
  Saw low{Between(0, 1)}, high{Between(0, 1)};
  BandPass filter;
  const auto retune = [&](float share) {
    const float pitch = hertz.At(share) * m_tuning;
    low.m_step = pitch * 0.996f / SampleRate;
    high.m_step = pitch * 1.004f / SampleRate;
    filter.Tune(pitch * brightness, 1.2f);
  };
  return Layer(envelope, flutter, retune, [&] { return filter(low() + high()); });
}

Envelope Synth::Grain(const Envelope& envelope, float seconds) {
  const float time = Between(0, envelope.m_seconds);
  const float gain = envelope.m_attack == Envelope::Steady ? envelope.m_gain : envelope.At(SampleAt(time));
  return {envelope.m_at + time, seconds * Between(0.6f, 1.4f), gain * Between(0.3f, 1)};
}

Synth& Synth::Scatter(Envelope envelope, int count, Glide range, float pingSeconds, float rise) {
  for (int i = 0; i < count; ++i) {
    const float hertz = range.At(Between(0, 1));
    Thump(Grain(envelope, pingSeconds), {hertz, hertz * rise});
  }
  return *this;
}

Synth& Synth::Clap(Envelope envelope, int count) {
  for (int i = 0; i < count; ++i) {
    const Envelope hand = Grain(envelope, 0.04f);
    Hiss(hand, {Between(800, 2400)}, 2);
  }
  return *this;
}

Synth& Synth::Shout(Envelope envelope, int count, Vowel vowel, float bend) {
  for (int i = 0; i < count; ++i) {
    Envelope voiceEnvelope = envelope;
    voiceEnvelope.m_at += Between(0, 0.12f) * envelope.m_seconds;
    voiceEnvelope.m_seconds *= Between(0.7f, 1);
    voiceEnvelope.m_gain /= std::sqrt(float(count));
    const float pitch = Between(130, 380), throat = Between(0.88f, 1.15f), glide = bend * Between(0.9f, 1.1f);
    Saw voice{Between(0, 1)};
    BandPass first, second;
    first.Tune(vowel.m_first * throat, 4);
    second.Tune(vowel.m_second * throat, 5);
    float waver = 0;
    const auto retune = [&](float share) {
      waver = waver * 0.99f + White() * 0.006f;
      voice.m_step = pitch * (1 + (glide - 1) * share + waver) / SampleRate;
    };
    Layer(voiceEnvelope, 0, retune, [&] {
      const float breath = voice() + 0.6f * White();
      return 3 * (first(breath) + 0.7f * second(breath));
    });
  }
  return *this;
}

}  // namespace Generator
