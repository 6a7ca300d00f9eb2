#pragma once
#include "engine/canvas/text/Label.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Tessaryn::Localization {

/// A label that shows a line, and follows the language and the line's live values by itself. While it has no line it is
/// an ordinary label, whose text code or a binder sets.
class LocalizedText : public Label {
public:
  int32_t LocalizedID = LocalizationDB::InvalidID;

  /// The texts around the line last until the next refresh.
  void UpdateLocalization(std::string_view before = {}, std::string_view after = {});
  void UpdateLocalization(int32_t id, std::string_view before = {}, std::string_view after = {});
  void UpdateLocalizationIfIdMatches(std::span<const int32_t> ids);
  static void Describe(Schema<LocalizedText>& schema);

protected:
  /// Shown for a missing line when there is no default text. A format for the id.
  virtual std::string_view Marker() const = 0;

  std::string _defaultString;  // shown behind the id when the line is missing
};

/// On a screen. The text that its file gives it is its default.
class LocalizedUIText : public LocalizedText {
public:
  const std::string& DefaultString() const { return _defaultString; }
  void SetDefaultString(std::string text) { _defaultString = std::move(text); }

private:
  void WhenWoken() override;
  void WhenDestroyed() override { LocalizationDB::UnRegisterText(*this); }
  std::string_view Marker() const override { return "[{0}]NOT LOCALIZED_B"; }
};

/// On a canvas in the world.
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
