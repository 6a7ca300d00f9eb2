#pragma once
#include "engine/canvas/widgets/Widget.h"

namespace Engine {

class Input;
class Label;
class RectTransform;
struct InputEvent;

/// A text field. Editing begins with a click or with "confirm", and ends with Enter, with Escape, or when something
/// else is selected. While the player is editing, keys have no other effect.
class TextInput : public Widget, public ISubmit {
public:
  Event<const std::string&> m_changed;
  Event<const std::string&> m_entered;  // raised when the player presses Enter
  bool m_masked = false;                // shows dots instead of the text, also in dumps of the canvas
  /// Allows multiple lines: Enter adds a line break, and the text wraps. Anchor the caret at the upper left.
  bool m_hasLines = false;
  int m_maxLength = 0;            // maximum number of characters; 0: unlimited
  bool m_beginsByTyping = false;  // typing or Backspace starts editing while it is selected

  Ref<Label> m_text;
  Ref<Node> m_placeholder;     // visible while the text is empty
  Ref<RectTransform> m_caret;  // in the same parent as the text

  const std::string& Text() const { return m_value; }
  /// Line breaks (unless m_hasLines is set) and control characters are removed, also from typed and pasted text.
  void SetText(std::string_view text);

  bool IsWriting() const { return m_isWriting; }
  void Begin();
  void End();

  void WhenClicked(const PointerEvent& event) override;
  void WhenSubmitted() override { m_isWriting ? End() : Begin(); }  // while editing, only a gamepad can call this
  void WhenDeselected() override;
  std::string DebugText() const override { return m_isWriting ? "writing" : Widget::DebugText(); }
  static void Describe(Schema<TextInput>&);

protected:
  void WhenWoken() override;
  void WhenDisabled() override;
  void EachLateFrame() override;

private:
  void ReturnKeys();
  void HandleFirstKey(const InputEvent& event);
  void HandleInput(const InputEvent& event);
  void PressKey(const InputEvent& event);
  void Write(std::string_view text);
  /// Removes the text between `position` and the caret.
  void RemoveTo(size_t position);
  size_t Before(size_t position) const;
  size_t After(size_t position) const;
  void Show();
  void PlaceCaret();
  void PlaceCaretInLines(RectTransform& text, uint32_t character);

  std::string m_value;
  std::string m_unfinished;    // composed by an input method at the caret; until it is finished, keys do nothing here
  size_t m_caretPosition = 0;  // in bytes
  bool m_isWriting = false;
  /// Editing has ended, but other uses of the keyboard resume only in the next frame, so that Enter doesn't trigger
  /// them.
  bool m_keepsKeyboard = false;
  double m_lastChange = 0;
};

}  // namespace Engine
