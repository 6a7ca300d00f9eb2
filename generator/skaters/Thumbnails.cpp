// A small software renderer, so that the build needs no graphics driver. It has a depth buffer, one light and four
// samples per pixel.
#include "generator/skaters/Thumbnails.h"

#include "engine/text/Format.h"
#include "engine/type/JsonDocument.h"

#include <algorithm>
#include <fstream>
#include <sstream>

namespace Generator {
namespace {

constexpr int Size = 192, Samples = 2 * Size;
const std::filesystem::path ContentFolder = "../../content";

std::string ReadContent(const std::filesystem::path& file) {
  std::stringstream text;
  if (!(text << std::ifstream(ContentFolder / file).rdbuf()))
    throw std::runtime_error(file.string() + " can't be read");
  return text.str();
}

struct Finish {
  Colour m_colour;
  float m_metallic;  // from 0 to 1
};

Finish FinishOf(const std::string& material) {
  const JsonDocument document(ReadContent("Materials/" + material + ".json"));
  const Json& root = document.Root();
  return {Colour::Parse(root["colours"]["colour"].AsString()).value_or(Colour::White),
          float(root["numbers"]["metallic"].AsNumber())};
}

/// The part of the body that a picture shows, without perspective.
struct Framing {
  Vec3 m_centre;
  float m_metres;  // width of the visible part
  float m_yaw;     // degrees; 180 shows the front
};

Framing FramingOf(std::string_view slot) {
  if (slot == "Head") return {Rest(Head).m_position + Vec3{0, 0.1f, 0}, 0.5f, 215};
  if (slot == "Hands") return {Rest(Hand).m_position, 0.42f, 150};
  if (slot == "Feet") return {{0, 0.19f, 0.02f}, 0.56f, 235};
  if (slot == "Body") return {{0, 1.03f, 0}, 1.35f, 200};
  return {{0, 1, 0}, 2.05f, 200};
}

class Thumbnail {
public:
  explicit Thumbnail(const Framing& framing)
      : m_framing(framing), m_rotation(Quat::AngleAxis(-10, Vec3::Right) * Quat::AngleAxis(framing.m_yaw, Vec3::Up)) {}

  void Draw(const Surface& surface, const Materials& materials) {
    for (const MaterialSlot slot : surface.MaterialSlots()) {
      const MeshData mesh = surface.ToMesh({&slot, 1});
      const Finish finish = FinishOf(materials.at(slot));
      for (size_t i = 0; i < mesh.m_indices.size(); i += 3) {
        const auto vertex = [&](size_t k) { return Project(mesh, mesh.m_indices[i + k], finish); };
        Fill(vertex(0), vertex(1), vertex(2));
      }
    }
  }

  void Write(Output& out, const std::string& name) const {
    out.WriteTexture(
        "Wardrobe/" + name, Size, [this](int x, int y) { return PixelAt(x, y); }, R"(, "wrap": "Clamp")");
    out.Write("Sprites/Wardrobe/" + name + ".json",
              Format(R"({{ "type": "Sprite", "texture": "Textures/Wardrobe/{0}" }})", name));
  }

private:
  struct Vertex {
    Vec3 m_position;  // position in samples from the lower left, and depth
    Colour m_colour;
  };
  struct Sample {
    float m_depth = std::numeric_limits<float>::max();
    Colour m_colour = Colour::Transparent;
  };

  /// The light at the edges makes black clothes visible on the dark cards. Metal is dark where the light doesn't fall,
  /// as it is on the stage.
  Vertex Project(const MeshData& mesh, uint32_t point, const Finish& finish) const {
    const Vec3 seen = m_rotation * (mesh.m_positions[point] - m_framing.m_centre) / m_framing.m_metres;
    const Vec3 normal = m_rotation * mesh.m_normals[point];
    const float light = Max(Dot(normal, Vec3{0.45f, 0.6f, -0.66f}), 0), rim = std::pow(1 - Abs(normal.z), 2.5f);
    const float brightness = Lerp(0.6f + 0.7f * light, 0.3f + 0.8f * light * light, finish.m_metallic);
    const float shine = Lerp(0.16f, 0.6f, finish.m_metallic);
    const Colour lit = finish.m_colour * mesh.m_colours[point] * brightness;
    return {(seen + Vec3::One / 2) * Samples, Lerp(lit, Colour::White, 0.3f * rim + shine * std::pow(light, 8.f))};
  }

  void Fill(const Vertex& a, const Vertex& b, const Vertex& c) {
    const auto area = [](Vec3 p, Vec3 q, Vec3 r) { return (q.x - p.x) * (r.y - p.y) - (q.y - p.y) * (r.x - p.x); };
    const float total = area(a.m_position, b.m_position, c.m_position);
    const Vec3 low = Min(a.m_position, Min(b.m_position, c.m_position)),
               high = Max(a.m_position, Max(b.m_position, c.m_position));
    for (int y = std::max(CeilToInt(low.y), 0); total != 0 && y < Samples && float(y) <= high.y; ++y) {
      for (int x = std::max(CeilToInt(low.x), 0); x < Samples && float(x) <= high.x; ++x) {
        const Vec3 at{float(x), float(y), 0};
        const float u = area(at, b.m_position, c.m_position) / total, v = area(a.m_position, at, c.m_position) / total,
                    w = 1 - u - v;
        const float depth = u * a.m_position.z + v * b.m_position.z + w * c.m_position.z;
        Sample& sample = m_samples[size_t(y * Samples + x)];
        if (Min(u, Min(v, w)) < -1e-4f || depth >= sample.m_depth) continue;
        sample = {depth, Lerp(Lerp(a.m_colour, b.m_colour, v / Max(u + v, 1e-6f)), c.m_colour, w)};
        sample.m_colour.a = 1;
      }
    }
  }

  /// Parts that touch the edge of the picture fade out.
  Colour PixelAt(int x, int y) const {
    Colour mean = Colour::Transparent;
    float covered = 0;
    for (int i = 0; i < 4; ++i) {
      const Colour& sample = m_samples[size_t((2 * y + i / 2) * Samples + 2 * x + i % 2)].m_colour;
      if (sample.a > 0) mean = Lerp(mean, sample, 1 / ++covered);
    }
    mean.a = covered / 4 * Clamp01(float(std::min({x, y, Size - 1 - x, Size - 1 - y})) / 10);
    return mean;
  }

  const Framing m_framing;
  const Quat m_rotation;
  std::vector<Sample> m_samples{size_t(Samples * Samples)};
};

void WriteDressed(Output& out, const std::string& name, const Build& build, std::string_view slot,
                  const std::vector<std::string_view>& garments) {
  Thumbnail thumbnail(FramingOf(slot));
  Mannequin dressed(build, Detail::Close);
  for (const Garment& garment : Garments()) {
    if (!std::ranges::count(garments, garment.m_name)) continue;
    Mannequin alone(build, Detail::Close);
    garment.m_putOn(alone);
    garment.m_putOn(dressed);
    thumbnail.Draw(alone.Worn(), MaterialsOf(build, garment, alone.Worn()));
  }
  thumbnail.Draw(dressed.Dressed(), MaterialsOf(build));  // the clothes were drawn before and are in front of the skin
  thumbnail.Write(out, name);
}

}  // namespace

void WriteThumbnails(Output& out) {
  for (const auto& file : std::filesystem::directory_iterator(ContentFolder / "Cosmetics/Presets")) {
    const JsonDocument preset(ReadContent(file.path().lexically_relative(ContentFolder)));
    const std::string_view slot = preset.Root()["PresetType"].AsString();
    std::vector<std::string_view> garments;
    for (const Json& part : preset.Root()["PartsReference"].Items())
      garments.push_back(part.AsString().substr(part.AsString().rfind('/') + 1));
    if (slot == "Head") garments.push_back("Jersey");  // the picture shows the shoulders too
    WriteDressed(out, file.path().stem(), AverageMale, slot, garments);
  }
  for (const Build& build : Builds)
    WriteDressed(out, build.m_name, build, "Full", {"Jersey", "Trousers", "InlineSkates", "StreetHelmet"});
}

}  // namespace Generator
