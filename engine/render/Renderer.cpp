#include "engine/render/Renderer.h"

#include "engine/content/Content.h"
#include "engine/device/Device.h"
#include "engine/geometry/Mesh.h"
#include "engine/log/Log.h"
#include "engine/object/Node.h"
#include "engine/render/BuiltInShaders.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawQueue.h"
#include "engine/render/IBackEnd.h"
#include "engine/render/Light.h"
#include "engine/render/Line.h"
#include "engine/render/Model.h"
#include "engine/render/SpriteModel.h"
#include "engine/render/Video.h"
#include "engine/type/Types.h"
#include "engine/world/World.h"

#include <algorithm>

namespace Engine {
namespace {

/// Returns whether a camera needs no drawing, such as one that is only used by canvases.
bool AddsNothing(const Camera& camera) {
  return camera.m_layers.m_bits == 0 && camera.m_background == Camera::Background::Nothing;
}

}  // namespace

RenderSettings RenderSettings::Of(Quality quality) {
  static constexpr RenderSettings levels[] = {
      {.m_shadowSize = 0,
       .m_bloom = false,
       .m_motionBlur = false,
       .m_antialiasing = false,
       .m_volumetricLight = false,
       .m_outlines = false,
       .m_lodBias = 0.7f,
       .m_renderScale = 0.75f},
      {.m_shadowSize = 1024,
       .m_shadowCascades = 2,
       .m_shadowDistance = 40,
       .m_motionBlur = false,
       .m_antialiasing = false},
      {},
      {.m_shadowSize = 4096, .m_shadowCascades = 4, .m_shadowDistance = 100, .m_lodBias = 1.5f},
  };
  return levels[size_t(quality)];
}

Renderer::Renderer(World& world, Kind kind) : m_world(world) {
  for (auto& buffer : m_buffers) buffer = std::make_unique<Texture>(0, 0);
  if (kind != Kind::Nothing) m_backEnd = MakeGlBackEnd(*this, world, kind);
  world.At(FramePhase::Drawing).Add(Bind<&Renderer::EachDrawing>(this));
}
Renderer::~Renderer() { m_world.At(FramePhase::Drawing).RemoveAllOf(this); }

Renderer& Renderer::Of(World& world) {
  if (Renderer* renderer = world.Get<Renderer>()) return *renderer;
  return world.Provide(std::make_shared<Renderer>(world, Kind::Nothing));
}

void Renderer::EachDrawing() {
  const bool keepsLastFrame = m_world.GetTime().RealTotal() < m_keepsLastFrameUntil;
  if (m_backEnd && !m_drawsOnDemand && !keepsLastFrame) DrawFrame();
}

void Renderer::DrawFrame() {
  const auto isBefore = [](const Camera* a, const Camera* b) { return a->m_order < b->m_order; };
  if (!std::ranges::is_sorted(m_cameras, isBefore)) std::ranges::stable_sort(m_cameras, isBefore);
  for (Camera* camera : m_cameras) {
    if (!AddsNothing(*camera)) m_backEnd->Draw(*camera);
  }
  m_backEnd->Finish();
}

Vec2 Renderer::ScreenSize() const {
  const Device* device = m_world.Get<Device>();
  const Engine::ScreenSize size = device ? device->GetScreen().m_size : Engine::ScreenSize{1280, 720};
  return Max(Vec2::One, {float(size.m_width), float(size.m_height)});
}

void Renderer::Run(const CommandBuffer& commands) {
  if (m_backEnd) m_backEnd->Run(commands);
}
std::optional<Picture> Renderer::Capture() {
  if (!m_backEnd) return {};
  if (m_drawsOnDemand) DrawFrame();
  return m_backEnd->Capture();
}
std::optional<Picture> Renderer::Read(const Texture& texture, int level) {
  return m_backEnd ? m_backEnd->Read(texture, level) : std::nullopt;
}
std::optional<Buffer> Renderer::Read(const GpuBuffer& buffer) {
  return m_backEnd ? std::optional(m_backEnd->Read(buffer)) : std::nullopt;
}
size_t Renderer::CountGpuObjects() const { return m_backEnd ? m_backEnd->CountObjects() : 0; }
std::span<const Renderer::Timing> Renderer::Timings() const {
  return m_backEnd ? m_backEnd->Timings() : std::span<const Timing>();
}

Ref<Shader> Renderer::FindShader(const std::string& name) {
  const auto [entry, isNew] = m_shaders.try_emplace(name);
  if (isNew) {
    const std::string_view builtIn = FindBuiltInShader(name);
    const Content* content = m_world.Get<Content>();
    if (!builtIn.empty()) {
      entry->second = std::make_unique<Shader>(name, builtIn);
    } else if (const auto source = content ? content->LoadText("Shaders/" + name + ".glsl") : std::nullopt) {
      entry->second = std::make_unique<Shader>(name, *source);
    }
  }
  return entry->second.get();
}

void Renderer::Add(Drawable& drawable) {
  drawable.m_index = m_drawables.size();
  m_drawables.push_back(&drawable);
}
void Renderer::Remove(Drawable& drawable) {
  Drawable* last = m_drawables.back();
  m_drawables[drawable.m_index] = last;
  last->m_index = drawable.m_index;
  m_drawables.pop_back();
}

Light* Renderer::FindSun() const {
  const auto isSun = [](const Light* light) { return light->m_kind == Light::Kind::Sun; };
  const auto found = std::ranges::find_if(m_lights, isSun);
  return found == m_lights.end() ? nullptr : *found;
}

void Renderer::Collect(DrawQueue& queue, LayerMask layers, Vec3 eye) const {
  const Frustum frustum(queue.GetView());
  const float scale = 1 / Max(m_settings.m_lodBias, 0.01f);
  for (const Drawable* drawable : m_drawables) {
    if (!layers.Has(drawable->GetNode().Layer()) || (queue.IsForShadow() && !drawable->m_castsShadow)) continue;
    const Bounds& bounds = drawable->GetBounds();
    if (!frustum.MaySee(bounds) || !drawable->IsShownAt(Distance(bounds.Centre(), eye) * scale)) continue;
    try {
      drawable->Draw(queue);
    } catch (...) { LogCurrentException(drawable); }
  }
  queue.Finish();
}

void AddRenderTypes(Types& types) {
  types.Module("Render")
      .Add<Texture, Mesh, Material, PostProcessing, Camera, Light, Sky, Drawable, Model, SkinnedModel, Ribbon, Line,
           Trail>();
  types.Add<SpriteModel, VideoClip, VideoPlayer>();
}

Camera* Renderer::MainCamera() const {
  const auto rank = [](const Camera& camera) { return std::pair(!camera.m_target, camera.m_order); };
  Camera* last = nullptr;
  for (Camera* camera : m_cameras) {
    if (!AddsNothing(*camera) && (!last || rank(*camera) >= rank(*last))) last = camera;
  }
  return last;
}

}  // namespace Engine
