#include "client/ui/flow/options/OptionsTools.h"

#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

#include <cmath>

namespace Zanter {
namespace {

std::vector<std::string> TextsOfLines(std::span<const int32_t> lines) {
  std::vector<std::string> texts;
  for (const int32_t line : lines) texts.push_back(LocalizationDB::Localize(line));
  return texts;
}

}  // namespace

GameOptionsConfig& PlayerOptions() { return Main::Instance->DataManager().m_gameOptionsConfig; }

int VolumeOf(const Slider& slider) { return int(std::nearbyint(slider.Value() * 100)); }
void ShowVolume(Slider& slider, int volume) { slider.SetValue(float(volume) / 100); }

std::vector<std::string> QualityLevelNames() {
  constexpr int32_t Lines[] = {182, 183, 184, 185};
  return TextsOfLines(Lines);
}

void SetEntries(ZanterComboBox& stepper, const std::vector<std::string>& texts) {
  stepper.ClearOptions();
  for (const std::string& text : texts) stepper.Options().push_back({text});
  stepper.RefreshComboBoxIndicator();
}

void OptionsWriter::SaveAndApply(GameOptionsGroup& group) {
  group.SaveAndApply();
  WriteSoon();
}

void OptionsWriter::Reset(GameOptionsGroup& group) {
  group.Reset();
  WriteSoon();
}

void OptionsWriter::WriteSoon() {
  constexpr double Pause = 0.25;  // seconds
  Main& main = *Main::Instance;   // used instead of the screen, which may be destroyed before the pause ends
  m_write.Stop();
  m_write = main.GetWorld().After(Pause, Bind(&main, [] { PlayerOptions().Save(); }));
}

void ControlHandlers::Clear() {
  for (const auto& remove : std::exchange(m_removers, {})) remove();
}

void LocalizedEntries::Fill() {
  if (const Ref<DropDown> list = GetNode().Find<DropDown>()) list->SetOptions(TextsOfLines(m_lines));
  if (const Ref<ZanterComboBox> stepper = GetNode().Find<ZanterComboBox>()) {
    SetEntries(*stepper, TextsOfLines(m_lines));
    stepper->SetValue(stepper->Value());  // displays the translated text of the current value
  }
}

void LocalizedEntries::Describe(Schema<LocalizedEntries>& schema) { schema.Fields<&LocalizedEntries::m_lines>(); }

}  // namespace Zanter
