#pragma once
#include "engine/content/Asset.h"
#include "shared/ui_toolkit/localization/Languages.h"

#include <string>
#include <unordered_map>
#include <vector>

namespace Tessaryn::Localization {

using namespace Engine;

/// Texts by their ids.
using StringsLookup = std::unordered_map<int32_t, std::string>;

/// Marks a field that contains a text id, so that the content check knows that the text is used.
struct TevraIDAttribute {};

enum class VoContext : int32_t { Invalid = -1, None, ScriptedEvent, Environment, Examine, Length };

/// All texts of the game, with information for voice-over and subtitles. The lookup tables are built by
/// LocalizationDB::RefreshCache; everything else is loaded from files.
class LocalizationDBData : public Asset {
public:
  static constexpr std::string_view File = "Localization/Database";

  struct LocalizedString {
    int32_t uniqueID = -1;
    std::string content;
    static void Describe(Schema<LocalizedString>& schema);
  };
  struct LanguageLocalizationSet {
    LanguageID Language = LanguageID::Invalid;
    std::vector<LocalizedString> Strings;
    /// Folder with further texts, in files of the form `{ "123": "Victory" }`. If an id occurs more than once, the
    /// first text is used.
    std::string Folder;
    StringsLookup LocalizedStringsLookup;
    static void Describe(Schema<LanguageLocalizationSet>& schema);
  };

  struct VoContextMapping {
    int32_t uniqueId = -1;
    VoContext voContext = VoContext::None;
    static void Describe(Schema<VoContextMapping>& schema);
  };
  struct LocalizationVOs {
    std::vector<VoContextMapping> VOMappings;
    std::unordered_map<int32_t, VoContext> VOContextLookup;
    static void Describe(Schema<LocalizationVOs>& schema);
  };

  struct SubtitleMapping {
    int32_t uniqueId = -1;
    bool canBeSubtitle = false;
    static void Describe(Schema<SubtitleMapping>& schema);
  };
  struct LocalizationSubtitle {
    std::vector<SubtitleMapping> SubtitleMappings;
    std::unordered_map<int32_t, bool> SubtitleLookup;
    static void Describe(Schema<LocalizationSubtitle>& schema);
  };

  struct TevraStimulus {
    int32_t uniqueId = -1;
    std::string name;
    static void Describe(Schema<TevraStimulus>& schema);
  };
  struct LocalizationStimuli {
    std::vector<TevraStimulus> Stimuli;
    std::unordered_map<int32_t, const TevraStimulus*> Lookup;
    static void Describe(Schema<LocalizationStimuli>& schema);
  };

  struct TevraCharacter {
    int32_t uniqueId = -1;
    std::string name, tag;
    std::vector<int32_t> stimuliIds;
    std::vector<const TevraStimulus*> Stimuli;  // doesn't include unknown ids
    static void Describe(Schema<TevraCharacter>& schema);
  };
  struct LocalizationCharacters {
    std::vector<TevraCharacter> Characters;
    std::unordered_map<int32_t, const TevraCharacter*> Lookup;
    static void Describe(Schema<LocalizationCharacters>& schema);
  };

  std::vector<LanguageLocalizationSet> LanguageSets;
  LocalizationVOs LocalizationVO;
  LocalizationSubtitle LocalizationSubtitles;
  LocalizationStimuli LocatizationStimuli;
  LocalizationCharacters LocatizationCharacters;

  void BuildLookups(const Content& content);
  static void Describe(Schema<LocalizationDBData>& schema);

private:
  void BuildCharacters();
};

}  // namespace Tessaryn::Localization
