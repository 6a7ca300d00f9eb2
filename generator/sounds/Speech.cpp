// The announcer's lines, spoken by the speech synthesizer flite as if through the loudspeakers of the arena.
#include "engine/text/Format.h"
#include "generator/sounds/Bank.h"

#include <algorithm>

namespace Generator {
namespace {

constexpr int FirstSubtitle = 1340;  // line id of the first subtitle; the others follow it

constexpr struct Speech {
  const char *m_name, *m_english, *m_portuguese;
  const char* m_spoken = m_english;  // spelling for the synthesizer, where it would mispronounce the text
} Speeches[] = {
    {"Intro", "Skaters, take the zones!", "Patinadores, tomem as zonas!"},
    {"Countdown", "Get ready!", "Preparem-se!"},
    {"LastMinute", "One minute left!", "Falta um minuto!"},
    {"AlmostWin", "Victory is close!", "A vitória está perto!"},
    {"AlmostLost", "They are about to win!", "Eles estão prestes a vencer!"},
    {"TeamWins", "And that is the match!", "E fim de partida!"},
    {"Ahead", "Your team pulls ahead!", "Sua equipe abre vantagem!"},
    {"EnemyAhead", "The enemy pulls ahead!", "O inimigo abre vantagem!"},
    {"CapturedA", "Zone A captured!", "Zona A capturada!", "Zone ay captured!"},
    {"CapturedB", "Zone B captured!", "Zona B capturada!"},
    {"CapturedC", "Zone C captured!", "Zona C capturada!"},
    {"LostA", "Zone A lost!", "Zona A perdida!", "Zone ay lost!"},
    {"LostB", "Zone B lost!", "Zona B perdida!"},
    {"LostC", "Zone C lost!", "Zona C perdida!"},
    {"Domination", "Total domination!", "Domínio total!"},
    {"EnemyDomination", "The enemy holds every zone!", "O inimigo controla todas as zonas!"},
    {"LostAll", "You have no zones left!", "Vocês não têm mais zonas!"},
    {"Hoarding", "Your team is taking over!", "Sua equipe está dominando!"},
    {"EnemyHoarding", "The enemy is taking over!", "O inimigo está dominando!"},
};

/// Makes a voice sound like a loudspeaker in an arena: a narrow frequency band, slight distortion, and echoes from
/// distant stands.
Signal ThroughLoudspeaker(Signal voice) {
  BandPass horn;
  horn.Tune(1300, 0.45f);
  for (float& sample : voice) sample = std::tanh(6 * horn(sample));
  const auto isLoud = [](float sample) { return Abs(sample) > 0.01f; };
  voice.erase(std::find_if(voice.rbegin(), voice.rend(), isLoud).base(), voice.end());
  voice.erase(voice.begin(), std::ranges::find_if(voice, isLoud));
  Signal heard = voice;
  MixInto(heard, voice, SampleAt(0.13f), 0.2f);
  MixInto(heard, voice, SampleAt(0.29f), 0.08f);
  return heard;
}

void WriteSubtitles(Output& out, std::string_view language, const char* Speech::*text) {
  std::string lines;
  int id = FirstSubtitle;
  for (const Speech& speech : Speeches)
    lines += Format("{0}\n  \"{1}\": \"{2}\"", lines.empty() ? "{" : ",", id++, speech.*text);
  out.Write(Format("Texts/{0}/subtitles.json", language), lines + "\n}\n");
}

}  // namespace

void AddSpeech(Bank& bank, Output& out) {
  int subtitle = FirstSubtitle;
  for (const Speech& speech : Speeches) {
    SoundDefinition& sound = bank.Add(Format("Announcer_{0}", speech.m_name), -8, "Voice");
    sound.m_isDry = true;
    sound.m_markers = {{std::to_string(subtitle++), 0}};
    const Channels voice =
        RecordProgram({"flite", "-voice", "rms", "--setf", "duration_stretch=0.9", "--setf", "int_f0_target_mean=118",
                       "--setf", "int_f0_target_stddev=24", "-t", speech.m_spoken, "-o", "{}"});
    SoundTake& take = bank.AddTake({ThroughLoudspeaker(voice.front())});
    take.m_group = "Language";
    take.m_value = "English(US)";
  }
  WriteSubtitles(out, "English", &Speech::m_english);
  WriteSubtitles(out, "BrazilianPortuguese", &Speech::m_portuguese);
}

}  // namespace Generator
