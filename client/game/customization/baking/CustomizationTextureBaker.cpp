#include "client/game/customization/baking/CustomizationTextureBaker.h"

#include "engine/geometry/Mesh.h"
#include "engine/render/Renderer.h"

namespace Zanter {
namespace {

using BakeSettings = CustomizationTextureBaker::BakeSettings;
using Projector = CustomizableItem::ProjectionSettings;

/// Returns the primary and the secondary colour.
std::pair<Colour, Colour> BaseColours(const BakeSettings& settings) {
  switch (settings.m_itemBackgroundTone) {
    case CustomizableItem::ColorTone::Light: return {settings.m_colorLight, settings.m_colorDark};
    case CustomizableItem::ColorTone::Mid: return {settings.m_colorMid, settings.m_colorLight};
    case CustomizableItem::ColorTone::Dark: return {settings.m_colorDark, settings.m_colorLight};
    default: return {Colour::Black, Colour::Black};
  }
}

void SetProjection(CommandBuffer& commands, const Projector& projector, const Mat4& meshToWorld) {
  const float up = projector.m_orthographicSize, right = projector.m_aspectRatio * up;
  const float near = projector.m_near, far = projector.m_far;
  const Mat4 projection = projector.m_projectionType == CustomizableItem::ProjectionType::Orthographic
                              ? Mat4::Orthographic(-right, right, -up, up, near, far)
                              : Mat4::Perspective(projector.m_FoV, projector.m_aspectRatio, near, far);
  const Mat4 view = Mat4::FromPose(projector.m_position, projector.m_rotation).Inverse() * meshToWorld;
  commands.SetGlobal("_ProjectionMatrix", Mat4::FromPose({0.5f, 0.5f, 0}, {}) * projection *
                                              Mat4::FromPose({}, {}, {0.5f, 0.5f, -1}) * view);

  Mat4 pickDepth;  // returns the depth as x, from 0 at the near plane to 1 at the far plane
  pickDepth(0, 0) = 0;
  pickDepth(0, 2) = 1;
  const Mat4 scale = Mat4::FromPose({}, {}, Vec3::One / (far - near));
  commands.SetGlobal("_ProjectionClipMatrix", pickDepth * scale * Mat4::FromPose(Vec3::One * -near, {}) * view);
  commands.SetGlobal("_ProjectedTexture", projector.m_decalTexture);
}

/// If the mode is unknown, the colours of the previous projector are used.
void SetDecalColours(CommandBuffer& commands, const Projector& projector, const BakeSettings& settings) {
  using enum CustomizableItem::BackgroundAdjustMode;
  const auto mode = projector.m_backgroundAdjustMode;
  if (mode != Ignore && mode != AlwaysInvert && mode != InvertForDark) return;
  const bool isLight = settings.m_itemBackgroundTone == CustomizableItem::ColorTone::Light;
  const bool inverts = mode == AlwaysInvert || (mode == InvertForDark && !isLight);
  commands.SetGlobal("_Color1", settings.m_colorMid);
  commands.SetGlobal("_Color2", inverts ? settings.m_colorDark : settings.m_colorLight);
  commands.SetGlobal("_Color3", inverts ? settings.m_colorLight : settings.m_colorDark);
}

void ReadBackInto(Renderer& renderer, const Texture& drawn, Texture& result) {
  std::optional<Picture> picture = renderer.Read(drawn);
  if (!picture) return;
  result.Resize(picture->m_width, picture->m_height);
  result.SetPixels(std::move(picture->m_pixels));
}

}  // namespace

void CustomizationTextureBaker::Generate(Renderer& renderer, const BakeSettings& settings) {
  const CustomizableItem& item = *settings.m_item;
  const auto [primary, secondary] = BaseColours(settings);
  Texture defaultBaseMask(Picture{1, 1, {255, 0, 0, 0}});
  Material diffuseBakingMat("Hidden/BlitColorizeDiffuse"), drawToUVMat("Hidden/DrawToUVs");
  for (const char* name : {"_BaseColor1", "_BaseColor2", "_BaseColor4"}) diffuseBakingMat.Set(name, primary);
  diffuseBakingMat.Set("_BaseColor3", secondary);
  diffuseBakingMat.Set("_BaseMaskTex", item.m_baseColorMaskTexture ? item.m_baseColorMaskTexture : &defaultBaseMask);
  drawToUVMat.SetTwoSided(true);

  CommandBuffer commands;
  const int width = settings.m_albedo->Width(), height = settings.m_albedo->Height();
  const Ref<Texture> albedo = commands.Temporary(width, height), decals = commands.Temporary(width, height);
  commands.Blit(item.m_baseTexture, albedo, diffuseBakingMat, 0);
  commands.SetTargets({decals});
  commands.Clear(primary.WithAlpha(0));
  for (const Projector& projector : item.m_projectors) {
    SetProjection(commands, projector, settings.m_meshLocalToWorld);
    SetDecalColours(commands, projector, settings);
    for (int submesh = 0; submesh < settings.m_mesh->SubmeshCount(); ++submesh)
      commands.Draw(*settings.m_mesh, submesh, drawToUVMat, 0, {});
  }
  renderer.Run(commands);
  ReadBackInto(renderer, *albedo, *settings.m_albedo);
  ReadBackInto(renderer, *decals, *settings.m_decal);
}

}  // namespace Zanter
