#pragma once
#include <string>
#include <vector>

namespace Zanter {

/// Looks through all content files for what would harm a match or a screen later: whatever is wrong with a file itself,
/// and the rules that hold between files. ContentCheck.cpp has the table of all checks; whoever adds a kind of content
/// adds its rules there. The program `check` runs it in every build.
class ContentCheck {
public:
  /// `made` is the folder of what programs have made.
  ContentCheck(const std::string& folder, const std::string& made);

  /// A line for each: "Props/Door.json:3:12: SpawnDoor.delay: a number is expected". Empty when all is well.
  const std::vector<std::string>& Faults() const { return m_faults; }
  /// What both ends of a match must agree on, in one line.
  const std::string& Summary() const { return m_summary; }

private:
  std::vector<std::string> m_faults;
  std::string m_summary;
};

}  // namespace Zanter
