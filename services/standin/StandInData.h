#pragma once
#include "services/IFacade.h"

#include <map>
#include <optional>

namespace Engine {
class Files;
template <class T> class Schema;
}  // namespace Engine

namespace QorServices {

/// A failure that the stand-in simulates for a call.
struct Fault {
  enum class Kind { None, Refused, Silent, BadJson, EmptyBody };

  Kind m_kind = Kind::None;  // calls other than HTTP requests fail for every kind
  int m_status = 500;        // HTTP status for the kind Refused
  double m_delay = 0;        // additional delay in seconds
  int m_calls = 0;           // number of calls that fail; 0: all

  static void Describe(Engine::Schema<Fault>& schema);
};

/// The data that the stand-in returns, loaded from the files in services/standin/data.
struct StandInData {
  /// File contents. The key is the file name without its extension. "SpaceGroups/tamsk-urls" is the parameter group of
  /// that name, and "Post/VersionStatus" is the response to a POST request whose URL ends in VersionStatus.
  std::map<std::string, std::string> m_texts;
  /// Returns null if there is no such file.
  const std::string* FindText(const std::string& name) const {
    const auto found = m_texts.find(name);
    return found == m_texts.end() ? nullptr : &found->second;
  }

  // Contents of the file services.json
  double m_delay = 0;  // duration of each call in seconds
  std::string m_spaceId;
  std::vector<Population> m_populations;
  std::map<std::string, std::vector<News>> m_news;  // indexed by locale
  std::vector<ClubAction> m_clubActions;            // completed actions are kept until the program ends
  std::vector<std::string> m_refusedWords;
  /// Indexed by the name of a function of the facade or the SDK, by the end of a URL, or by the type of a
  /// notification.
  std::map<std::string, Fault> m_faults;

  /// Files that can't be read are logged and skipped.
  static StandInData Load(const Engine::Files& folder);
  /// Loads the files that are installed with the program.
  static StandInData Load();
};

}  // namespace QorServices
