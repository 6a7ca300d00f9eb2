#pragma once
#include "client/game/ui_toolkit/binders/LibraryBindTypes.h"
#include "engine/canvas/text/Label.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Base class of binders that show one value in a label. The label can be specified in the file as `label`.
template <class T> class LabelBinder : public TargetBinder<T, Label> {
public:
  template <class Binder> static void Describe(Schema<Binder>& s) { LabelBinder::DescribeTarget(s, "label"); }

protected:
  using TargetBinder<T, Label>::TargetBinder;
};

/// For a label that shows the name of a player, set `"tags": false` on the label, so that markup in the name isn't
/// applied.
class StringToTextBinder : public LabelBinder<std::string> {
public:
  StringToTextBinder() : LabelBinder("Text", "Set the text of a label from a string") {}
  void Configure(int index) override;
};

class IntToTextBinder : public LabelBinder<int32_t> {
public:
  IntToTextBinder() : LabelBinder("Text", "Set the text of a label from an int") {}
  void Configure(int index) override;

private:
  std::optional<int32_t> m_previousNumber;
};

class FloatToTextBinder : public LabelBinder<float> {
public:
  FloatToTextBinder() : LabelBinder("Text", "Set the text of a label from a float") {}
  void Configure(int index) override;

private:
  std::optional<float> m_previousValue;
};

class IntToFontSize : public LabelBinder<int32_t> {
public:
  IntToFontSize() : LabelBinder("Font Size", "Set the font size of a label") {}
  void Configure(int index) override;
};

/// Shows only the first characters of a text. The initial number is 0, so a timer can reveal the text gradually.
class TextCharacterLengthBinder : public LabelBinder<int32_t> {
public:
  TextCharacterLengthBinder() : LabelBinder("Max Chars", "Set the number of visible characters of a label") {}
  void Configure(int index) override;

protected:
  void WhenEnabled() override;
};

/// Sets the font of a label. Does nothing if the font is null.
class FontBinder : public BaseBinder {
public:
  void Configure(int index) override;
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override { return {Slot<Font>("Font")}; }
  std::string_view GetToolTip() const override { return "Set the font of a label, from the font style sheet"; }

private:
  Ref<Label> m_label;
};

}  // namespace Velk::Corvale::Orvix
