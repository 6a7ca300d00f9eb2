#pragma once
#include "client/ui/widgets/UIBehaviour.h"

namespace Engine {
class Label;
}

namespace Zanter {

/// Marks screenshots of confidential builds. Writes a notice with the player's id into a label; the camera on the same
/// node draws it once into the texture that covers the whole UI.
class WatermarkTextureGenerator : public UIBehaviour {
public:
  /// If `profileID` is empty, the notice has a random id.
  void GenerateRenderTexture(std::string_view profileID);
  void UpdateWatermark(std::string_view text);
  /// Returns a random id with groups of 8, 4, 4 and 12 characters. Not cryptographically secure.
  static std::string GetUID();

  static void Describe(Schema<WatermarkTextureGenerator>& schema);

private:
  static void GetCharID(int num, std::string& fid);

  Ref<Label> textField;
};

}  // namespace Zanter
