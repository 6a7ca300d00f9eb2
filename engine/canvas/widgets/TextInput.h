#pragma once
#include "engine/canvas/widgets/Widget.h"

namespace Engine {

class Input;
class Label;
class Rect;
struct InputEvent;

/// A line that the player writes. Writing begins with a click or with "confirm", and ends with Enter, Escape or when
/// something else is selected. Meanwhile no key does anything else.
class TextInput : public Widget, public ISubmit {
public:
  Event<const std::string&> m_changed;
  Event<const std::string&> m_entered;  // with Enter
  bool m_masked = false;                // shows dots, also in dumps
  bool m_hasLines = false;        // Enter begins a new line, and the text wraps; the caret hangs from the upper left
  int m_most = 0;                 // characters; 0: any number
  bool m_beginsByTyping = false;  // while it is selected, the first letter begins the writing

  Ref<Label> m_text;
  Ref<Node> m_placeholder;  // is there while nothing is written
  Ref<Rect> m_caret;        // beside the text, in the same element

  const std::string& Text() const { return m_written; }
  /// Line breaks (unless it has lines) and control characters are left out, as in everything that is typed or pasted.
  void SetText(std::string_view text);

  bool IsWriting() const { return m_isWriting; }
  void Begin();
  void End();

  void WhenClicked(const PointerEvent& event) override;
  void WhenSubmitted() override { m_isWriting ? End() : Begin(); }  // only a pad can while it is writing
  void WhenDeselected() override;
  bool WhenSteered(Vec2 direction) override { return m_isWriting || Widget::WhenSteered(direction); }
  std::string DebugText() const override { return m_isWriting ? "writing" : Widget::DebugText(); }
  static void Describe(Schema<TextInput>&);

protected:
  void WhenWoken() override;
  void WhenDisabled() override;
  void EachLateFrame() override;

private:
  void GiveKeysBack();
  void HearFirstLetter(const InputEvent& event);
  void Hear(const InputEvent& event);
  void PressKey(const InputEvent& event);
  void Write(std::string_view text);
  /// Takes out the characters between there and the caret.
  void RemoveTo(size_t place);
  size_t Before(size_t place) const;
  size_t After(size_t place) const;
  void Show();
  void PlaceCaret();
  void PlaceCaretInLines(Rect& text, uint32_t character);

  std::string m_written;
  size_t m_place = 0;  // of the caret, in bytes
  bool m_isWriting = false;
  bool m_isLettingGo = false;  // the keys come back with the next frame, or Enter would do more than end this
  double m_lastChange = 0;
};

}  // namespace Engine
