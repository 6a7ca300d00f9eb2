#include "client/game/vfx/rendering/Glow.h"

#include "client/game/vfx/rendering/GameCamera.h"
#include "engine/animation/Animator.h"
#include "engine/geometry/Mesh.h"
#include "engine/render/Camera.h"
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

#include <algorithm>

namespace Zanter {

bool GlowSource::MayBeSeenIn(const Frustum& view) const {
  return std::ranges::any_of(m_Renderers, [&](const auto& model) { return model && view.MaySee(model->GetBounds()); });
}

void GlowSource::WhenEnabled() { RestartAnimation(true); }
void GlowSource::WhenDisabled() { RestartAnimation(false); }

void GlowSource::RestartAnimation(bool plays) {
  m_Renderers.clear();
  const Ref<Animator> animator = GetNode().Find<Animator>();
  if (!animator) return;
  animator->SetGraph(animator->Graph());
  animator->SetEnabled(plays);
}

bool GlowSource::HasBegun() const {
  const Ref<Animator> animator = GetNode().Find<Animator>();
  return !animator || !animator->Graph() || animator->Now().m_time * animator->Now().m_length >= 0.001f;
}

void GlowSource::FindRenderers(const Node* root) {
  GlowObjectContainer::EnsureComposite(GetWorld());  // the game may use another camera by now
  if (!root) root = GetNode().Parent() ? GetNode().Parent() : &GetNode();
  m_Renderers.clear();
  root->Walk(In::Children, With::ActiveOnly, [this](const Component& component) {
    const auto* model = dynamic_cast<const Model*>(&component);
    if (model && model->IsEnabled()) m_Renderers.push_back(model);
    return false;
  });
}

void GlowSource::DrawRenderers(CommandBuffer& commands, Pass pass) const {
  for (const Ref<const Model>& model : m_Renderers) {
    if (!model || !model->GetMesh()) continue;
    commands.SetGlobal("_GlowCenterPos", model->GetBounds().Centre() + m_CenterOffset);
    const int submeshes = dynamic_cast<const SkinnedModel*>(model.Get()) ? model->GetMesh()->SubmeshCount() : 1;
    for (int submesh = 0; submesh < submeshes; ++submesh)
      commands.Draw(*model, submesh, m_Material ? *m_Material : m_glowMat, int(pass));
  }
}

void GlowSource::Describe(Schema<GlowSource>& schema) {
  using T = GlowSource;
  schema.Fields<&T::m_CenterOffset>();
  schema.Optional<&T::m_Material>();
}

// Outlines

void GlowObject::WhenEnabled() {
  GlowObjectContainer::Instance().RegisterObject(*this);
  GlowSource::WhenEnabled();
}

void GlowObject::WhenDisabled() {
  GlowObjectContainer::Instance().UnRegisterObject(*this);
  GlowSource::WhenDisabled();
}

void GlowObject::EachFrame() {
  if (!HasBegun()) return;
  m_currentColor = m_GlowColor;
  FindRenderers(m_AttackObject.Get());

  const float low = Min(m_MaskAngleBegin, m_MaskAngleEnd), high = Max(m_MaskAngleBegin, m_MaskAngleEnd);
  float start = -1, end = 10;  // these values include all angles
  if (high - low < 360) {
    start = Repeat(low, 360) * RadiansPerDegree;
    end = Repeat(high, 360) * RadiansPerDegree;
  }
  m_isReverse = end < start;
  m_radianParameter = {Min(start, end), Max(start, end), m_MaskRadiusInner, m_MaskRadiusOuter};
}

void GlowObject::OnOutlineRender(CommandBuffer& commands) const {
  commands.SetGlobal("_GlowColor", m_currentColor);
  commands.SetGlobal("_VertexNormalScale", m_GlowOuterScale);
  commands.SetGlobal("_VertexMinusNormalScale", Min(m_GlowInnerScale, 0.015f));
  DrawRenderers(commands, Pass::Shell);
  DrawRenderers(commands, Pass::Core);
}

void GlowObject::OnMaskRender(CommandBuffer& commands) const {
  commands.SetGlobal("_VertexNormalScale", m_GlowOuterScale);
  commands.SetGlobal("_GlowMaskColor", m_MaskColor);
  commands.SetGlobal("_GlowRange", m_radianParameter);
  commands.SetGlobal("_GlowMaskIntensity", m_Intensity);
  commands.SetGlobal("ReverseDiscard", float(m_isReverse));
  commands.SetGlobal("ForwardDiscard", float(!m_isReverse));
  DrawRenderers(commands, Pass::Mask);
}

void GlowObject::Describe(Schema<GlowObject>& schema) {
  using T = GlowObject;
  schema.Fields<&T::m_GlowOuterScale, &T::m_GlowInnerScale, &T::m_MaskColor, &T::m_Intensity, &T::m_MaskAngleBegin,
                &T::m_MaskAngleEnd, &T::m_MaskRadiusInner, &T::m_MaskRadiusOuter, &T::m_GlowColor>();
  schema.Optional<&T::m_AttackObject>();
}

// Motion trails

void GlowMotionObject::WhenEnabled() {
  GlowObjectContainer::Instance().RegisterMotionObject(*this);
  GlowSource::WhenEnabled();
  m_timeTotal = 0;
}

void GlowMotionObject::WhenDisabled() {
  GlowObjectContainer::Instance().UnRegisterMotionObject(*this);
  GlowSource::WhenDisabled();
}

void GlowMotionObject::EachFrame() {
  if (!HasBegun()) return;
  FindRenderers();
  m_timeTotal += GetWorld().GetTime().Delta();
}

void GlowMotionObject::OnCommandBufferRender(CommandBuffer& commands) {
  const float interval = 1 / m_FPS - 0.001f;
  if (m_timeTotal < interval) return;
  // Limits the time that has built up while the object wasn't drawn.
  m_timeTotal = Min(m_timeTotal - interval, interval);
  OnCommandBufferRenderClip(commands);
}

void GlowMotionObject::OnCommandBufferRenderClip(CommandBuffer& commands) const {
  commands.SetGlobal("_GlowColor", m_Color);
  commands.SetGlobal("_VertexNormalScale", m_OuterScale);
  DrawRenderers(commands, Pass::Shell);
}

void GlowMotionObject::Describe(Schema<GlowMotionObject>& schema) {
  using T = GlowMotionObject;
  schema.Fields<&T::m_Color, &T::m_Instensity, &T::m_FPS, &T::m_OuterScale>();
}

// GlowObjectContainer and GlowComposite

GlowObjectContainer& GlowObjectContainer::Instance() {
  static GlowObjectContainer container;
  return container;
}

void GlowObjectContainer::EnsureComposite(World& world) {
  const Ref<Camera> camera = GameCameraIn(world);
  if (camera && !camera->GetNode().Find<GlowComposite>()) camera->GetNode().Add<GlowComposite>();
}

void GlowObjectContainer::RegisterObject(GlowObject& glow) {
  EnsureComposite(glow.GetWorld());
  m_glowableObjects.push_back(&glow);
}

void GlowObjectContainer::RegisterMotionObject(GlowMotionObject& glow) {
  EnsureComposite(glow.GetWorld());
  m_glowMotionObjects.push_back(&glow);
}

void GlowComposite::WhenWoken() {
  Camera& camera = *GetNode().Find<Camera>();
  camera.At(PicturePoint::BeforeEffects).Attach(m_commandBuffer);
  camera.At(PicturePoint::AfterEffects).Attach(m_imageEffect);
}

void GlowComposite::WhenDisabled() {
  m_commandBuffer.Begin();
  m_imageEffect.Begin();
}

void GlowComposite::OnReInitilzieCommandBuffer() {
  m_history.reset();
  m_ReInitilzieCommandBuffer = false;
}

void GlowComposite::EachFrame() {
  if (m_ReInitilzieCommandBuffer) OnReInitilzieCommandBuffer();
  m_commandBuffer.Begin();
  m_imageEffect.Begin();
  if (Renderer::Of(GetWorld()).m_settings.m_outlines) RebuildCommandBuffer();
}

void GlowComposite::RebuildCommandBuffer() {
  const Camera& camera = *GetNode().Find<Camera>();
  const Frustum view(camera.GetView());
  const auto isSeen = [&](const GlowSource* glow) { return glow->MayBeSeenIn(view); };
  const bool hasOutlines = std::ranges::any_of(GlowObjectContainer::Instance().GlowObjects(), isSeen);
  const bool hasMotion = std::ranges::any_of(GlowObjectContainer::Instance().GlowMotionObjects(), isSeen);
  if (!hasMotion) m_history.reset();
  if (!hasOutlines && !hasMotion) return;

  Renderer& renderer = Renderer::Of(GetWorld());
  m_commandBuffer.SetGlobal("depths", renderer.GetBuffer(PictureBuffer::Depth));
  for (const char* name : {"_GlowBlurredTex", "_GlowPrePassMaskRenderTexID", "_GlowMotionBlurredTex"})
    m_compositeMat.Set(name, Ref<Texture>(&m_transparent));
  if (hasOutlines) RebuildGlowCommandBuffer(view, camera.PictureSize());
  if (hasMotion) RebuildGlowMotionCommandBuffer(camera.PictureSize());

  const Ref<Shader> shader = renderer.FindShader(m_compositeMat.ShaderName());
  const bool hasPass = shader && size_t(m_CompsiteColorIndex) < shader->Passes().size();
  m_imageEffect.Blit(&m_transparent, nullptr, m_compositeMat, hasPass ? m_CompsiteColorIndex : 0);
}

Ref<Texture> GlowComposite::BeginPrePass(Vec2 pixels) {
  const Ref<Texture> target = m_commandBuffer.Temporary(int(pixels.x), int(pixels.y));
  m_commandBuffer.SetTargets({target});
  m_commandBuffer.Clear(Colour::Transparent);
  return target;
}

Ref<Texture> GlowComposite::Blur(Ref<Texture> sharp, float spacing, int count) {
  const int width = std::max(sharp->Width() / 2, 1), height = std::max(sharp->Height() / 2, 1);
  const Ref<Texture> blurred = m_commandBuffer.Temporary(width, height),
                     across = m_commandBuffer.Temporary(width, height);
  m_commandBuffer.Copy(sharp, blurred);
  m_commandBuffer.SetGlobal("_BlurSize", Vec2{spacing / float(width), spacing / float(height)});
  for (int i = 0; i < count; ++i) {
    m_commandBuffer.Blit(blurred, across, m_blurMaterial, 0);
    m_commandBuffer.Blit(across, blurred, m_blurMaterial, 1);
  }
  return blurred;
}

void GlowComposite::RebuildGlowCommandBuffer(const Frustum& view, Vec2 pixels) {
  const auto drawAll = [&](void (GlowObject::*render)(CommandBuffer&) const) {
    const Ref<Texture> target = BeginPrePass(pixels);
    for (const GlowObject* glow : GlowObjectContainer::Instance().GlowObjects()) {
      if (glow->MayBeSeenIn(view)) (glow->*render)(m_commandBuffer);
    }
    return target;
  };
  m_compositeMat.Set("_GlowBlurredTex", Blur(drawAll(&GlowObject::OnOutlineRender), m_BlurScaleSize, m_BlurCount));
  m_compositeMat.Set("_GlowPrePassMaskRenderTexID", Blur(drawAll(&GlowObject::OnMaskRender), 1.5f, 4));
}

void GlowComposite::RebuildGlowMotionCommandBuffer(Vec2 pixels) {
  constexpr int accumulate = 2, clip = 3;  // indices of the shader's passes
  const auto& all = GlowObjectContainer::Instance().GlowMotionObjects();
  const Ref<Texture> prePass = BeginPrePass(pixels);
  for (GlowMotionObject* glow : all) glow->OnCommandBufferRender(m_commandBuffer);
  const Ref<Texture> images = Blur(prePass, m_BlurScaleSize, m_BlurCount);

  const int width = images->Width(), height = images->Height();
  if (!m_history || m_history->Width() != width || m_history->Height() != height) {
    m_history = std::make_unique<Texture>(width, height);
    m_history->SetPixels(Buffer(4 * size_t(width) * size_t(height)));
  }
  const Ref<Texture> joined = m_commandBuffer.Temporary(width, height);
  m_blurMaterial.Set("_History", Ref<Texture>(m_history.get()));
  m_blurMaterial.Set("_AdaptationRate", all.back()->m_Instensity);
  m_blurMaterial.Set("_FPS", 1 / Max(GetWorld().GetTime().Delta(), 1e-6f));
  m_commandBuffer.Blit(images, joined, m_blurMaterial, accumulate);
  m_commandBuffer.Copy(joined, m_history.get());

  m_blurMaterial.Set("_GlowMotionPrePassTex", BeginPrePass(pixels));
  for (const GlowMotionObject* glow : all) glow->OnCommandBufferRenderClip(m_commandBuffer);
  m_commandBuffer.Blit(joined, images, m_blurMaterial, clip);
  m_compositeMat.Set("_GlowMotionBlurredTex", images);
}

void GlowComposite::Describe(Schema<GlowComposite>& schema) {
  using T = GlowComposite;
  schema.Fields<&T::m_CompsiteColorIndex, &T::m_BlurScaleSize, &T::m_BlurCount>();
}

}  // namespace Zanter
