#pragma once
#include "engine/canvas/text/Label.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Tessaryn::Localization {

/// A label that shows a text by its id, and updates it when the language or a value in the text changes. Without an id
/// it is an ordinary label, whose text is set by code or a binding.
class LocalizedText : public Label {
public:
  int32_t LocalizedID = LocalizationDB::InvalidID;

  /// The texts added before and after are lost at the next update.
  void UpdateLocalization(std::string_view before = {}, std::string_view after = {});
  void UpdateLocalization(int32_t id, std::string_view before = {}, std::string_view after = {});
  void UpdateLocalizationIfIdMatches(std::span<const int32_t> ids);
  static void Describe(Schema<LocalizedText>& schema);

protected:
  /// Format of the text that is shown if both the translation and the default text are missing. Its argument is the id.
  virtual std::string_view Marker() const = 0;

  std::string _defaultString;  // shown after the id if the translation is missing
};

/// A text on a screen. Its initial text in the file is used as the default text.
class LocalizedUIText : public LocalizedText {
public:
  const std::string& DefaultString() const { return _defaultString; }
  void SetDefaultString(std::string text) { _defaultString = std::move(text); }

private:
  void WhenWoken() override;
  void WhenDestroyed() override { LocalizationDB::UnRegisterText(*this); }
  std::string_view Marker() const override { return "[{0}]NOT LOCALIZED_B"; }
};

/// A text on a canvas in the 3D world.
class LocalizedWorldText : public LocalizedText {
  void WhenWoken() override;
  void WhenDestroyed() override { LocalizationDB::UnRegisterText(*this); }
  std::string_view Marker() const override { return "[{0}]NOT LOCALIZED_A"; }
};

}  // namespace Tessaryn::Localization

namespace Zanter {
using Tessaryn::Localization::LocalizedUIText;
using Tessaryn::Localization::LocalizedWorldText;
}  // namespace Zanter
