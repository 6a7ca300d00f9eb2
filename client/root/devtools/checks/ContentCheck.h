#pragma once
#include <string>
#include <vector>

namespace Zanter {

/// Checks all content files for faults that would cause problems in a match or on a screen: faults within a file, and
/// violations of rules between files. ContentCheck.cpp has the table of all checks. If you add a new type of content,
/// add its rules there. `./test` runs these checks with the program `check`, and the client runs them at each start,
/// except in retail builds.
class ContentCheck {
public:
  /// `folder` is the content folder, `generated` the folder of the files that the programs in generator/ create.
  ContentCheck(const std::string& folder, const std::string& generated);

  /// One message for each fault, such as "Props/Door.json:3:12: SpawnDoor.delay: a number is expected". Empty if there
  /// are no faults.
  const std::vector<std::string>& Faults() const { return m_faults; }
  /// Returns one line with the hash of the files that client and server both read, and the number of assets in each
  /// folder whose assets are sent by index.
  const std::string& Summary() const { return m_summary; }

private:
  std::vector<std::string> m_faults;
  std::string m_summary;
};

}  // namespace Zanter
