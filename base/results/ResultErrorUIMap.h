#pragma once
#include "base/results/ZanterResult.h"
#include "engine/content/Content.h"

#include <map>

namespace Zanter {

/// Additional information about an error code. The text that players see comes from ZanterResult::TevraId.
struct ResultErrorUIData {
  int32_t m_DescriptionTevraID = -1;  // index of a localized text, or -1
  std::string m_DebugDescription;     // for developers
  static void Describe(Schema<ResultErrorUIData>& schema);
};

using ResultErrorUIMapData = std::map<ZanterResult::Code, ResultErrorUIData>;

/// The asset that stores the information about all error codes.
class ResultErrorUIMap : public Asset {
public:
  /// Returns the map of all error codes. It is empty if the asset is missing.
  static const ResultErrorUIMapData& Value(Content& content);
  /// Returns the information about an error code, or null if there is none.
  static const ResultErrorUIData* GetValue(Content& content, ZanterResult::Code code);
  static void Describe(Schema<ResultErrorUIMap>& schema);

private:
  ResultErrorUIMapData m_data;
};

}  // namespace Zanter
