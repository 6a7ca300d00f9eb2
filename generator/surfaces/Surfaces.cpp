// Textures of floors, walls and skin.
#include "engine/math/Random.h"
#include "generator/common/Noise.h"
#include "generator/common/Output.h"

#include <algorithm>

namespace Generator {
namespace {

/// Writes the normal map that the shader `lit` reads: the slope of the surface, and its roughness. A height of 1 is
/// as large as the width of a pixel.
void WriteNormalMap(Output& out, const std::string& name, const Field& height, const Field& roughness) {
  out.WriteTexture(name, Size, [&](int x, int y) {
    return Colour{0.5f + (height(x - 1, y) - height(x + 1, y)) / 4, 0.5f + (height(x, y - 1) - height(x, y + 1)) / 4,
                  roughness(x, y)};
  });
}

/// Writes how much light skin scatters, for content/Shaders/skin.glsl. It scatters most where the light barely misses
/// the surface.
void WriteScattering(Output& out) {
  const auto write = [&](const std::string& name, auto light) {
    out.WriteTexture(
        name, 64, [&](int x, int) { return Colour() * light(float(x) / 63); }, ", \"wrap\": \"Clamp\"");
  };
  write("scattering", [](float facing) {
    const float near = Clamp01(1 - Abs(facing - 0.45f) / 0.35f);
    return 0.3f * near * near;
  });
  write("scattering-shadow", [](float sun) { return sun * (2 - sun); });
}

/// Each surface has two textures: its colours, mostly close to white so that a material can tint them, and its normal
/// map.
void WriteSurfaces(Output& out) {
  const Colour white;
  const auto edge = [](int x, int y) { return float(std::min({x, y, Size - 1 - x, Size - 1 - y})); };

  // A cast floor made of slabs, with the marks of many wheels.
  Field marks;
  Random random(7);
  for (int i = 0; i < 60; ++i) {
    Vec2 at{random.Float(0, Size), random.Float(0, Size)};
    float angle = random.Float(0, 2 * Pi);
    const float turn = random.Float(-0.01f, 0.01f), depth = random.Float(0.02f, 0.07f);
    for (int step = random.Int(60, 300); step > 0; --step, angle += turn) {
      at += Vec2{Cos(angle), Sin(angle)};
      float& mark = marks(FloorToInt(at.x), FloorToInt(at.y));
      mark = Min(mark + depth, 0.12f);
    }
  }
  const Field slab([&](int x, int y) { return Groove(edge(x, y), 1.5f); });
  const Field grain([&](int x, int y) { return Grain(x, y, 64, 3, 1); });
  out.WriteTexture("floor", Size, [&](int x, int y) {
    return white * (0.86f + 0.05f * Grain(x, y, 4, 4, 2) + 0.03f * grain(x, y) - marks(x, y) - 0.35f * slab(x, y));
  });
  WriteNormalMap(out, "floor-normal", Field([&](int x, int y) { return 0.25f * grain(x, y) - 2 * slab(x, y); }),
                 Field([&](int x, int y) { return 0.8f + 0.15f * Grain(x, y, 8, 3, 3) + marks(x, y); }));

  // Concrete with large stains, pores, and the holes that the formwork left.
  const Field pores([&](int x, int y) { return Clamp01(Hills(float(x), float(y), 96, 96, 4) * 4 - 3.2f); });
  const Field holes([&](int x, int y) {
    const float dx = float(x % (Size / 2) - Size / 4), dy = float(y % (Size / 2) - Size / 4);
    return Groove(std::sqrt(dx * dx + dy * dy) - 4, 3);
  });
  out.WriteTexture("concrete", Size, [&](int x, int y) {
    return white * (0.8f + 0.1f * Grain(x, y, 3, 5, 5) + 0.03f * grain(x, y) - 0.2f * pores(x, y) - 0.2f * holes(x, y) -
                    0.25f * slab(x, y));
  });
  WriteNormalMap(out, "concrete-normal", Field([&](int x, int y) {
                   return 0.5f * grain(x, y) - pores(x, y) - 2 * holes(x, y) - 2 * slab(x, y);
                 }),
                 Field(1.0f));

  // Panels with a seam around them and a bolt in each corner.
  const Field seam([&](int x, int y) { return Groove(edge(x, y), 3) + 0.3f * Groove(edge(x, y) - 26, 1); });
  const Field bolts([&](int x, int y) {
    const float dx = float(std::min(x, Size - 1 - x) - 14), dy = float(std::min(y, Size - 1 - y) - 14);
    return Clamp01(5 - std::sqrt(dx * dx + dy * dy));
  });
  out.WriteTexture("panel", Size, [&](int x, int y) {
    return white * (0.9f + 0.03f * Grain(x, y, 6, 4, 6) - 0.45f * seam(x, y) - 0.15f * bolts(x, y));
  });
  WriteNormalMap(out, "panel-normal", Field([&](int x, int y) { return 2 * bolts(x, y) - 2 * seam(x, y); }),
                 Field([&](int x, int y) { return 0.7f + 0.1f * Grain(x, y, 16, 3, 7); }));

  // Sheets of plywood, as on ramps.
  const Field fibres([&](int x, int y) {
    const float bent = float(x) + 14 * Hills(float(x), float(y), 3, 2, 8);
    return Hills(bent, float(y), 64, 4, 9) * 0.6f + Hills(bent, float(y), 170, 8, 10) * 0.4f;
  });
  out.WriteTexture("plywood", Size, [&](int x, int y) {
    const float shade =
        1 + 0.1f * fibres(x, y) + 0.05f * Grain(x, y, 3, 2, 11) - 0.5f * slab(x, y) - 0.2f * bolts(x, y);
    return Colour{0.8f * shade, 0.64f * shade, 0.45f * shade};
  });
  WriteNormalMap(out, "plywood-normal", Field([&](int x, int y) { return 0.2f * fibres(x, y) - 2 * slab(x, y); }),
                 Field([&](int x, int y) { return 0.8f + 0.1f * fibres(x, y); }));

  // Distant houses: rows of windows, some of them with blinds.
  const auto isWindow = [](int x, int y) { return x % 64 >= 12 && x % 64 < 52 && y % 128 >= 24 && y % 128 < 100; };
  const auto blind = [](int x, int y) { return Random(uint64_t(x / 64 * 31 + y / 128 * 7)).Float(-60, 60); };
  out.WriteTexture("facade", Size, [&](int x, int y) {
    if (!isWindow(x, y)) return white * (0.8f + 0.08f * Grain(x, y, 4, 4, 12) - 0.2f * Groove(float(y % 128), 2));
    return float(y % 128 - 24) < blind(x, y) ? white * 0.6f : Colour{0.2f, 0.27f, 0.36f};
  });
  WriteNormalMap(out, "facade-normal", Field(0.0f), Field([&](int x, int y) { return isWindow(x, y) ? 0.2f : 1.0f; }));
}

/// Rows of stone blocks. Each row is shifted by half a block, and each block has its own shade.
void WriteMasonry(Output& out) {
  constexpr int width = Size / 4, height = Size / 8;
  const auto along = [](int x, int y) { return (x + y / height % 2 * width / 2) % Size; };
  const Field joints([&](int x, int y) {
    const int u = along(x, y) % width, v = y % height;
    return Groove(float(std::min({u, v, width - 1 - u, height - 1 - v})), 2);
  });
  const Field rough([](int x, int y) { return Grain(x, y, 24, 4, 21); });
  out.WriteTexture("masonry", Size, [&](int x, int y) {
    const float shade = Random(uint32_t(y / height * 31 + along(x, y) / width)).Float(-0.08f, 0.08f);
    return Colour() * (0.85f + shade + 0.06f * rough(x, y) + 0.06f * Grain(x, y, 3, 3, 22) - 0.3f * joints(x, y));
  });
  WriteNormalMap(out, "masonry-normal", Field([&](int x, int y) { return 1.5f * rough(x, y) - 2 * joints(x, y); }),
                 Field(1.0f));
}

}  // namespace

void Generate(Output& out) {
  WriteSurfaces(out);
  WriteMasonry(out);
  WriteScattering(out);
}

}  // namespace Generator
