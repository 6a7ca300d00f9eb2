// Writes the content that a program can make: meshes, textures, sounds. The build runs it, and it writes the same bytes
// on every machine.
//
//     build/dev/generate build/dev/made
#include "apps/MadeSkater.h"
#include "engine/content/Files.h"
#include "engine/data/Picture.h"
#include "engine/geometry/Shapes.h"
#include "engine/math/Random.h"
#include "engine/sound/Recording.h"
#include "engine/sound/SoundId.h"
#include "engine/text/Format.h"
#include "engine/type/Enum.h"

#include <algorithm>
#include <cstdio>
#include <functional>

using namespace Engine;

namespace {

bool s_failed = false;

void Write(const Files& files, const std::string& name, std::string_view bytes) {
  if (const Files::Result result = files.WriteWhole(name, bytes); !result) {
    std::fprintf(stderr, "%s: %s\n", name.c_str(), result.m_error.c_str());
    s_failed = true;
  }
}

// Meshes -------------------------------------------------------------------------------------------------------------

void WriteMesh(const Files& files, const std::string& name, const MeshData& mesh) {
  Write(files, "Meshes/" + name + ".json", "{ \"type\": \"Mesh\" }\n");
  Write(files, "Meshes/" + name + ".mesh", TextOf(mesh.Write()));
}

/// Sizes that suit an arena or a skater as they are. Boxes are stretched to whatever is needed.
void WriteMeshes(const Files& files) {
  using namespace Shapes;
  const auto write = [&](const std::string& name, const MeshData& mesh) { WriteMesh(files, name, mesh); };
  write("box", Box());
  write("plane", Plane());
  write("capsule", Capsule(0.35f, 1.8f));
  write("limb", Capsule(0.2f, 1));
  write("sphere", Capsule(0.5f, 1));
  write("cylinder", Turned(std::array<Vec2, 4>{{{0, -0.5f}, {0.5f, -0.5f}, {0.5f, 0.5f}, {0, 0.5f}}}));
  write("cone", Turned(std::array<Vec2, 3>{{{0, -0.5f}, {0.5f, -0.5f}, {0, 0.5f}}}));

  // A chest: wide at the shoulders, narrow at the hips.
  std::vector<Vec2> outline;
  AddArc(outline, {0, -0.3f}, 0.2f, -90, -10, 5);
  AddArc(outline, {0.02f, 0.25f}, 0.25f, 0, 90, 6);
  outline.push_back({0, 0.5f});
  write("torso", Turned(outline));

  // A ring that lies on the floor, half a metre in radius and a tenth thick.
  outline.clear();
  AddArc(outline, {0.5f, 0}, 0.05f, -180, 180, 8);
  write("ring", Turned(outline, 96));

  // Things to skate on begin at z = 0 and lead up along z. They are a metre wide.
  write("ramp", DrawnOut(std::array<Vec2, 3>{{{0, 0}, {2, 0}, {2, 1}}}));
  outline = {{2.6f, 0}, {2.6f, 1.5f}};
  AddArc(outline, {0, 2}, 2, -14.5f, -90, 12);
  write("quarterpipe", DrawnOut(outline));
  outline = {{-0.25f, 0}, {0.25f, 0}};
  AddArc(outline, {0.21f, 0.41f}, 0.04f, 0, 90, 3);
  AddArc(outline, {-0.21f, 0.41f}, 0.04f, 90, 180, 3);
  write("ledge", DrawnOut(outline));
  MeshData rail;
  const MeshData pipe = Capsule(0.03f, 1);
  Join(rail, pipe, {{0, 0.5f, 1}, Quat::FromEuler(90, 0, 0), {1, 2, 1}});
  for (const float z : {0.2f, 1.8f}) Join(rail, pipe, {{0, 0.25f, z}, {}, {0.8f, 0.5f, 0.8f}});
  write("rail", rail);
}

// Skaters ------------------------------------------------------------------------------------------------------------

void WriteBody(const Files& files, const std::string& name, const std::vector<MadeSkater::Group>& groups,
               const std::string& graph) {
  std::string models;
  for (const MadeSkater::Group& group : groups) {
    const MadeSkater::Sewn sewn = MadeSkater::Sew(group);
    const std::string mesh = name + "/" + group.m_name;
    WriteMesh(files, mesh, sewn.m_mesh);
    models += (models.empty() ? "" : ",\n") + MadeSkater::ModelNode(group.m_name, mesh, sewn);
  }
  Write(files, "Templates/Skaters/" + name + ".json", MadeSkater::MakeTemplate(models, graph));
}

/// What can be worn instead, each piece by itself.
void WriteWardrobe(const Files& files) {
  using enum MadeSkater::Piece;
  for (const MadeSkater::Piece piece : {Helmet, Top, Bottom, Glove, KneePad, Skates}) {
    const std::string name = "Part_" + std::string(NameOf(piece)), mesh = "Skater/" + name;
    const MadeSkater::Sewn sewn = MadeSkater::Sew({{}, {piece}});
    WriteMesh(files, mesh, sewn.m_mesh);
    Write(files, "Templates/Skaters/" + name + ".json",
          MadeSkater::MakePart(name, MadeSkater::ModelNode("Model", mesh, sewn)));
  }
}

/// They lie in a hand that hangs down: the sword points forward, and the shield looks up.
void WriteWeapons(const Files& files) {
  using namespace Shapes;
  const Quat along = Quat::FromEuler(90, 0, 0);
  MeshData sword;
  Join(sword, Capsule(0.5f, 1), {{0, 0, 0}, along, {0.035f, 0.2f, 0.035f}});
  const auto grip = uint32_t(sword.m_indices.size());
  Join(sword, Box(), {{0, 0, 0.1f}, {}, {0.03f, 0.2f, 0.03f}});
  Join(sword, Capsule(0.5f, 1), {{0, 0, 0.42f}, along, {0.014f, 0.72f, 0.06f}});
  Join(sword, Capsule(0.5f, 1), {{0, 0, -0.11f}, {}, {0.05f, 0.05f, 0.05f}});
  sword.m_parts = {{0, grip}, {grip, uint32_t(sword.m_indices.size()) - grip}};
  WriteMesh(files, "Weapons/sword", sword);

  std::vector<Vec2> outline = {{0, -0.01f}, {0.24f, -0.03f}};
  for (int i = 4; i >= 0; --i) outline.push_back({0.24f * float(i) / 4, 0.05f - 0.06f * float(i * i) / 16});
  WriteMesh(files, "Weapons/shield", Turned(outline, 32));
}

// Pictures -----------------------------------------------------------------------------------------------------------

constexpr int Size = 512;

/// A number for each pixel of a picture whose edges fit each other.
class Field {
public:
  explicit Field(float value = 0) : m_values(Size * Size, value) {}
  template <class F> explicit Field(F f) : Field(0.0f) {
    for (int y = 0; y < Size; ++y) {
      for (int x = 0; x < Size; ++x) (*this)(x, y) = f(x, y);
    }
  }
  float& operator()(int x, int y) { return m_values[size_t((y & (Size - 1)) * Size + (x & (Size - 1)))]; }
  float operator()(int x, int y) const { return const_cast<Field&>(*this)(x, y); }

private:
  std::vector<float> m_values;
};

/// Soft hills from -1 to 1, so many to a side, that fit at the edges.
float Hills(float x, float y, int across, int up, int seed) {
  const float u = x * float(across) / Size, v = y * float(up) / Size;
  const auto height = [&](int column, int row) {
    const auto hash = uint32_t((column % across + across) % across * 7919 + (row % up + up) % up * 104729 + seed);
    return Random(hash).Float(-1, 1);
  };
  const int column = FloorToInt(u), row = FloorToInt(v);
  const auto ease = [](float t) { return t * t * (3 - 2 * t); };
  const float right = ease(u - float(column)), above = ease(v - float(row));
  return Lerp(Lerp(height(column, row), height(column + 1, row), right),
              Lerp(height(column, row + 1), height(column + 1, row + 1), right), above);
}
/// Hills on hills.
float Grain(int x, int y, int across, int levels, int seed) {
  float sum = 0, part = 1;
  for (int i = 0; i < levels; ++i, across *= 2, part /= 2)
    sum += part * Hills(float(x), float(y), across, across, seed + i);
  return sum / 2;
}

/// 1 within a groove around a pixel's distance from it, 0 outside.
float Groove(float distance, float width) { return Clamp01(width - Abs(distance) + 0.5f); }

class PictureFiles {
public:
  explicit PictureFiles(const Files& files) : m_files(files) {}

  template <class F> void Write(const std::string& name, int size, F colourAt, const char* fields = "") {
    Picture picture{size, size, {}};
    for (int y = size - 1; y >= 0; --y) {
      for (int x = 0; x < size; ++x) {
        const Colour c = colourAt(x, y);
        for (const float part : {c.r, c.g, c.b, c.a}) picture.m_pixels.push_back(uint8_t(Clamp01(part) * 255 + 0.5f));
      }
    }
    ::Write(m_files, "Textures/" + name + ".json", std::string("{ \"type\": \"Texture\"") + fields + " }\n");
    ::Write(m_files, "Textures/" + name + ".png", TextOf(WritePng(picture)));
  }

  /// What `lit` takes as relief: how far the surface leans, and its roughness. A height of 1 is as wide as a pixel.
  void WriteRelief(const std::string& name, const Field& height, const Field& roughness) {
    Write(name, Size, [&](int x, int y) {
      return Colour{0.5f + (height(x - 1, y) - height(x + 1, y)) / 4, 0.5f + (height(x, y - 1) - height(x, y + 1)) / 4,
                    roughness(x, y)};
    });
  }

private:
  const Files& m_files;
};

/// How much light comes through skin, as content/Shaders/skin.glsl asks: most where the light just misses it.
void WriteScattering(PictureFiles& files) {
  const auto write = [&](const std::string& name, auto light) {
    files.Write(
        name, 64, [&](int x, int) { return Colour() * light(float(x) / 63); }, ", \"wrap\": \"Clamp\"");
  };
  write("scattering", [](float facing) {
    const float near = Clamp01(1 - Abs(facing - 0.45f) / 0.35f);
    return 0.3f * near * near;
  });
  write("scattering-shadow", [](float sun) { return sun * (2 - sun); });
}

/// Surfaces come as two pictures: the colours, mostly near white so that a material can tint them, and the relief.
void WriteSurfaces(PictureFiles& files) {
  const Colour white;
  const auto edge = [](int x, int y) { return float(std::min({x, y, Size - 1 - x, Size - 1 - y})); };

  // Poured floor in slabs, with the marks of many wheels.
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
  files.Write("floor", Size, [&](int x, int y) {
    return white * (0.86f + 0.05f * Grain(x, y, 4, 4, 2) + 0.03f * grain(x, y) - marks(x, y) - 0.35f * slab(x, y));
  });
  files.WriteRelief("floor-relief", Field([&](int x, int y) { return 0.25f * grain(x, y) - 2 * slab(x, y); }),
                    Field([&](int x, int y) { return 0.8f + 0.15f * Grain(x, y, 8, 3, 3) + marks(x, y); }));

  // Concrete: clouds, pores, and the holes that the formwork has left.
  const Field pores([&](int x, int y) { return Clamp01(Hills(float(x), float(y), 96, 96, 4) * 4 - 3.2f); });
  const Field holes([&](int x, int y) {
    const float dx = float(x % (Size / 2) - Size / 4), dy = float(y % (Size / 2) - Size / 4);
    return Groove(std::sqrt(dx * dx + dy * dy) - 4, 3);
  });
  files.Write("concrete", Size, [&](int x, int y) {
    return white * (0.8f + 0.1f * Grain(x, y, 3, 5, 5) + 0.03f * grain(x, y) - 0.2f * pores(x, y) - 0.2f * holes(x, y) -
                    0.25f * slab(x, y));
  });
  files.WriteRelief("concrete-relief", Field([&](int x, int y) {
                      return 0.5f * grain(x, y) - pores(x, y) - 2 * holes(x, y) - 2 * slab(x, y);
                    }),
                    Field(1.0f));

  // Panels with a seam around them and a bolt in each corner.
  const Field seam([&](int x, int y) { return Groove(edge(x, y), 3) + 0.3f * Groove(edge(x, y) - 26, 1); });
  const Field bolts([&](int x, int y) {
    const float dx = float(std::min(x, Size - 1 - x) - 14), dy = float(std::min(y, Size - 1 - y) - 14);
    return Clamp01(5 - std::sqrt(dx * dx + dy * dy));
  });
  files.Write("panel", Size, [&](int x, int y) {
    return white * (0.9f + 0.03f * Grain(x, y, 6, 4, 6) - 0.45f * seam(x, y) - 0.15f * bolts(x, y));
  });
  files.WriteRelief("panel-relief", Field([&](int x, int y) { return 2 * bolts(x, y) - 2 * seam(x, y); }),
                    Field([&](int x, int y) { return 0.7f + 0.1f * Grain(x, y, 16, 3, 7); }));

  // Sheets of plywood, as ramps have them.
  const Field fibres([&](int x, int y) {
    const float bent = float(x) + 14 * Hills(float(x), float(y), 3, 2, 8);
    return Hills(bent, float(y), 64, 4, 9) * 0.6f + Hills(bent, float(y), 170, 8, 10) * 0.4f;
  });
  files.Write("plywood", Size, [&](int x, int y) {
    const float shade =
        1 + 0.1f * fibres(x, y) + 0.05f * Grain(x, y, 3, 2, 11) - 0.5f * slab(x, y) - 0.2f * bolts(x, y);
    return Colour{0.8f * shade, 0.64f * shade, 0.45f * shade};
  });
  files.WriteRelief("plywood-relief", Field([&](int x, int y) { return 0.2f * fibres(x, y) - 2 * slab(x, y); }),
                    Field([&](int x, int y) { return 0.8f + 0.1f * fibres(x, y); }));

  // Houses far away: rows of windows, behind some of which somebody has let down a blind.
  const auto isWindow = [](int x, int y) { return x % 64 >= 12 && x % 64 < 52 && y % 128 >= 24 && y % 128 < 100; };
  const auto blind = [](int x, int y) { return Random(uint64_t(x / 64 * 31 + y / 128 * 7)).Float(-60, 60); };
  files.Write("facade", Size, [&](int x, int y) {
    if (!isWindow(x, y)) return white * (0.8f + 0.08f * Grain(x, y, 4, 4, 12) - 0.2f * Groove(float(y % 128), 2));
    return float(y % 128 - 24) < blind(x, y) ? white * 0.6f : Colour{0.2f, 0.27f, 0.36f};
  });
  files.WriteRelief("facade-relief", Field(0.0f), Field([&](int x, int y) { return isWindow(x, y) ? 0.2f : 1.0f; }));
}

/// White on nothing, for paint on floors and walls.
void WriteMarkings(PictureFiles& files) {
  /// Lines through points, as a pen draws them. Everything lies between -1 and 1.
  using Stroke = std::vector<Vec2>;
  const auto distanceTo = [](const Stroke& stroke, Vec2 p) {
    float nearest = 9;
    for (size_t i = 1; i < stroke.size(); ++i) {
      const Vec2 from = stroke[i - 1], way = stroke[i] - from;
      nearest = Min(nearest, Distance(p, from + way * Clamp01(Dot(p - from, way) / way.SquaredLength())));
    }
    return nearest;
  };
  const auto arc = [](Vec2 centre, float radius, float from, float to) {
    Stroke stroke;
    Shapes::AddArc(stroke, centre, radius, from, to, 24);
    return stroke;
  };
  const auto write = [&](const std::string& name, const std::vector<Stroke>& strokes, float width) {
    files.Write(
        name, Size,
        [&](int x, int y) {
          const Vec2 p{(float(x) + 0.5f) / Size * 2 - 1, (float(y) + 0.5f) / Size * 2 - 1};
          float nearest = 9;
          for (const Stroke& stroke : strokes) nearest = Min(nearest, distanceTo(stroke, p));
          const float worn = 0.9f + 0.2f * Grain(x, y, 16, 4, 12);
          return Colour::White.WithAlpha(Clamp01((width / 2 - nearest) * Size / 2 + 0.5f) * Clamp01(worn));
        },
        ", \"wrap\": \"Clamp\"");
  };
  const Stroke ring = arc({}, 0.9f, 0, 360);
  write("ring", {ring}, 0.1f);
  write("zone-a", {ring, {{-0.35f, -0.45f}, {0, 0.45f}, {0.35f, -0.45f}}, {{-0.22f, -0.12f}, {0.22f, -0.12f}}}, 0.13f);
  Stroke upper = arc({0.05f, 0.22f}, 0.22f, 90, -90), lower = arc({0.08f, -0.22f}, 0.22f, 90, -90);
  upper.insert(upper.begin(), {-0.25f, 0.44f});
  lower.insert(lower.begin(), {-0.25f, 0});
  lower.insert(lower.end(), {{-0.25f, -0.44f}, {-0.25f, 0.44f}});
  write("zone-b", {ring, upper, lower}, 0.13f);
  write("zone-c", {ring, arc({0.05f, 0}, 0.42f, 50, 310)}, 0.13f);
  write("arrow", {{{-0.5f, -0.2f}, {0, 0.3f}, {0.5f, -0.2f}}}, 0.25f);
  files.Write("stripes", Size, [&](int x, int y) {
    return Colour::White.WithAlpha(Clamp01(float(Size / 8) - Abs(float((x + y) % (Size / 2) - Size / 4))));
  });
}

/// What particles look like: a light that fades outwards, and a puff of smoke.
void WriteParticles(PictureFiles& files) {
  constexpr int size = 128;
  const auto fade = [](int x, int y) {
    const float dx = (float(x) + 0.5f) * 2 / size - 1, dy = (float(y) + 0.5f) * 2 / size - 1;
    return Clamp01(1 - std::sqrt(dx * dx + dy * dy));
  };
  const char* clamped = ", \"wrap\": \"Clamp\"";
  files.Write(
      "spark", size, [&](int x, int y) { return Colour::White.WithAlpha(fade(x, y) * fade(x, y)); }, clamped);
  files.Write(
      "smoke", size,
      [&](int x, int y) {
        const float soft = fade(x, y), cloud = 0.65f + 0.7f * Grain(x * 4, y * 4, 4, 4, 13);
        return Colour::White.WithAlpha(soft * (2 - soft) * cloud * 0.8f);
      },
      clamped);
}

/// White shapes for screens, all on one texture: boxes that stretch, and signs.
void WriteSprites(const Files& files, PictureFiles& pictures) {
  constexpr int cell = 64, across = 4;
  constexpr float radius = 12;
  // How far outside the shape a point is. The middle of a cell is (0, 0), up is positive.
  const auto box = [](Vec2 p) {
    const Vec2 beyond = Vec2{Abs(p.x), Abs(p.y)} - Vec2{31, 31} + Vec2{radius, radius};
    return Max(beyond, {}).Length() + Min(Max(beyond.x, beyond.y), 0) - radius;
  };
  const auto line = [](Vec2 p, Vec2 from, Vec2 to) {
    const Vec2 way = to - from;
    return Distance(p, from + way * Clamp01(Dot(p - from, way) / way.SquaredLength()));
  };
  struct Shape {
    const char* m_name;
    std::function<float(Vec2)> m_distance;
    int m_borders = 0;
  };
  const Shape shapes[] = {
      {"box", box, 16},
      {"frame", [&](Vec2 p) { return Abs(box(p) + 2) - 1.5f; }, 16},
      {"disc", [](Vec2 p) { return p.Length() - 31; }},
      {"ring", [](Vec2 p) { return Abs(p.Length() - 29) - 2; }},
      {"tick",
       [&](Vec2 p) {
         return Min(line(p, {-20, 0}, {-6, -15}), line(p, {-6, -15}, {20, 16})) - 5;
       }},
      {"arrow",
       [&](Vec2 p) {
         return Min(line(p, {-18, 9}, {0, -9}), line(p, {0, -9}, {18, 9})) - 4;
       }},
  };
  pictures.Write(
      "interface", cell * across,
      [&](int x, int y) {
        const int row = (cell * across - 1 - y) / cell, index = row * across + x / cell;
        if (size_t(index) >= std::size(shapes)) return Colour::White.WithAlpha(0);
        const Vec2 p{float(x % cell) + 0.5f - cell / 2, float(y % cell) + 0.5f - cell / 2};
        return Colour::White.WithAlpha(Clamp01(0.5f - shapes[index].m_distance(p)));
      },
      ", \"filter\": \"Linear\"");
  for (int i = 0; i < int(std::size(shapes)); ++i) {
    const auto& [name, distance, borders] = shapes[i];
    Write(files, std::string("Sprites/") + name + ".json",
          Format("{{ \"type\": \"Sprite\", \"texture\": \"Textures/interface\", \"corner\": [{0}, {1}], "
                 "\"size\": [{2}, {2}], \"borders\": [{3}, {3}, {3}, {3}] }}\n",
                 i % across * cell, i / across * cell, cell, borders));
  }
}

/// 64 × 64 numbers, each as often as any other, that differ from their neighbours: what is left out between samples
/// then looks like fine grain. Each number goes to the emptiest place that is left ("void and cluster").
void WriteBlueNoise(PictureFiles& files) {
  constexpr int side = 64, reach = 9;
  std::vector<float> crowding(side * side);
  std::vector<int> ranks(side * side, -1);
  Random random(5);
  for (float& c : crowding) c = random.Float(0, 1e-3f);  // decides between equals
  for (int rank = 0; rank < side * side; ++rank) {
    size_t place = 0;
    for (size_t i = 0; i < ranks.size(); ++i) {
      if (ranks[i] < 0 && (ranks[place] >= 0 || crowding[i] < crowding[place])) place = i;
    }
    ranks[place] = rank;
    const int x = int(place) % side, y = int(place) / side;
    for (int dy = -reach; dy <= reach; ++dy) {
      for (int dx = -reach; dx <= reach; ++dx) {
        const float near = Max(0, 1 - float(dx * dx + dy * dy) / (reach * reach));
        crowding[size_t((y + dy + side) % side * side + (x + dx + side) % side)] +=
            near * near * near * near * near * near;
      }
    }
  }
  files.Write(
      "bluenoise", side, [&](int x, int y) { return Colour::White * (float(ranks[size_t(y * side + x)] / 16) / 255); },
      ", \"filter\": \"Nearest\"");
}

// Sounds -------------------------------------------------------------------------------------------------------------

/// A tone that stands for a sound until somebody records one. Those that loop join their end to their beginning.
struct Tone {
  const char *m_name, *m_volume;
  float m_seconds, m_from, m_to;  // Hz
  float m_hiss = 0;               // from a pure tone to mere noise
  float m_reach = 0;
  bool m_loops = false;
};

constexpr Tone Tones[] = {
    {"Click", "Volume_SFX", 0.1f, 900, 1100},
    {"Confirm", "Volume_SFX", 0.3f, 660, 990},
    {"Back", "Volume_SFX", 0.2f, 660, 440},
    {"Refuse", "Volume_SFX", 0.3f, 180, 160},
    {"Countdown", "Volume_SFX", 0.2f, 880, 880},
    {"Whistle", "Volume_SFX", 0.8f, 2100, 2200, 0.1f},
    {"Horn", "Volume_SFX", 1.5f, 220, 215},
    {"Capture", "Volume_SFX", 1, 440, 880},
    {"Score", "Volume_SFX", 1.2f, 523, 1047},
    {"Victory", "Volume_Music", 2, 392, 784},
    {"Defeat", "Volume_Music", 2, 392, 196},
    {"Push", "Volume_SFX", 0.3f, 140, 90, 0.8f, 25},
    {"Roll", "Volume_SFX", 1, 110, 110, 0.7f, 25, true},
    {"Grind", "Volume_SFX", 1, 1300, 1300, 0.6f, 35, true},
    {"Jump", "Volume_SFX", 0.3f, 300, 600, 0.2f, 30},
    {"Land", "Volume_SFX", 0.3f, 160, 60, 0.5f, 30},
    {"Swing", "Volume_SFX", 0.25f, 700, 300, 0.9f, 30},
    {"Shoot", "Volume_SFX", 0.3f, 900, 250, 0.4f, 45},
    {"Hit", "Volume_SFX", 0.25f, 250, 80, 0.6f, 45},
    {"Block", "Volume_SFX", 0.4f, 1500, 1400, 0.2f, 45},
    {"Fall", "Volume_SFX", 0.9f, 400, 70, 0.2f, 45},
    {"Respawn", "Volume_SFX", 0.8f, 200, 800, 0.1f, 45},
    {"Speech", "Volume_Voice", 0.7f, 240, 200, 0.1f},
    {"Crowd", "Volume_Ambiance", 2, 200, 200, 0.95f, 0, true},
    {"Music", "Volume_Music", 2, 110, 110, 0, 0, true},
};

Recording Play(const Tone& tone) {
  Recording recording{.m_rate = 22050};
  const auto rate = float(recording.m_rate);
  const int count = int(tone.m_seconds * rate + 0.5f), seam = count / 4;
  Random random(SoundId(tone.m_name).Value());
  std::vector<float> hiss;
  float soft = 0;
  for (int i = 0; i < count + seam; ++i) hiss.push_back(soft += (random.Float(-1, 1) - soft) * 0.3f);
  float phase = 0;
  for (int i = 0; i < count; ++i) {
    const float part = float(i) / float(count);
    phase += 2 * Pi * Lerp(tone.m_from, tone.m_to, part) / rate;
    const float pure = 0.7f * Sin(phase) + 0.2f * Sin(2 * phase) + 0.1f * Sin(3 * phase);
    float noise = 2 * hiss[size_t(i)], loudness = 0.5f;
    if (tone.m_loops) {
      const float mix = Clamp01(float(i) / float(seam));
      noise = 2 * (hiss[size_t(i)] * std::sqrt(mix) + (i < seam ? hiss[size_t(count + i)] * std::sqrt(1 - mix) : 0));
    } else {
      loudness *= Clamp01(part * tone.m_seconds * 200) * (1 - part) * (1 - part);
    }
    recording.m_samples.push_back(int16_t(Clamp(loudness * Lerp(pure, noise, tone.m_hiss), -1, 1) * 32767));
  }
  return recording;
}

void WriteSounds(const Files& files) {
  std::string bank = "{ \"type\": \"SoundBank\", \"parameters\": [";
  const char* separator = "\n";
  for (const char* volume : {"Volume_Main", "Volume_Ambiance", "Volume_Music", "Volume_Voice", "Volume_SFX"}) {
    bank += Format("{0}  {{ \"name\": \"{1}\", \"value\": 100, \"volume\": [[0, 0, 0, 0], [100, 1, 0.02, 0]] }}",
                   std::exchange(separator, ",\n"), volume);
  }
  bank += "\n], \"sounds\": [";
  separator = "\n";
  for (const Tone& tone : Tones) {
    const std::string file = std::string("Sounds/") + tone.m_name;
    const Recording recording = Play(tone);
    Write(files, file + ".wav", TextOf(recording.Write()));
    bank += Format(
        "{0}  {{ \"name\": \"{1}\", \"reach\": {2}, \"loops\": {3}, \"parameters\": [\"Volume_Main\", \"{4}\"],\n"
        "    \"takes\": [ {{ \"file\": \"{5}\", \"length\": {6} }} ] }}",
        std::exchange(separator, ",\n"), tone.m_name, tone.m_reach, tone.m_loops ? "true" : "false", tone.m_volume,
        file, recording.Length());
  }
  Write(files, "Sounds/tones.json", bank + "\n] }\n");
  for (const char* package : {"Sounds/sound_sfx.pck", "Sounds/sound_en.pck"}) Write(files, package, "");
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 2) {
    std::fprintf(stderr, "generate FOLDER\n");
    return 2;
  }
  const Files files(arguments[1]);
  PictureFiles pictures(files);
  WriteMeshes(files);
  WriteBody(files, "Body", MadeSkater::WholeBody, "Graph");
  WriteBody(files, "OwnArms", MadeSkater::OwnArms, "OwnArms");
  WriteWardrobe(files);
  WriteWeapons(files);
  WriteSurfaces(pictures);
  WriteScattering(pictures);
  WriteMarkings(pictures);
  WriteParticles(pictures);
  WriteSprites(files, pictures);
  WriteBlueNoise(pictures);
  WriteSounds(files);
  return s_failed ? 1 : 0;
}
