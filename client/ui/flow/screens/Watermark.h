#pragma once
#include "client/ui/widgets/UIBehaviour.h"

namespace Engine {
class Label;
}

namespace Zanter {

/// For confidential builds: fills a label with a notice that names the player, and lets the camera beside it draw that
/// once, into the texture that lies over the whole UI.
class WatermarkTextureGenerator : public UIBehaviour {
public:
  /// Without a text for the player, the notice has a random id.
  void GenerateRenderTexture(std::string_view profileID);
  void UpdateWatermark(std::string_view text);
  /// Groups of 8, 4, 4 and 12 symbols. Not for secrets.
  static std::string GetUID();

  static void Describe(Schema<WatermarkTextureGenerator>& schema);

private:
  static void GetCharID(int num, std::string& fid);

  Ref<Label> textField;
};

}  // namespace Zanter
