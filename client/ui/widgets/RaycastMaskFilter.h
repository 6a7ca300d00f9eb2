#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/events/Handlers.h"
#include "engine/data/Bytes.h"
#include "engine/render/Texture.h"
#include "engine/world/Routine.h"

namespace Zanter {

/// Ignores pointer events at positions where a texture, stretched over the element, is fully transparent.
class RaycastMaskFilter : public UIBehaviour, public IHitFilter {
public:
  bool RejectsHit(Vec2 pixel) const override;
  static void Describe(Schema<RaycastMaskFilter>& schema);

private:
  Ref<Texture> m_MaskTexture;
  mutable Buffer m_pixels;  // loaded when first needed
};

}  // namespace Zanter
