#pragma once
#include "engine/device/InputEvent.h"
#include "engine/event/Callback.h"

#include <memory>
#include <optional>

namespace Engine {

/// Answers a script's queries about what is on the screen.
class IScriptView {
public:
  virtual ~IScriptView() = default;
  /// Returns where the element can be pressed, as a fraction of the screen. If it can't be pressed, `problem` explains
  /// why.
  virtual std::optional<Vec2> PositionOf(std::string_view name, std::string& problem) = 0;
  virtual bool ShowsElement(std::string_view name) = 0;
  virtual bool ShowsText(std::string_view text) = 0;
};

/// Simulates a player's input as described in a text. Each line begins with a time in seconds since the first frame,
/// which must not decrease, followed by one event:
///
///     # comment
///     0.5  W down              any key, button or axis, by its name in Element.h
///     0.8  W up
///     1    Space tap           pressed and released immediately; the game sees it for one frame
///     1    PadLeftX -0.7       a value of an axis, or a distance in pixels for MouseX
///     2    mouse 0.5 0.25      moves the mouse, to a fraction of the screen from the lower left
///     2.5  finger 1 down 0.1 0.2
///     2.6  finger 1 at 0.15 0.3
///     2.9  finger 1 up
///     3    text Hello there
///     4    focus lost          or gained
///     5    pad unplugged       it is plugged in again when it is used
///     +0.5 Down tap            relative to the time of the previous line; "+" alone is 0.1 s
///
/// These commands navigate through screens without pixels and exact times. While one of them waits, the script's time
/// stops. If it waits too long, the script fails:
///
///     + wait Options           until an element of this name is visible; screens are named like their types
///     + see Victory            until a text that contains this is visible
///     + click btnPlay          with the mouse, once it can be reached; "Options/btnBack" is inside Options
///     + touch btnPlay          the same with a finger, which shakes a little
///     + picture menu.png       in headless runs, this also needs --picture
///     + quit
class InputScript : public IInputSource {
public:
  explicit InputScript(std::string_view text);

  /// Returns the first line that couldn't be read, and the reason. In this case the script plays nothing. Empty if
  /// there is no error.
  const std::string& Error() const { return m_error; }

  void Poll(double now, std::vector<InputEvent>& to) override;

  static constexpr double MaxWait = 600;  // in seconds; must be longer than a match

  /// Set these before the first call of Poll, for the commands that need more than devices.
  std::unique_ptr<IScriptView> m_view;
  Callback<void(const std::string& file)> m_savePicture;
  /// Called by `quit` with an empty string, and with the reason when a command has waited too long.
  Callback<void(const std::string& failure)> m_quit;

private:
  struct Command {
    enum class Kind : uint8_t { Wait, See, Click, Touch, Picture, Quit };
    Kind m_kind;
    std::string m_argument;
    double m_time;
    size_t m_eventsBefore;
  };

  double ReadTime(std::istream& line);
  bool ReadCommand(const std::string& word, std::istream& line);
  void PlayEvents(size_t end, double now, std::vector<InputEvent>& to);
  /// Runs a command. Returns false if it must be repeated in the next frame.
  bool Play(const Command& command, double now, std::vector<InputEvent>& to);
  void ReadLine(std::istream& line);
  void ReadElement(const std::string& name, std::istream& line, InputEvent event);
  void AddPad(InputEvent event);

  std::vector<InputEvent> m_events;  // times are relative to the first frame
  std::vector<Command> m_commands;
  size_t m_next = 0, m_nextCommand = 0;
  double m_lastTime = 0;  // time of the previous line while reading
  Vec2 m_mouse;           // position in the previous line for the mouse while reading
  double m_waited = 0;    // time that the current command has waited, in seconds
  std::string m_problem;  // why the current command has to wait
  bool m_hasPad = false;
  double m_begin = -1;  // time of the first frame plus all waits; -1 before the first frame
  std::string m_error;
};

}  // namespace Engine
