#pragma once
#include "engine/device/InputEvent.h"

namespace Engine {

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
class InputScript : public IInputSource {
public:
  explicit InputScript(std::string_view text);

  /// The first line that couldn't be read, and why. Nothing is played then. Empty when all is well.
  const std::string& Error() const { return m_error; }

  void Poll(double now, std::vector<InputEvent>& to) override;

private:
  void ReadLine(std::istream& line);
  void ReadElement(const std::string& name, std::istream& line, InputEvent event);
  void AddPad(InputEvent event);

  std::vector<InputEvent> m_events;  // timed from the first frame
  size_t m_next = 0;
  bool m_hasPad = false;
  double m_begin = -1;
  std::string m_error;
};

}  // namespace Engine
