#include "client/ui/binding/binders/GameBinders.h"

#include "engine/text/Format.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Velk::Corvale::Loomark {

void ButtonInteractableBinder::Configure(int index) {
  if (m_target) m_target->m_locked = !ReadBool(index);
}

void DistanceToTextBinder::BuildCache() {
  std::string unit;
  if (!Zanter::LocalizationDB::Localize(m_DistanceAbbreviationTevraID, unit)) unit = "m";
  const std::string format = "{0:F" + std::to_string(m_DistancePrecision) + "}{1}";
  m_StringCache.emplace(ToFixed(m_MinimalDistanceDisplay), ToFixed(m_MaximalDistanceDisplay),
                        [&](int value) { return Format(format, float(value) / StepsPerMetre(), unit); });
}

void DistanceToTextBinder::Configure(int index) {
  if (!m_target) return;
  if (!m_StringCache) BuildCache();
  const int value = ToFixed(ReadFloat(index));
  if (std::exchange(m_PreviousValue, value) == value) return;
  const std::string_view text = m_StringCache->GetCachedString(value).value_or("");
  if (!text.empty()) m_target->SetText(text);
  m_target->SetEnabled(!text.empty());
}

void DistanceToTextBinder::Describe(Schema<DistanceToTextBinder>& s) {
  using Self = DistanceToTextBinder;
  DescribeTarget(s, "TextMesh");
  s.Fields<&Self::m_MinimalDistanceDisplay, &Self::m_MaximalDistanceDisplay, &Self::m_DistancePrecision,
           &Self::m_DistanceAbbreviationTevraID>();
}

void GameTimeToTextBinder::Configure(int index) {
  static const Zanter::IntToStringCache texts(
      0, 15 * 60, [](int seconds) { return Format("{0}:{1:D2}", seconds / 60, seconds % 60); });
  if (!m_target) return;
  const int value = RoundToInt(ReadFloat(index));
  if (std::exchange(m_PreviousValue, value) != value) m_target->SetText(texts.GetCachedString(value).value_or(""));
}

void PointsToTextBinder::WhenWoken() {
  if (m_target && !m_PreviousValue) m_target->SetText("");
}

void PointsToTextBinder::Configure(int index) {
  const int32_t value = ReadInt(index);
  char buffer[16];
  if (m_target && std::exchange(m_PreviousValue, value) != value) m_target->SetText(FormatTo(buffer, "+{0}", value));
}

void FontStyleToFontBinder::Configure(int index) {
  if (m_target) ApplyFontStyles(*m_target, m_boundMembers[index].GetObject<Zanter::FontStyles>());
}

void ToggleBinder2::Configure(int index) {
  if (index == 0 && m_toggle) m_toggle->SetOn(ReadBool(0));
}

void ToggleBinder2::Reset() {
  BaseBinder::Reset();
  FindOwnTarget(m_toggle);
}

std::vector<TypeDefinition> ToggleBinder2::GetSupportedTypeDefinitions() const {
  return {Slot<bool>("Start value"), Slot<LMVoid>("On Value Changed", SuperType::Create<bool>())};
}

void ToggleBinder2::WhenDestroyed() {
  if (m_toggle) m_toggle->m_changed.RemoveAllOf(this);
}

void ToggleBinder2::OnValueChanged(bool isOn) {
  m_dynamicData.SetActualValue(isOn);
  RunAction(1, m_dynamicData);
}

}  // namespace Velk::Corvale::Loomark
