#include "client/root/devtools/scene/BillboardTargetingDebugDisplay.h"

#include "client/game/input/targeting/BrainServiceBillboardTargeting.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/Main.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

namespace {

/// Keeps the image's opacity.
void Tint(Image& image, Colour colour) { image.m_tint = {colour.r, colour.g, colour.b, image.m_tint.a}; }

}  // namespace

void BillboardTargetingDebugDisplay::OnAwake(ZanterBehaviourRegister& rbr) {
  const bool isValid = m_BillboardTemplate && m_CursorTemplate && m_CursorTemplate->Find<Image>() &&
                       m_BillboardTemplate->FindAll<Image>(In::Children, With::Inactive).size() == ZoneCount &&
                       m_BillboardTemplate->FindAll<RectTransform>(In::Children, With::Inactive).size() == ZoneCount;
  rbr.Set(this, isValid);
}

void BillboardTargetingDebugDisplay::OnStart() {
  const Ref<GameManager> match = Main::Instance ? Main::Instance->GameManager() : nullptr;
  if (!m_IsActive || !match || !match->LocalPawnProto()) return;
  const Placement below{.m_parent = &GetNode()};
  m_billboards.resize(match->PlayerList().size());
  for (auto& images : m_billboards) {
    images = GetWorld().Instantiate(m_BillboardTemplate, below)->FindAll<Image>();
    for (const Ref<Image>& image : images) image->SetEnabled(false);
  }
  m_CursorImage = GetWorld().Instantiate(m_CursorTemplate, below)->Find<Image>();
  m_CursorImage->SetEnabled(false);
  m_BillboardTargetingBrainService =
      dynamic_cast<BrainServiceBillboardTargeting*>(match->LocalPawnProto()->RegisterToBrainServiceCallback(
          BrainServiceID::BillboardTargeting, Bind<&BillboardTargetingDebugDisplay::OnBillboardsUpdated>(this)));
}

void BillboardTargetingDebugDisplay::OnBillboardsUpdated() {
  if (!m_DrawBillBoard && !m_DrawCameraAdhesionZones && !m_DrawLockTargetBillBoard) return;
  Tint(*m_CursorImage, Colour::White);
  Place(*m_CursorImage, BillboardCursor::ScreenCentre, m_BillboardTargetingBrainService->ReticuleDimensions());

  const std::vector<BillboardGroup>& groups = m_BillboardTargetingBrainService->BillboardsList();
  for (size_t i = 0; i < m_billboards.size(); ++i) {
    const auto& images = m_billboards[i];
    for (const Ref<Image>& image : images) image->SetEnabled(false);
    if (i >= groups.size()) continue;
    if (m_DrawBillBoard) DrawBillboard(groups[i].MainZoneBillboard(), *images[0], {0, 1, 0});
    if (m_DrawCameraAdhesionZones) {
      DrawBillboard(groups[i].SoftZoneBillboard(), *images[1], {0, 0, 1});
      DrawBillboard(groups[i].HardZoneBillboard(), *images[2], {1, 0, 0});
    }
    if (m_DrawLockTargetBillBoard) DrawBillboard(groups[i].LockTargetBillboard(), *images[3], {1, 0, 1});
  }
}

void BillboardTargetingDebugDisplay::DrawBillboard(const Billboard& billboard, Image& image, Colour selected) {
  Place(image, billboard.GetCenteredPosition(), billboard.GetSize());
  Tint(image, billboard.IsSelectedByCursor() ? selected : Colour::White);
  if (billboard.IsSelectedByCursor()) Tint(*m_CursorImage, selected);
}

void BillboardTargetingDebugDisplay::Place(Image& image, Vec2 centre, Vec2 size) const {
  RectTransform& transform = *image.GetNode().Find<RectTransform>();
  transform.m_anchorMin = centre - size / 2;
  transform.m_anchorMax = centre + size / 2;
  transform.m_size = {};
  image.SetEnabled(true);
}

void BillboardTargetingDebugDisplay::Describe(Schema<BillboardTargetingDebugDisplay>& schema) {
  using T = BillboardTargetingDebugDisplay;
  schema.Fields<&T::m_DrawBillBoard, &T::m_DrawCameraAdhesionZones, &T::m_DrawLockTargetBillBoard,
                &T::m_BillboardTemplate, &T::m_CursorTemplate, &T::m_IsActive>();
}

}  // namespace Zanter
