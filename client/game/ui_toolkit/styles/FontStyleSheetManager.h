#pragma once
#include "base/binding/BaseDataManager.h"
#include "client/game/ui_toolkit/styles/FontStyleSheet.h"
#include "engine/canvas/text/Font.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

class IFontStyleSheetManager : public virtual Loomark::IBaseDataManager {
public:
  /// Returns the group's font for the language of the ILocalisationManager. Logs an error and returns null if there is
  /// none.
  virtual Ref<Font> GetFont(std::string_view fontGroupName) = 0;
  /// Replaces style codes by tags. Returns the input unchanged if there is no style sheet.
  virtual std::string Translate(std::string_view input) = 0;
  virtual std::vector<std::string> GetFontGroupNames() = 0;
  virtual bool IsLoaded() = 0;
  virtual void LanguageChanged() = 0;
  virtual void MergeFontGroups(const FontStyleSheet& other) = 0;

  static void Describe(Schema<IFontStyleSheetManager>&);
};

/// Uses the FontStyleSheet in `Localisation/`. There should be only one.
class FontStyleSheetManager : public Loomark::BaseDataManager, public IFontStyleSheetManager {
public:
  explicit FontStyleSheetManager(bool fillParameters = true) : BaseDataManager(fillParameters) {}

  Ref<Font> GetFont(std::string_view fontGroupName) override;
  std::string Translate(std::string_view input) override;
  std::vector<std::string> GetFontGroupNames() override;
  bool IsLoaded() override;
  void LanguageChanged() override;
  void MergeFontGroups(const FontStyleSheet& other) override;

  static void Describe(Schema<FontStyleSheetManager>&);

private:
  std::span<const FontGroup> Groups();

  std::optional<Ref<FontStyleSheet>> m_fontStyle;  // nullopt until the sheet is first needed; null if there is none
  std::map<std::string, Ref<Font>> loadedFonts;    // fonts by file path
};

}  // namespace Velk::Corvale::Orvix
