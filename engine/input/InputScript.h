#pragma once
#include "engine/device/InputEvent.h"
#include "engine/event/Call.h"

#include <memory>
#include <optional>

namespace Engine {

/// What a script can ask about the screen.
class IScriptView {
public:
  virtual ~IScriptView() = default;
  /// Where that element can be pressed, in parts of the screen. Without such a place, `problem` tells why.
  virtual std::optional<Vec2> PlaceOf(std::string_view name, std::string& problem) = 0;
  virtual bool ShowsElement(std::string_view name) = 0;
  virtual bool ShowsText(std::string_view text) = 0;
};

/// Plays what is written in a text, as if a player did it. Each line begins with the seconds since the first frame,
/// which never fall, and tells one thing:
///
///     # comment
///     0.5  W down              any key, button or axis, by the names in Element.h
///     0.8  W up
///     1    Space tap           down and up at once; the game sees it for one frame
///     1    PadLeftX -0.7       a value of its own, or so many pixels of MouseX
///     2    mouse 0.5 0.25      the mouse points there, in parts of the screen from the lower left corner
///     2.5  finger 1 down 0.1 0.2
///     2.6  finger 1 at 0.15 0.3
///     2.9  finger 1 up
///     3    text Hello there
///     4    focus lost          or gained
///     5    pad unplugged       it comes back when it is used again
///     +0.5 Down tap            so long after the line before; a plus alone is a tenth of a second
///
/// A walk through screens needs neither pixels nor seconds. The script's time stands still while one of these waits,
/// and the script fails when that takes too long:
///
///     + wait Options           until an element of that name is seen; screens are called like their types
///     + see Victory            until a text that contains this is seen
///     + click btnPlay          with the mouse, once it can be reached. "Options/btnBack" is the one below Options
///     + touch btnPlay          the same with a finger, which shakes a little
///     + picture menu.png       without a window, this needs --picture as well
///     + quit
class InputScript : public IInputSource {
public:
  explicit InputScript(std::string_view text);

  /// The first line that couldn't be read, and why. Nothing is played then. Empty when all is well.
  const std::string& Error() const { return m_error; }

  void Poll(double now, std::vector<InputEvent>& to) override;

  static constexpr double LongestWait = 600;  // seconds; a match has to fit

  /// What the program around it does for the lines that need more than devices.
  std::unique_ptr<IScriptView> m_view;
  Call<void(const std::string& file)> m_savePicture;
  /// For `quit`, and with a reason when waiting was in vain.
  Call<void(const std::string& failure)> m_quit;

private:
  struct Command {
    enum class Kind : uint8_t { Wait, See, Click, Touch, Picture, Quit };
    Kind m_kind;
    std::string m_about;
    double m_time;
    size_t m_eventsBefore;
  };

  double ReadTime(std::istream& line);
  bool ReadCommand(const std::string& word, std::istream& line);
  void PlayEvents(size_t end, double now, std::vector<InputEvent>& to);
  /// False while it has to wait.
  bool Play(const Command& command, double now, std::vector<InputEvent>& to);
  void ReadLine(std::istream& line);
  void ReadElement(const std::string& name, std::istream& line, InputEvent event);
  void AddPad(InputEvent event);

  std::vector<InputEvent> m_events;  // timed from the first frame
  std::vector<Command> m_commands;
  size_t m_next = 0, m_nextCommand = 0;
  double m_lastTime = 0;  // of the line that was read last
  double m_waited = 0;    // for the present command
  std::string m_problem;  // why
  bool m_hasPad = false;
  double m_begin = -1;
  std::string m_error;
};

}  // namespace Engine
