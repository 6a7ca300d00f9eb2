#pragma once
#include "engine/type/JsonDocument.h"

#include <map>
#include <string>
#include <vector>

namespace Zanter {

/// Checks the localized texts, or lines. Every language must have each line that another language has or that code or a
/// file refers to; no line may exist twice; and translations must use the same arguments. `files` contains all content
/// files by path. Returns one message for each fault.
std::vector<std::string> CheckLines(const std::map<std::string, Engine::JsonDocument>& files);

}  // namespace Zanter
