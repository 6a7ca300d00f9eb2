#pragma once
#include "client/root/devtools/scene/SceneTool.h"
#include "engine/canvas/drawing/Image.h"

namespace Zanter {

class Billboard;
class BrainServiceBillboardTargeting;

/// Draws the crosshair and the rectangles that the aiming system uses to find enemies. It must be a child of a canvas,
/// in a match in which the player has a pawn.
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
  /// Centre and size are fractions of the screen size.
  void Place(Image& image, Vec2 centre, Vec2 size) const;

  Ref<Node> m_BillboardTemplate;  // node with an image and three further images
  Ref<Node> m_CursorTemplate;
  bool m_IsActive = true;

  std::vector<std::vector<Ref<Image>>> m_billboards;
  Ref<Image> m_CursorImage;
  const BrainServiceBillboardTargeting* m_BillboardTargetingBrainService = nullptr;
};

}  // namespace Zanter
