// Music, fanfares and the notes of the menus. All pieces are written to one MIDI file, so that fluidsynth has to load
// each instrument only once. The recording of that file is then cut into pieces.
#include "generator/sounds/Bank.h"

#include <algorithm>
#include <map>
#include <sstream>
#include <utility>

namespace Generator {
namespace {

constexpr const char* SoundFont = "/usr/share/sounds/sf3/FluidR3Mono_GM.sf3";
constexpr float Sixteenth = 0.125f;  // seconds, at MIDI's default tempo of 120 beats per minute
constexpr int Bar = 16;

/// The value is the MIDI channel.
enum Instrument : uint8_t { Bass, Keys, Pad, Lead, Brass, Mallets, Guitar, Drums = 9 };
constexpr struct {
  Instrument m_channel;
  uint8_t m_program, m_pan;
} Instruments[] = {{Bass, 38, 64},  {Keys, 4, 40},     {Pad, 50, 80},   {Lead, 81, 58},
                   {Brass, 61, 70}, {Mallets, 11, 64}, {Guitar, 28, 96}};

/// Notes are written as "A4:2": pitch and length in sixteenths. "A3+C4:8" is a chord and "-:4" a rest. Notes without a
/// length are as long as the previous one. Drums use the General MIDI pitches: C2 kick, D2 snare, F#2 and A#2 hats, C#3
/// crash.
struct Line {
  Instrument m_instrument;
  uint8_t m_velocity;
  const char* m_notes;
  int m_firstBar = 0, m_rounds = 1;
};

struct Cue {
  const char* m_name;
  float m_decibels;
  const char* m_group;
  std::vector<Line> m_lines;
  int m_loopBars = 0;
};

// The menu's theme, in A minor: four bars of intro, a verse of eight, a chorus of eight, and four quieter bars.
constexpr const char* Chords = "A3+C4+E4:16 F3+A3+C4 G3+C4+E4 G3+B3+D4";
constexpr const char* ChorusChords = "F3+A3+C4:16 G3+B3+D4 A3+C4+E4 G3+B3+E4";
constexpr const char* Arpeggio =
    "A4:2 E5 C5 E5 A4 E5 B4 C5  F4 C5 A4 C5 F4 C5 G4 A4  G4 E5 C5 E5 G4 E5 D5 C5  G4 D5 B4 D5 G4 D5 A4 B4";
constexpr const char* VerseBass =
    "A1:3 A1 A2:2 A1:3 A1 G2:2  F1:3 F1 F2:2 F1:3 F1 A1:2  C2:3 C2 C3:2 C2:3 C2 E2:2  G1:3 G1 G2:2 G1:3 G1 B1:2";
constexpr const char* ChorusBass =
    "F1:2 F2 F1 F2 F1 F2 F1 F2  G1 G2 G1 G2 G1 G2 G1 G2  A1 A2 A1 A2 A1 A2 A1 A2  E1 E2 E1 E2 E1 E2 G1 G2";
constexpr const char* Chops =
    "-:2 A3+E4:1 A3+E4 -:2 A3+E4:2 -:2 A3+E4:1 A3+E4 -:2 A3+E4:2  -:2 F3+C4:1 F3+C4 -:2 F3+C4:2 -:2 F3+C4:1 F3+C4 -:2 "
    "F3+C4:2  -:2 G3+C4:1 G3+C4 -:2 G3+C4:2 -:2 G3+C4:1 G3+C4 -:2 G3+C4:2  -:2 G3+D4:1 G3+D4 -:2 G3+D4:2 -:2 G3+D4:1 "
    "G3+D4 -:2 G3+D4:2";
constexpr const char* Verse =
    "E5:6 D5:2 C5:4 B4:2 C5  A4:12 -:4  G4:4 C5 E5:3 D5 C5:2  D5:12 -:4  "
    "E5:6 G5:2 E5:4 D5:2 C5  A4:6 C5:2 F5:8  E5:6 D5:2 C5:4 E5  D5:8 B4:4 G4";
constexpr const char* Chorus =
    "A4:3 C5 F5:6 E5:2 C5  B4:3 D5 G5:6 F5:2 D5  E5:3 A5 E5:2 C5:4 D5  E5:12 -:4  "
    "A4:3 C5 F5:6 G5:2 A5  B5:3 G5 D5:6 E5:2 G5  A5:6 G5:2 E5:4 C5  B4:8 E5";
constexpr const char* Beat = "C2+F#2:2 F#2 D2+F#2 F#2:1 C2 F#2:2 C2+F#2 D2+F#2 A#2";
constexpr const char* Drive = "C2+F#2:2 A#2 C2+D2 A#2 C2+F#2 A#2 C2+D2 A#2:1 D2";

// clang-format off
const Cue Cues[] = {
  {"Music_Menu", -11, "Music", {
     {Pad, 58, Chords, 0, 3}, {Pad, 66, ChorusChords, 12, 2}, {Pad, 58, Chords, 20},
     {Keys, 62, Arpeggio, 0, 3}, {Keys, 70, ChorusChords, 12, 2}, {Keys, 62, Arpeggio, 20},
     {Bass, 92, VerseBass, 0, 3}, {Bass, 92, ChorusBass, 12, 2}, {Bass, 80, "A1:16 F1 C2 G1", 20},
     {Guitar, 76, Chops, 4, 2}, {Mallets, 96, Verse, 4}, {Lead, 66, Chorus, 12}, {Brass, 62, Chorus, 12},
     {Drums, 70, "C2:2 F#2 F#2 F#2 C2 F#2 F#2 F#2", 0, 4}, {Drums, 96, Beat, 4, 8}, {Drums, 100, Drive, 12, 8},
     {Drums, 62, "C2:4 F#2 F#2 F#2", 20, 4}, {Drums, 84, "C#3:128 C#3 C#3:16", 4}}, 24},

  {"Match_Victory", -9, "Music", {
     {Brass, 110, "G3+C4+E4:1 G3+C4+E4 G3+C4+E4:2 A3+C4+F4:3 B3+D4+G4 C4+E4+G4+C5:12"}, {Bass, 100, "C2:4 F2:3 G2 C2:10"},
     {Drums, 100, "D2:1 D2 D2:2 C2+D2:3 C2+D2 C2+C#3:8"}}},
  {"Match_Defeat", -11, "Music", {{Brass, 84, "C4+E4+A4:4 B3+D4+G#4 A3+C4+F4 A3+C4+E4:10"}, {Bass, 90, "A1:4 E2 D2 A1:10"}}},
  {"Match_Tied", -11, "Music", {{Brass, 92, "G3+C4+D4:3 G3+C4+D4 A3+D4+E4:12"}, {Bass, 90, "G1:6 A1:12"}}},
  {"Match_Countdown", -15, "SFX", {{Mallets, 120, "A5:2"}, {Lead, 60, "A4:1"}}},
  {"Match_TimeMark", -16, "SFX", {{Mallets, 110, "E5:1 A5 E5 A5:3"}}},
  {"Match_LastSeconds", -18, "SFX", {{Mallets, 110, "E6:1"}, {Drums, 90, "C#2:1"}}},
  {"Score_Own", -24, "SFX", {{Mallets, 90, "E6:1"}}},
  {"Score_Enemy", -29, "SFX", {{Keys, 80, "A3:1"}}},
  {"Score_NearOwn", -15, "SFX", {{Brass, 96, "C4+G4:1 C4+G4 E4+C5:4"}}},
  {"Score_NearEnemy", -15, "SFX", {{Brass, 96, "A3+D#4:1 A3+D#4 G#3+D4:4"}}},
  {"Zone_Won", -13, "SFX", {{Mallets, 110, "C5:1 E5 G5 C6:4"}, {Brass, 84, "-:3 C4+E4+G4:4"}}},
  {"Zone_Lost", -13, "SFX", {{Mallets, 110, "D#5:1 C5 A4 F#4:4"}, {Brass, 80, "-:3 F#3+A3+C4:4"}}},
  {"Zone_Neutral", -19, "SFX", {{Mallets, 90, "D5:1 G5:3"}}},
  {"Zone_Domination", -12, "SFX", {{Brass, 110, "A3+E4:2 A3+E4:1 C4+G4:3 D4+A4:7"}, {Drums, 100, "C2:3 C2 C2+C#3:4"}}},

  {"Ui_Start", -17, "SFX", {{Mallets, 90, "A4:1 E5 A5 B5:5"}, {Pad, 70, "A3+E4:8"}}},
  {"Ui_EnterMenu", -23, "SFX", {{Keys, 70, "A4+E5:4"}}},
  {"Ui_Confirm", -16, "SFX", {{Mallets, 105, "E5:1 A5:2"}}},
  {"Ui_Cancel", -18, "SFX", {{Mallets, 90, "E5:1 A4:2"}}},
  {"Ui_Select", -20, "SFX", {{Mallets, 90, "C6:1"}}},
  {"Ui_Popup", -19, "SFX", {{Keys, 90, "C5+G5:2"}}},
  {"Ui_Notification", -18, "SFX", {{Mallets, 95, "G5:1 D6:2"}}},
  {"Ui_Objective", -15, "SFX", {{Mallets, 105, "G5:1 C6 E6:3"}, {Keys, 80, "C4+G4:5"}}},
  {"Ui_Unlock", -13, "SFX", {{Mallets, 110, "C5:1 E5 G5 C6 E6 G6:4"}, {Brass, 90, "-:4 C4+G4+E5:6"}}},
  {"Ui_ProgressEnd", -16, "SFX", {{Mallets, 105, "A5+E6:4"}}},
  {"Ui_Pause", -18, "SFX", {{Keys, 90, "E5:1 C5 A4:2"}}},
  {"Ui_Resume", -18, "SFX", {{Keys, 90, "A4:1 C5 E5:2"}}},
};
// clang-format on

uint8_t PitchOf(std::string_view note) {
  const auto step = int(std::string_view("C D EF G A B").find(note.front()));
  return uint8_t(12 * (note.back() - '0' + 1) + step + (note[1] == '#'));
}

/// A MIDI file with one track. Our ticks are sixteenths. Those of the file are milliseconds, because MIDI players round
/// times to ticks.
class Score {
public:
  Score() {
    for (const auto& [channel, program, pan] : Instruments) {
      m_events.emplace(0, std::string{char(0xC0 | channel), char(program)});
      m_events.emplace(0, std::string{char(0xB0 | channel), 10, char(pan)});
    }
  }

  /// Returns the tick at which the line ends.
  int Add(const Line& line, int tick) {
    tick += line.m_firstBar * Bar;
    for (int round = 0, length = 1; round < line.m_rounds; ++round) {
      std::istringstream words(line.m_notes);
      for (std::string word; words >> word; tick += length) {
        const size_t colon = word.find(':');
        if (colon != word.npos) length = std::stoi(word.substr(colon + 1));
        std::istringstream chord(word.substr(0, colon));
        for (std::string note; std::getline(chord, note, '+') && note != "-";) {
          m_events.emplace(tick,
                           std::string{char(0x90 | line.m_instrument), char(PitchOf(note)), char(line.m_velocity)});
          m_events.emplace(tick + length, std::string{char(0x80 | line.m_instrument), char(PitchOf(note)), 0});
        }
      }
    }
    return tick;
  }

  std::string Write(int lastTick) {
    m_events.emplace(lastTick, std::string("\xFF\x2F\0", 3));
    std::string track;
    int before = 0;
    for (const auto& [tick, event] : m_events) {
      const int wait = 125 * (tick - std::exchange(before, tick));
      track += std::string{char(0x80 | wait >> 14), char(0x80 | wait >> 7), char(wait & 0x7F)} + event;
    }
    std::string file("MThd\0\0\0\6\0\0\0\1\1\xF4MTrk", 18);
    for (int shift = 24; shift >= 0; shift -= 8) file += char(track.size() >> shift);
    return file + track;
  }

private:
  std::multimap<int, std::string> m_events;
};

/// Cuts off the end of a sound that plays once, from the point where it has become 50 dB quieter.
void Trim(Channels& channels) {
  const Signal& left = channels.front();
  const float quiet = std::ranges::max(left) * 0.003f;
  const auto length =
      size_t(left.rend() - std::find_if(left.rbegin(), left.rend(), [&](float x) { return Abs(x) > quiet; }));
  for (Signal& channel : channels) {
    channel.resize(length);
    for (size_t i = 0, fade = std::min(length, SampleAt(0.05f)); i < fade; ++i)
      channel[length - 1 - i] *= float(i) / float(fade);
  }
}

}  // namespace

void AddMusic(Bank& bank) {
  constexpr int RingOut = 14;  // pause after each piece, in sixteenths
  Score score;
  std::vector<int> starts{0};
  for (const Cue& cue : Cues) {
    int end = 0;
    for (const Line& line : cue.m_lines) end = std::max(end, score.Add(line, starts.back()));
    starts.push_back(end + RingOut);
  }
  const Channels all = RecordProgram({"fluidsynth", "-niq", "-o", "synth.dynamic-sample-loading=1", "-C0", "-g", "0.5",
                                      "-r", std::to_string(SampleRate), "-F", "{}", SoundFont, "<>"},
                                     score.Write(starts.back() + Bar));
  for (size_t i = 0; i < std::size(Cues); ++i) {
    const Cue& cue = Cues[i];
    Channels channels;
    for (const Signal& whole : all) {
      const auto at = [&](int tick) {
        return whole.begin() + ptrdiff_t(std::min(SampleAt(float(tick) * Sixteenth), whole.size()));
      };
      Signal& channel = channels.emplace_back(at(starts[i]), at(starts[i + 1] - 1));
      if (cue.m_loopBars) Fold(channel, float(cue.m_loopBars * Bar) * Sixteenth);
    }
    if (!cue.m_loopBars) Trim(channels);
    SoundDefinition& sound = bank.Add(cue.m_name, cue.m_decibels, cue.m_group);
    sound.m_loops = cue.m_loopBars > 0;
    sound.m_isDry = true;
    sound.m_maxInstances = 3;
    bank.AddTake(channels);
  }
}

}  // namespace Generator
