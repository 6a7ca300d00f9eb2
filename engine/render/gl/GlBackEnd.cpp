#include "engine/render/gl/GlBackEnd.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/device/Device.h"
#include "engine/log/Profiler.h"
#include "engine/object/Node.h"
#include "engine/world/World.h"

#include <algorithm>
#include <ctime>

namespace Engine {
namespace {

Vec4 WithW(Vec3 v, float w) { return {v.x, v.y, v.z, w}; }

/// The sun's view of a part of the picture, between two distances from the camera. The part is enclosed in a sphere,
/// and the view moves in steps of whole pixels, so that edges of shadows don't flicker when the camera moves.
struct ShadowCascade {
  View m_view;
  float m_pixel;  // in metres

  ShadowCascade(const View& picture, float from, float to, Quat sun, int pixels) {
    const Mat4 unproject = picture.m_projection.Inverse(), toWorld = picture.m_toCamera.Inverse();
    std::array<Vec3, 8> corners;
    for (size_t i = 0; i < 4; ++i) {
      const float x = i % 2 ? 1 : -1, y = i / 2 ? 1 : -1;
      const Vec4 n = unproject * Vec4{x, y, -1, 1}, f = unproject * Vec4{x, y, 1, 1};
      const Vec3 near = n.Xyz() / n.w, far = f.Xyz() / f.w;
      const auto at = [&](float depth) { return near + (far - near) * ((-depth - near.z) / (far.z - near.z)); };
      corners[2 * i] = toWorld.TransformPoint(at(from));
      corners[2 * i + 1] = toWorld.TransformPoint(at(to));
    }
    Vec3 centre;
    for (const Vec3 corner : corners) centre += corner / 8;
    float radius = 0;
    for (const Vec3 corner : corners) radius = Max(radius, Distance(centre, corner));
    radius = std::ceil(radius * 4) / 4;
    m_pixel = 2 * radius / float(pixels);

    constexpr float above = 100;  // metres above the visible part within which objects can cast shadows
    Vec3 seen = sun.Inverse() * centre;
    seen = {std::floor(seen.x / m_pixel) * m_pixel, std::floor(seen.y / m_pixel) * m_pixel, seen.z - radius - above};
    m_view = View::From({sun * seen, sun}, Mat4::Orthographic(-radius, radius, -radius, radius, 0, 2 * radius + above),
                        {float(pixels), float(pixels)});
  }
};

/// Returns the distance at which a cascade ends. Near cascades are shorter, as details are more visible there.
float CascadeEnd(int cascade, int count, float near, float far) {
  const float fraction = float(cascade) / float(count);
  return Lerp(near + (far - near) * fraction, near * std::pow(far / near, fraction), 0.6f);
}

/// Returns the processor time of all threads so far, in seconds.
double ProcessorSeconds() { return double(std::clock()) / CLOCKS_PER_SEC; }

}  // namespace

std::unique_ptr<IBackEnd> MakeGlBackEnd(Renderer& renderer, World& world, Renderer::Kind kind) {
  return std::make_unique<GlBackEnd>(renderer, kind == Renderer::Kind::Window ? world.Get<Device>() : nullptr);
}

GlBackEnd::GlBackEnd(Renderer& renderer, Device* window)
    : m_renderer(renderer),
      m_window(window),
      m_context(window ? nullptr : std::make_unique<OffscreenContext>()),
      m_painter(renderer) {
  m_painter.m_values.Set("shadowMap", Ref<Texture>(&m_sunShadow));
}

GlBackEnd::~GlBackEnd() {
  if (m_context) m_context->Use();
}

GlBackEnd::Buffers::Buffers(int width, int height)
    : m_colours(width, height),
      m_normals(width, height, Texture::Format::Rgba16),
      m_depth(width, height, Texture::Format::Depth),
      m_depthCopy(width, height, Texture::Format::Depth),
      m_light(width, height, Texture::Format::Rgba16F) {}

GlBackEnd::Buffers& GlBackEnd::BuffersFor(Vec2 size) {
  const int width = int(size.x), height = int(size.y);
  const auto fits = [&](auto& b) { return b->m_light.Width() == width && b->m_light.Height() == height; };
  auto found = std::ranges::find_if(m_buffers, fits);
  if (found == m_buffers.end()) found = m_buffers.insert(found, std::make_unique<Buffers>(width, height));
  (*found)->m_usedIn = m_frameNumber;
  return **found;
}

// Drawing a picture

void GlBackEnd::Draw(Camera& camera) {
  if (m_context) m_context->Use();
  m_timings.clear();
  BeginStep("gathering");
  const View view = camera.GetView();
  Buffers& buffers = BuffersFor(camera.PictureSize());
  const Texture& to = camera.m_target ? *camera.m_target : m_screen;
  if (!camera.m_target) m_screen.Resize(int(view.m_pixels.x), int(view.m_pixels.y));

  m_queue.Begin(view, DrawQueue::Purpose::Picture);
  m_layers = camera.m_layers;
  m_renderer.Collect(m_queue, m_layers, m_queue.Eye());
  SetUpFrame(camera, view, buffers);
  BeginStep("shadow");
  Light* sun = m_renderer.FindSun();
  if (sun) DrawSunShadow(*sun, view);
  SetFrame(view, {float(buffers.m_light.Width()), float(buffers.m_light.Height())});
  if (m_frame.m_shadow.x > 0) RunAll(sun->m_afterShadow, {.m_depth = &m_sunShadow});
  BeginStep("surfaces");

  const GlTargets surfaces{{&buffers.m_colours, &buffers.m_normals}, &buffers.m_depth};
  const GlTargets light{{&buffers.m_light}, &buffers.m_depth};
  DrawSurfaces(buffers);
  BeginStep("light");
  RunAll(camera.At(PicturePoint::BeforeLighting), surfaces);
  DrawLight(camera, buffers);
  BeginStep("transparent");
  RunAll(camera.At(PicturePoint::AfterLighting), light);
  m_painter.SetTargets(light);
  m_painter.Draw(m_queue, DrawQueue::Stage::Transparent);
  BeginStep("effects");
  RunAll(camera.At(PicturePoint::AfterTransparent), light);
  RunAll(camera.At(PicturePoint::BeforeEffects), light);
  DrawEffects(camera, buffers, to);
  EndStep();
  RunAll(camera.At(PicturePoint::AfterEffects), {{&to}});
  if (camera.m_target) DrawCanvases(to);
  camera.m_lastWorldToClip = m_frame.m_worldToClip;
}

void GlBackEnd::SetUpFrame(Camera& camera, const View& view, const Buffers& buffers) {
  const Mat4 worldToClip = ToGpu(view.m_projection) * view.m_toCamera;
  m_frame = {.m_previousWorldToClip = camera.m_lastWorldToClip.value_or(worldToClip)};
  const Sky& sky = m_renderer.m_skies.empty() ? m_defaultSky : *m_renderer.m_skies.front();
  m_frame.m_skyAbove = ToLinear(sky.m_above, sky.m_brightness);
  m_frame.m_skyHorizon = ToLinear(sky.m_horizon, sky.m_brightness);
  m_frame.m_skyBelow = ToLinear(sky.m_below, sky.m_brightness);

  const Texture* all[] = {&buffers.m_colours, &buffers.m_normals, &buffers.m_depthCopy, &buffers.m_light};
  for (size_t i = 0; i < std::size(all); ++i) {
    m_painter.m_textures.Replace(*m_renderer.GetBuffer(PictureBuffer(i)), all[i]);
  }
}

void GlBackEnd::SetFrame(const View& view, Vec2 pixels) {
  m_frame.m_worldToClip = ToGpu(view.m_projection) * view.m_toCamera;
  m_frame.m_clipToWorld = m_frame.m_worldToClip.Inverse();
  m_frame.m_eye = WithW(view.m_toCamera.Inverse().m_columns[3].Xyz(), float(m_renderer.m_world.GetTime().Total()));
  m_frame.m_pictureSize = {pixels.x, pixels.y, 1 / pixels.x, 1 / pixels.y};
  glNamedBufferData(m_frameOnGpu, sizeof(m_frame), &m_frame, GL_STREAM_DRAW);
  glBindBufferBase(GL_UNIFORM_BUFFER, 0, m_frameOnGpu);
}

Mat4 GlBackEnd::DrawShadow(const View& view, Texture& map, int layer) {
  m_shadowQueue.Begin(view, DrawQueue::Purpose::Shadow);
  m_renderer.Collect(m_shadowQueue, m_layers, m_queue.Eye());
  SetFrame(view, view.m_pixels);
  m_painter.SetTargets({.m_depth = &map, .m_layer = layer});
  m_painter.Clear({});
  m_painter.DrawDepth(m_shadowQueue);
  constexpr Mat4 halve{{{0.5f, 0, 0, 0}, {0, 0.5f, 0, 0}, {0, 0, 1, 0}, {0.5f, 0.5f, 0, 1}}};
  return halve * m_frame.m_worldToClip;
}

void GlBackEnd::DrawSunShadow(const Light& sun, const View& view) {
  m_frame.m_sunDirection = WithW(-sun.GetNode().Forward(), 0);
  m_frame.m_sunLight = ToLinear(sun.m_colour, sun.m_brightness);

  const RenderSettings& settings = m_renderer.m_settings;
  if (!sun.m_castsShadow || settings.m_shadowSize <= 0) return;
  const int count = std::clamp(settings.m_shadowCascades, 1, 4), size = settings.m_shadowSize;
  m_sunShadow.Resize(size, size, count);
  const float far = Max(settings.m_shadowDistance, 1), near = 0.5f;
  for (int i = 0; i < count; ++i) {
    const ShadowCascade cascade(view, i ? CascadeEnd(i, count, near, far) : 0, CascadeEnd(i + 1, count, near, far),
                                sun.GetNode().Rotation(), size);
    m_frame.m_worldToShadow[i] = DrawShadow(cascade.m_view, m_sunShadow, i);
    m_frame.m_shadowPixels[i] = cascade.m_pixel;
  }
  m_frame.m_shadow = {float(count), 1 / float(size), sun.m_shadowStrength, 0};
}

void GlBackEnd::DrawSurfaces(Buffers& buffers) {
  m_painter.SetTargets({{&buffers.m_colours, &buffers.m_normals}, &buffers.m_depth});
  m_painter.Clear(Colour::Transparent);
  m_painter.Draw(m_queue, DrawQueue::Stage::Opaque);
  if (!m_queue.Batches(DrawQueue::Stage::Decal).empty()) {
    m_painter.SetTargets({{&buffers.m_colours}, &buffers.m_depth});
    m_painter.Draw(m_queue, DrawQueue::Stage::Decal);
  }
  glCopyImageSubData(m_painter.m_textures.Get(&buffers.m_depth).m_object, GL_TEXTURE_2D, 0, 0, 0, 0,
                     m_painter.m_textures.Get(&buffers.m_depthCopy).m_object, GL_TEXTURE_2D, 0, 0, 0, 0,
                     buffers.m_depth.Width(), buffers.m_depth.Height(), 1);
}

void GlBackEnd::DrawLight(const Camera& camera, Buffers& buffers) {
  using Background = Camera::Background;
  ShaderValues& values = BeginValues(buffers);
  values.Set("background", camera.m_background == Background::Nothing ? Colour::Transparent : camera.m_colour);
  m_painter.SetTargets({{&buffers.m_light}, &buffers.m_depth});
  m_painter.DrawFullscreen("lighting", camera.m_background == Background::Sky ? "Sky" : "Background", values);
  m_painter.DrawFullscreen("lighting", m_frame.m_shadow.x > 0 ? "SunAndShadow" : "Sun", values);
  for (Light* light : m_renderer.m_lights) {
    if (light->m_kind != Light::Kind::Sun) DrawLamp(*light, buffers);
  }
}

ShaderValues& GlBackEnd::BeginValues(Buffers& buffers) {
  m_values.Clear();
  m_values.Set("colours", Ref<Texture>(&buffers.m_colours));
  m_values.Set("normals", Ref<Texture>(&buffers.m_normals));
  m_values.Set("depths", Ref<Texture>(&buffers.m_depthCopy));
  return m_values;
}

void GlBackEnd::DrawLamp(Light& lamp, Buffers& buffers) {
  const Pose pose = lamp.GetNode().WorldPose();
  const float range = Max(lamp.m_range, 0.01f);
  if (!Frustum(m_queue.GetView()).MaySee(Bounds::Around(pose.m_position, Vec3::One * (2 * range)))) return;

  ShaderValues& values = BeginValues(buffers);
  const bool isSpot = lamp.m_kind == Light::Kind::Spot;
  const float half = Clamp(lamp.m_angle, 1, 170) / 2 * RadiansPerDegree;
  values.Set("lampPosition", WithW(pose.m_position, range));
  values.Set("lampDirection", WithW(pose.m_rotation * Vec3::Forward, isSpot ? Cos(half) : -1));
  Vec4 light = ToLinear(lamp.m_colour, lamp.m_brightness);
  light.w = Cos(half * 0.7f);
  values.Set("lampLight", light);

  const int size = m_renderer.m_settings.m_shadowSize / 2;
  if (isSpot && lamp.m_castsShadow && size > 0) {
    m_lampShadow.Resize(size, size);
    const FrameBlock picture = m_frame;
    const Mat4 projection = Mat4::Perspective(2 * half * DegreesPerRadian, 1, Max(lamp.m_shadowNear, 1e-4f), range);
    const Mat4 toMap = DrawShadow(View::From(pose, projection, {float(size), float(size)}), m_lampShadow, 0);
    values.Set("shadowMap", Ref<Texture>(&m_lampShadow));
    values.Set("worldToLamp", toMap);
    values.Set("lampShadowStrength", lamp.m_shadowStrength);
    values.Set("lampShadow", 1 / float(size));
    m_frame = picture;
    SetFrame(m_queue.GetView(), {picture.m_pictureSize.x, picture.m_pictureSize.y});
    m_painter.m_values.Set("shadowMap", Ref<Texture>(&m_lampShadow));
    m_painter.m_values.Set("worldToLamp", toMap);
    RunAll(lamp.m_afterShadow, {.m_depth = &m_lampShadow});
    m_painter.m_values.Set("shadowMap", Ref<Texture>(&m_sunShadow));
  }
  m_painter.SetTargets({{&buffers.m_light}, &buffers.m_depth});
  m_painter.DrawProcedural("lighting", "Lamp", values, Blend::Additive, 14);
}

void GlBackEnd::DrawEffects(const Camera& camera, Buffers& buffers, const Texture& to) {
  const PostProcessing& effects = camera.m_postProcessing ? *camera.m_postProcessing : m_defaultPostProcessing;
  const bool hasBloom = m_renderer.m_settings.m_bloom && effects.m_bloom > 0;
  ShaderValues& values = BeginValues(buffers);
  values.Set("exposure", effects.m_exposure);
  if (hasBloom) {
    DrawBloom(buffers, effects);
    values.Set("bloomMap", Ref<Texture>(buffers.m_bloom.front().get()));
    values.Set("bloom", effects.m_bloom);
  }
  values.Set("source", Ref<Texture>(&buffers.m_light));
  const bool hasBlur = m_renderer.m_settings.m_motionBlur && effects.m_motionBlur > 0;
  values.Set("motionBlur", effects.m_motionBlur);
  constexpr const char* passes[] = {"ToneMap", "ToneMapBloom", "ToneMapBlur", "ToneMapBloomBlur"};
  const char* pass = passes[(hasBloom ? 1 : 0) + (hasBlur ? 2 : 0)];
  if (m_renderer.m_settings.m_antialiasing) {
    m_painter.SetTargets({{&buffers.m_colours}});  // the surface colours aren't needed any more
    m_painter.DrawFullscreen("effects", pass, values);
    pass = "Antialias";
    values.Set("source", Ref<Texture>(&buffers.m_colours));
    values.Set("texel", Vec2{1 / float(buffers.m_colours.Width()), 1 / float(buffers.m_colours.Height())});
  }
  m_painter.SetTargets({{&to}});
  const bool isOver = camera.m_background == Camera::Background::Nothing;
  if (isOver && !IsDrawn(to)) m_painter.Clear(&to == &m_screen ? Colour::Black : Colour::Transparent);
  m_painter.DrawFullscreen("effects", pass, values, isOver ? Blend::Transparent : Blend::Opaque);
  m_drawn.push_back(to.Id());
}

/// Spreads the light of bright areas: scales the picture down several times, then adds the smaller versions to the
/// larger ones.
void GlBackEnd::DrawBloom(Buffers& buffers, const PostProcessing& effects) {
  auto& all = buffers.m_bloom;
  for (int size = 2; all.size() < 5; size *= 2) {
    const int width = std::max(buffers.m_light.Width() / size, 1),
              height = std::max(buffers.m_light.Height() / size, 1);
    all.push_back(std::make_unique<Texture>(width, height, Texture::Format::Rgba16F));
  }
  const auto cover = [&](const char* pass, Texture& from, Texture& to, Blend blend, float threshold, float exposure) {
    m_bloomValues.Clear();
    m_bloomValues.Set("source", Ref<Texture>(&from));
    m_bloomValues.Set("texel", Vec2{1 / float(from.Width()), 1 / float(from.Height())});
    m_bloomValues.Set("threshold", threshold);
    m_bloomValues.Set("exposure", exposure);
    m_painter.SetTargets({{&to}});
    m_painter.DrawFullscreen("effects", pass, m_bloomValues, blend);
  };
  cover("BloomDownsample", buffers.m_light, *all[0], Blend::Opaque, Max(effects.m_bloomThreshold, 1e-3f),
        effects.m_exposure);
  for (size_t i = 1; i < all.size(); ++i) cover("BloomDownsample", *all[i - 1], *all[i], Blend::Opaque, 0, 1);
  for (size_t i = all.size() - 1; i > 0; --i) cover("BloomUpsample", *all[i], *all[i - 1], Blend::Additive, 0, 1);
}

// Finishing a frame

void GlBackEnd::Finish() {
  if (m_context) m_context->Use();
  if (!IsDrawn(m_screen)) {
    const Vec2 size = m_renderer.ScreenSize();
    m_screen.Resize(int(size.x), int(size.y));
    m_painter.SetTargets({{&m_screen}});
    m_painter.Clear(Colour::Black);
  }
  m_drawn.clear();
  {
    const ProfileScope scope("canvases");
    DrawCanvases(m_screen);
    if (Profiler::IsEnabled()) glFinish();
  }
  if (m_window) {
    const ProfileScope scope("present");  // also waits for the display
    const ScreenSize size = m_window->GetScreen().m_size;
    m_painter.SetTargets({{&m_screen}});
    m_painter.BlitToWindow(size.m_width, size.m_height);
    m_window->Present();
  }
  m_painter.FreeUnused(++m_frameNumber);
  // Deleted at once, as they are large, and a window that is being resized needs new ones in each frame.
  std::erase_if(m_buffers, [&](auto& b) { return b->m_usedIn + 1 < m_frameNumber; });
}

/// Draws the canvases whose camera draws on this texture. Canvases without a camera are drawn on the screen. A canvas
/// in screen space is scaled from the screen's size to that of the texture.
void GlBackEnd::DrawCanvases(const Texture& to) {
  Canvases* canvases = m_renderer.m_world.Get<Canvases>();
  if (!canvases) return;
  m_painter.SetTargets({{&to}});
  const Vec2 plane = m_renderer.ScreenSize();
  const Mat4 fromPixels = ToGpu(Mat4::Orthographic(0, plane.x, 0, plane.y, -1, 1));
  for (const Layer* layer : canvases->Draw()) {
    if (!layer->m_root) continue;
    const auto* camera = dynamic_cast<const Camera*>(layer->m_root->m_camera.Get());
    if (&to != (camera && camera->m_target ? camera->m_target.Get() : &m_screen)) continue;
    if (layer->m_root->m_space == Canvas::Space::Screen) {
      m_painter.Draw(*layer, fromPixels);
    } else if (camera) {
      const View view = camera->GetView();
      const Mat4 toWorld = layer->m_root->GetNode().WorldPose().Matrix();
      m_painter.Draw(*layer, ToGpu(view.m_projection) * view.m_toCamera * toWorld);
    }
  }
}

void GlBackEnd::RunAll(const CommandBufferList& commands, const GlTargets& picture) {
  for (const Ref<CommandBuffer>& each : commands.All()) {
    if (each) m_painter.Run(*each, picture);
  }
}

void GlBackEnd::Run(const CommandBuffer& commands) {
  if (m_context) m_context->Use();
  SetFrame({}, {float(m_screen.Width()), float(m_screen.Height())});
  m_painter.Run(commands, {{&m_screen}});
}

std::optional<Picture> GlBackEnd::Read(const Texture& texture, int level) {
  if (m_context) m_context->Use();
  return m_painter.m_textures.Read(texture, level);
}

Buffer GlBackEnd::Read(const GpuBuffer& buffer) {
  if (m_context) m_context->Use();
  return m_painter.m_storage.Read(buffer);
}

std::optional<Picture> GlBackEnd::Capture() {
  std::optional<Picture> picture = Read(m_screen, 0);
  for (size_t alpha = 3; alpha < picture->m_pixels.size(); alpha += 4) picture->m_pixels[alpha] = 255;
  return picture;
}

/// Ends the current step and begins the next one.
void GlBackEnd::BeginStep(const char* name) {
  EndStep();
  m_stepScope.emplace(name);
  if (m_renderer.m_settings.m_timing) m_step = {name, m_stopwatch.Now(), ProcessorSeconds()};
}

void GlBackEnd::EndStep() {
  if (m_renderer.m_settings.m_timing || Profiler::IsEnabled()) glFinish();  // the driver draws later than it is told to
  m_stepScope.reset();
  const Renderer::Timing begin = std::exchange(m_step, {});
  if (!begin.m_step) return;
  m_timings.push_back(
      {begin.m_step, m_stopwatch.Now() - begin.m_seconds, ProcessorSeconds() - begin.m_processorSeconds});
}

}  // namespace Engine
