#pragma once
#include "client/startup/results/ZanterResult.h"
#include "engine/content/Content.h"

#include <map>

namespace Zanter {

/// What is known about an error code beside the text that its TevraId gives the player.
struct ResultErrorUIData {
  int32_t m_DescriptionTevraID = -1;  // a line of the localized texts; -1: none
  std::string m_DebugDescription;     // for developers
  static void Describe(Schema<ResultErrorUIData>& schema);
};

/// The asset that holds it.
class ResultErrorUIMap : public Asset {
public:
  using Data = std::map<ZanterResult::Code, ResultErrorUIData>;
  /// Empty when the asset is missing.
  static const Data& Value(Content& content);
  /// None when there is no entry.
  static const ResultErrorUIData* GetValue(Content& content, ZanterResult::Code code);
  static void Describe(Schema<ResultErrorUIMap>& schema);

private:
  Data m_data;
};

}  // namespace Zanter
