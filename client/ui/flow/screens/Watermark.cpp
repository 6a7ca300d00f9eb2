/*
 * Repeats a notice in a label and draws it through the camera on the same node.
 * GenerateRenderTexture chooses the text, and UpdateWatermark fills the label; layout comes next
 * and the draw last, so that the picture has the new text.
 */
#include "client/ui/flow/screens/Watermark.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/text/Label.h"
#include "engine/math/Random.h"
#include "engine/render/Camera.h"
#include "engine/type/Schema.h"

#include <random>

namespace Zanter {

void WatermarkTextureGenerator::GenerateRenderTexture(std::string_view profileID) {
  UpdateWatermark(profileID.empty() ? "Morvane-Confidential: userid:" + GetUID()
                                    : "Morvane-Confidential:" + std::string(profileID));
  Canvases::Of(GetWorld()).Layout();
  GetNode().Find<Camera>()->Draw();
}

void WatermarkTextureGenerator::UpdateWatermark(std::string_view text) {
  constexpr int repetitions = 500;
  std::string all;
  for (int i = 0; i < repetitions; ++i) all.append(text).append(" - ");
  textField->m_tags = false;
  textField->SetText(all);
}

std::string WatermarkTextureGenerator::GetUID() {
  std::string id;
  for (const int count : {8, 4, 4, 12}) {
    // The id is still empty before the first group, so it doesn't begin with a dash. The result
    // has 8 + 4 + 4 + 12 = 28 characters and 3 dashes, 31 in all.
    if (!id.empty()) id += '-';
    GetCharID(count, id);
  }
  return id;
}

void WatermarkTextureGenerator::GetCharID(int num, std::string& fid) {
  constexpr std::string_view symbols = "0123456789abcdefghijklmnopqrst";
  // The generator is static, so it is seeded once, on the first call, and later calls continue its
  // sequence.
  static Random random(std::random_device{}());
  for (int i = 0; i < num; ++i) fid += symbols[size_t(random.Int(0, int(symbols.size())))];
}

void WatermarkTextureGenerator::Describe(Schema<WatermarkTextureGenerator>& schema) {
  schema.Fields<&WatermarkTextureGenerator::textField>();
}

}  // namespace Zanter
