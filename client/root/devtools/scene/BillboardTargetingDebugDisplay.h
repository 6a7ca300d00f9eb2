#pragma once
#include "client/root/devtools/scene/SceneTool.h"
#include "engine/canvas/drawing/Image.h"

namespace Zanter {

class Billboard;
class BrainServiceBillboardTargeting;

/// Draws the reticule, and the rectangles by which the aim finds enemies. It belongs below a canvas, in a match in
/// which the player has his pawn.
class BillboardTargetingDebugDisplay : public SceneTool {
public:
  bool m_DrawBillBoard = true, m_DrawCameraAdhesionZones = false, m_DrawLockTargetBillBoard = false;

  static void Describe(Schema<BillboardTargetingDebugDisplay>& schema);

private:
  static constexpr size_t ZoneCount = 4;

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnStart() override;

  void OnBillboardsUpdated();
  void DrawBillboard(const Billboard& billboard, Image& image, Colour selected);
  /// In parts of the screen.
  void Place(Image& image, Vec2 centre, Vec2 size) const;

  Ref<Node> m_BillboardTemplate;  // an image, with three more beside it
  Ref<Node> m_CursorTemplate;
  bool m_IsActive = true;

  std::vector<std::vector<Ref<Image>>> m_billboards;
  Ref<Image> m_CursorImage;
  const BrainServiceBillboardTargeting* m_BillboardTargetingBrainService = nullptr;
};

}  // namespace Zanter
