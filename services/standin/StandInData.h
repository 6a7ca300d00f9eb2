#pragma once
#include "services/IFacade.h"

#include <map>
#include <optional>

namespace Engine {
class Files;
template <class T> class Schema;
}  // namespace Engine

namespace QorServices {

/// What goes wrong with a call when somebody wants it to.
struct Fault {
  enum class Kind { None, Refused, Silent, BadJson, EmptyBody };

  Kind m_kind = Kind::None;  // calls other than HTTP fail with each of them
  int m_status = 500;        // of an HTTP call that is refused
  double m_delay = 0;        // seconds more than usual
  int m_calls = 0;           // it hits only so many; 0: all of them

  static void Describe(Engine::Schema<Fault>& schema);
};

/// What the stand-in says, as it stands in the files of services/standin/data.
struct StandInData {
  /// Whole files, by their names there: "SpaceGroups/tamsk-urls" is that group, "Post/VersionStatus" the answer to a
  /// POST to an address that ends in VersionStatus.
  std::map<std::string, std::string> m_texts;
  /// None when there is no such file.
  const std::string* FindText(const std::string& name) const {
    const auto found = m_texts.find(name);
    return found == m_texts.end() ? nullptr : &found->second;
  }

  // The file services.json
  double m_delay = 0;  // seconds that each call takes
  std::string m_spaceId;
  std::vector<Population> m_populations;
  std::map<std::string, std::vector<News>> m_news;  // by locale
  std::vector<ClubAction> m_clubActions;            // completing one lasts until the program ends
  std::vector<std::string> m_refusedWords;
  /// By the name of a function of the facade or the SDK, by the end of an address, or by the type of a notification.
  std::map<std::string, Fault> m_faults;

  /// What can't be read is logged and left out.
  static StandInData Load(const Engine::Files& folder);
  /// Those that came with the program.
  static StandInData Load();
};

}  // namespace QorServices
