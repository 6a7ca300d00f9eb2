/*
 * Finds the font for a group name in the current language, and passes text on to a style sheet
 * that replaces its codes. One FontStyleSheet is looked up on first use and kept, and IsLoaded
 * does that lookup, so the methods that need the sheet go through it first. Fonts are cached by
 * file path, and a language change empties that cache before bindings are told to ask again.
 */
#include "client/game/ui_toolkit/styles/FontStyleSheetManager.h"

#include "base/binding/DataInterface.h"
#include "base/binding/DependencyInjector.h"
#include "client/game/ui_toolkit/styles/LocalisationManager.h"
#include "engine/content/Content.h"
#include "engine/log/Log.h"

namespace Velk::Corvale::Orvix {

void IFontStyleSheetManager::Describe(Schema<IFontStyleSheetManager>& s) {
  Loomark::Bindable<&IFontStyleSheetManager::GetFont, &IFontStyleSheetManager::Translate>(s);
}

void FontStyleSheetManager::Describe(Schema<FontStyleSheetManager>& s) { s.Annotate(Loomark::LMMock()); }

bool FontStyleSheetManager::IsLoaded() {
  // An empty optional means that no search was made yet. After a search without result it holds a
  // null Ref, so the folder isn't searched again on each call.
  if (!m_fontStyle) {
    const auto sheets = Loomark::LoomarkController::Module<Content>()->LoadAll<FontStyleSheet>("Localisation");
    if (sheets.size() > 1) {
      Log(LogKind::Error, "Muliple FontStyleSheet Assets Found - defaulting to first found - there can only be one!");
    }
    m_fontStyle = sheets.empty() ? nullptr : sheets.front();
  }
  return bool(*m_fontStyle);
}

std::span<const FontGroup> FontStyleSheetManager::Groups() {
  return IsLoaded() ? std::span((*m_fontStyle)->fontGroups) : std::span<FontGroup>();
}

std::string FontStyleSheetManager::Translate(std::string_view input) {
  return IsLoaded() ? (*m_fontStyle)->TranslateInput(input) : std::string(input);
}

std::vector<std::string> FontStyleSheetManager::GetFontGroupNames() {
  std::vector<std::string> names;
  for (const FontGroup& group : Groups()) names.push_back(group.name);
  return names;
}

Ref<Font> FontStyleSheetManager::GetFont(std::string_view fontGroupName) {
  const auto groups = Groups();
  const auto group = std::ranges::find(groups, fontGroupName, &FontGroup::name);
  if (group == groups.end()) {
    Log(LogKind::Error, "missing Font group with name:" + std::string(fontGroupName));
    return {};
  }
  const std::string language =
      Loomark::DependencyInjector::instance().GetDependency<ILocalisationManager>()->GetCurrentLanguage();
  const auto font = std::ranges::find(group->fonts, language, &LanguageFont::languageName);
  if (font == group->fonts.end()) {
    Log(LogKind::Error, "missing Font file for language:" + language);
    return {};
  }
  // The key is the file path, so groups that name the same file share one font. A null result of
  // Load is cached too, and stays until LanguageChanged clears the map.
  const auto [loaded, isNew] = loadedFonts.try_emplace(font->fontPath);
  if (isNew) loaded->second = Loomark::LoomarkController::Module<Content>()->Load<Font>(font->fontPath);
  return loaded->second;
}

void FontStyleSheetManager::LanguageChanged() {
  // Clear before notifying, because a binding may call GetFont during the notification.
  loadedFonts.clear();
  CallOnChanged<&IFontStyleSheetManager::GetFont>();
}

void FontStyleSheetManager::MergeFontGroups(const FontStyleSheet& other) {
  // Changes the loaded sheet itself, so later GetFont calls see the merged groups. Without a sheet
  // the call does nothing.
  if (IsLoaded()) (*m_fontStyle)->MergeFontGroups(other);
}

}  // namespace Velk::Corvale::Orvix
