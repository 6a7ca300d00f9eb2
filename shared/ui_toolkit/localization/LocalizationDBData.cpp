#include "shared/ui_toolkit/localization/LocalizationDBData.h"

#include "base/settings/ParseValue.h"
#include "engine/content/Content.h"
#include "engine/type/JsonDocument.h"
#include "engine/type/Schema.h"

namespace Tessaryn::Localization {
namespace {

/// Adds the texts of a file. Errors in the file are ignored here, because the content check reports them.
void ReadLines(const Content& content, const std::string& path, StringsLookup& lines) {
  const JsonDocument file(content.LoadText(path + ".json").value_or(""));
  for (const auto [key, text] : file.Root().Entries()) {
    if (const auto id = Zanter::ParseNumber<int32_t>(key)) lines.try_emplace(*id, text.AsString());
  }
}

void BuildStrings(const Content& content, LocalizationDBData::LanguageLocalizationSet& set) {
  set.LocalizedStringsLookup.clear();
  for (const auto& line : set.Strings) set.LocalizedStringsLookup.try_emplace(line.uniqueID, line.content);
  if (set.Folder.empty()) return;
  for (const std::string& path : content.PathsBelow(set.Folder)) ReadLines(content, path, set.LocalizedStringsLookup);
}

}  // namespace

void LocalizationDBData::BuildLookups(const Content& content) {
  for (LanguageLocalizationSet& set : LanguageSets) BuildStrings(content, set);
  for (const auto& [id, context] : LocalizationVO.VOMappings) LocalizationVO.VOContextLookup.try_emplace(id, context);
  for (const auto& [id, canBeSubtitle] : LocalizationSubtitles.SubtitleMappings) {
    LocalizationSubtitles.SubtitleLookup.try_emplace(id, canBeSubtitle);
  }
  BuildCharacters();
}

void LocalizationDBData::BuildCharacters() {
  auto& stimuli = LocatizationStimuli.Lookup;
  for (const TevraStimulus& stimulus : LocatizationStimuli.Stimuli) stimuli.try_emplace(stimulus.uniqueId, &stimulus);
  for (TevraCharacter& character : LocatizationCharacters.Characters) {
    LocatizationCharacters.Lookup.try_emplace(character.uniqueId, &character);
    character.Stimuli.clear();
    for (const int32_t id : character.stimuliIds) {
      if (const auto found = stimuli.find(id); found != stimuli.end()) character.Stimuli.push_back(found->second);
    }
  }
}

void LocalizationDBData::LocalizedString::Describe(Schema<LocalizedString>& schema) {
  schema.Fields<&LocalizedString::uniqueID, &LocalizedString::content>();
}
void LocalizationDBData::LanguageLocalizationSet::Describe(Schema<LanguageLocalizationSet>& schema) {
  using T = LanguageLocalizationSet;
  schema.Fields<&T::Language, &T::Strings, &T::Folder>();
}
void LocalizationDBData::VoContextMapping::Describe(Schema<VoContextMapping>& schema) {
  schema.Fields<&VoContextMapping::uniqueId, &VoContextMapping::voContext>();
}
void LocalizationDBData::LocalizationVOs::Describe(Schema<LocalizationVOs>& schema) {
  schema.Fields<&LocalizationVOs::VOMappings>();
}
void LocalizationDBData::SubtitleMapping::Describe(Schema<SubtitleMapping>& schema) {
  schema.Fields<&SubtitleMapping::uniqueId, &SubtitleMapping::canBeSubtitle>();
}
void LocalizationDBData::LocalizationSubtitle::Describe(Schema<LocalizationSubtitle>& schema) {
  schema.Fields<&LocalizationSubtitle::SubtitleMappings>();
}
void LocalizationDBData::TevraStimulus::Describe(Schema<TevraStimulus>& schema) {
  schema.Fields<&TevraStimulus::uniqueId, &TevraStimulus::name>();
}
void LocalizationDBData::LocalizationStimuli::Describe(Schema<LocalizationStimuli>& schema) {
  schema.Fields<&LocalizationStimuli::Stimuli>();
}
void LocalizationDBData::TevraCharacter::Describe(Schema<TevraCharacter>& schema) {
  using T = TevraCharacter;
  schema.Fields<&T::uniqueId, &T::name, &T::tag, &T::stimuliIds>();
}
void LocalizationDBData::LocalizationCharacters::Describe(Schema<LocalizationCharacters>& schema) {
  schema.Fields<&LocalizationCharacters::Characters>();
}
void LocalizationDBData::Describe(Schema<LocalizationDBData>& schema) {
  using T = LocalizationDBData;
  schema.Fields<&T::LanguageSets, &T::LocalizationVO, &T::LocalizationSubtitles, &T::LocatizationStimuli,
                &T::LocatizationCharacters>();
}

}  // namespace Tessaryn::Localization
