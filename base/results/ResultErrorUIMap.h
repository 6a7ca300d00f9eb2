#pragma once
#include "base/results/ZanterResult.h"
#include "engine/content/Content.h"

#include <map>

namespace Zanter {

/// What is known about an error code beside the text that its TevraId gives the player.
struct ResultErrorUIData {
  int32_t m_DescriptionTevraID = -1;  // a line of the localized texts; -1: none
  std::string m_DebugDescription;     // for developers
  static void Describe(Schema<ResultErrorUIData>& schema);
};

using ResultErrorUIMapData = std::map<ZanterResult::Code, ResultErrorUIData>;

/// The asset that holds it.
class ResultErrorUIMap : public Asset {
public:
  /// Empty when the asset is missing.
  static const ResultErrorUIMapData& Value(Content& content);
  /// None when there is no entry.
  static const ResultErrorUIData* GetValue(Content& content, ZanterResult::Code code);
  static void Describe(Schema<ResultErrorUIMap>& schema);

private:
  ResultErrorUIMapData m_data;
};

}  // namespace Zanter
