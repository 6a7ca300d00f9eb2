#pragma once
#include "engine/type/JsonDocument.h"

#include <map>
#include <string>
#include <vector>

namespace Zanter {

/// The content check's rules for texts: every language has each line that another language has, or that code or a file
/// names; no line stands twice; and a translation uses the same arguments. Takes all files by path, and gives a line
/// for each fault.
std::vector<std::string> CheckLines(const std::map<std::string, Engine::JsonDocument>& files);

}  // namespace Zanter
