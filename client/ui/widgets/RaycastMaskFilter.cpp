#include "client/ui/widgets/RaycastMaskFilter.h"

#include "base/logging/Logs.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

bool RaycastMaskFilter::RejectsHit(Vec2 pixel) const {
  const bool hasColours = m_MaskTexture && m_MaskTexture->GetFormat() == Texture::Format::Rgba8;
  if (m_pixels.empty() && hasColours) m_pixels = m_MaskTexture->Pixels();
  if (m_pixels.empty()) {
    Logs::LogError(Logs::Cat::UI,
                   "Mask texture not readable. In the texture import settings look for the Advanced settings - "
                   "read/write should be there.");
    Destroy(const_cast<RaycastMaskFilter&>(*this));
    return true;
  }
  const RectTransform& transform = *RectTransform::Of(GetNode());
  const Rect& inside = transform.LocalRect();
  const Vec2 at = transform.FromScreen(pixel).value_or(Vec2());
  const int width = m_MaskTexture->Width(), height = m_MaskTexture->Height();
  const auto texel = [&](int axis, int count) {
    return std::min(int(InverseLerp(inside.m_min[axis], inside.m_max[axis], at[axis]) * float(count)), count - 1);
  };
  return m_pixels.at(size_t((height - 1 - texel(1, height)) * width + texel(0, width)) * 4 + 3) == 0;
}

void RaycastMaskFilter::Describe(Schema<RaycastMaskFilter>& schema) {
  schema.Fields<&RaycastMaskFilter::m_MaskTexture>();
}

}  // namespace Zanter
