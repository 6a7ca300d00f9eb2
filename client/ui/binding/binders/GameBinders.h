#pragma once
#include "base/binding/BindTypes.h"
#include "base/utils/IntToStringCache.h"
#include "engine/canvas/text/Label.h"
#include "engine/canvas/widgets/Widget.h"
#include "shared/ui_toolkit/data/FontStyles.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

class ButtonInteractableBinder : public TargetBinder<bool, Button> {
public:
  ButtonInteractableBinder()
      : TargetBinder("Should button be interactable", "Button is only interactable when bound value is true") {}
  void Configure(int index) override;
  static void Describe(Schema<ButtonInteractableBinder>& s) { DescribeTarget(s, "button"); }
};

/// Displays a distance as "12m". Disables the label if the distance is out of range. All texts are created on first
/// use, in the language of that moment.
class DistanceToTextBinder : public TargetBinder<float, Label> {
public:
  float m_MinimalDistanceDisplay = 10, m_MaximalDistanceDisplay = 500;  // in metres
  int m_DistancePrecision = 0;                                          // number of decimals
  int m_DistanceAbbreviationTevraID = -1;                               // id of the localized unit; "m" if it isn't set

  DistanceToTextBinder() : TargetBinder("Text", "Set a label to a distance in metres") {}
  void Configure(int index) override;
  static void Describe(Schema<DistanceToTextBinder>&);

private:
  void BuildCache();
  float StepsPerMetre() const { return std::pow(10.0f, float(m_DistancePrecision)); }
  int ToFixed(float metres) const { return RoundToInt(StepsPerMetre() * metres); }

  std::optional<int> m_PreviousValue;
  std::optional<Zanter::IntToStringCache> m_StringCache;
};

/// Displays seconds as "1:15". The label is empty for times above 15 minutes.
class GameTimeToTextBinder : public TargetBinder<float, Label> {
public:
  GameTimeToTextBinder() : TargetBinder("Text", "Set a label to the game's time as a timer string") {}
  void Configure(int index) override;
  static void Describe(Schema<GameTimeToTextBinder>& s) { DescribeTarget(s, "textMesh"); }

private:
  std::optional<int> m_PreviousValue;
};

/// Displays points as "+5". The label is empty until there is a value.
class PointsToTextBinder : public TargetBinder<int32_t, Label> {
public:
  PointsToTextBinder() : TargetBinder("Text", "Set a label to an int as points") {}
  void Configure(int index) override;
  static void Describe(Schema<PointsToTextBinder>& s) { DescribeTarget(s, "TextMesh"); }

protected:
  void WhenWoken() override;

private:
  std::optional<int32_t> m_PreviousValue;
};

class FontStyleToFontBinder : public TargetBinder<Zanter::FontStyles, Label> {
public:
  FontStyleToFontBinder() : TargetBinder("Font Style", "Set the font style of a label") {}
  void Configure(int index) override;
  bool ReadsThroughManagers() const override { return true; }
  static void Describe(Schema<FontStyleToFontBinder>& s) { DescribeTarget(s, "textMesh"); }
};

/// Displays a flag on the toggle on the same node, and runs an action when the toggle changes.
class ToggleBinder2 : public BaseBinder {
public:
  Ref<Toggle> m_toggle;

  void Configure(int index) override;
  void Reset() override;
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override;
  std::string_view GetToolTip() const override { return "Set the is on value of a toggle"; }
  static void Describe(Schema<ToggleBinder2>& s) { s.Optional<&ToggleBinder2::m_toggle>(); }

protected:
  void WhenWoken() override { m_toggle->m_changed.Add(Bind<&ToggleBinder2::OnValueChanged>(this)); }
  void WhenDestroyed() override;

private:
  void OnValueChanged(bool isOn);

  BoolBindType m_dynamicData;
};

}  // namespace Velk::Corvale::Loomark
