// The pictures that screens use. Each is a sprite of its own:
//
//   Sprites/Icons/NAME   the signs in signs.txt, from the icon font, and the symbols of icons.svg. White, to be tinted
//   Sprites/Emblems/NAME large versions of those symbols of icons.svg that represent unlocks
//   Sprites/Flags/NAME   the symbols of flags.svg, named like languages
//   Sprites/Pad/NAME     the symbols of pad.svg, named like the elements of a gamepad
//   Sprites/Art/NAME     the symbols of art.svg, in their own colours
//   Videos/intro         one of the pictures in art.svg, fading in and out
#include "engine/canvas/text/FontFace.h"
#include "engine/data/Picture.h"
#include "engine/text/Format.h"
#include "generator/common/Output.h"

#include <unistd.h>

#include <cstdio>
#include <fstream>
#include <sstream>

namespace Generator {
namespace {

constexpr int IconSize = 128;
constexpr const char* IconFont =
    "/usr/share/fonts/truetype/materialdesignicons-webfont/materialdesignicons-webfont.ttf";
constexpr const char* IconNames = "/usr/share/fonts-materialdesignicons-webfont/css/materialdesignicons.css";

std::string ReadFile(const std::filesystem::path& path) {
  std::stringstream text;
  if (!(text << std::ifstream(path, std::ios::binary).rdbuf()))
    throw std::runtime_error(path.string() + " can't be read");
  return text.str();
}

void WriteSprite(Output& out, const std::string& name, const Picture& picture) {
  out.Write("Textures/" + name + ".png", TextOf(WritePng(picture)));
  out.Write("Textures/" + name + ".json", R"({ "type": "Texture", "wrap": "Clamp" })");
  out.Write("Sprites/" + name + ".json", Format(R"({{ "type": "Sprite", "texture": "Textures/{0}" }})", name));
}

// Signs

char32_t CharacterOf(const std::string& sign, const std::string& styleSheet) {
  const size_t rule = styleSheet.find(".mdi-" + sign + ":before");
  if (rule == styleSheet.npos) throw std::runtime_error("the icon font has no sign called " + sign);
  return char32_t(std::stoul(styleSheet.substr(styleSheet.find('\\', rule) + 1, 8), nullptr, 16));
}

Picture DrawSign(FontFace& font, char32_t character) {
  std::vector<FontFace::Glyph> glyphs;
  font.Shape({&character, 1}, 0, 1, false, glyphs);
  const FontFace::Image image = font.Draw(glyphs.at(0).m_index, IconSize, 0);
  Picture picture{IconSize, IconSize, Buffer(IconSize * IconSize * 4, 255)};
  for (int i = 0; i < IconSize * IconSize; ++i) {
    const int x = i % IconSize - (IconSize - image.m_width) / 2, y = i / IconSize - (IconSize - image.m_height) / 2;
    const bool isInside = x >= 0 && y >= 0 && x < image.m_width && y < image.m_height;
    picture.m_pixels[size_t(i) * 4 + 3] = isInside ? image.m_coverage[y * image.m_pitch + x] : 0;
  }
  return picture;
}

void WriteSigns(Output& out) {
  FontFace font(ReadFile(IconFont));
  const std::string styleSheet = ReadFile(IconNames);
  std::istringstream signs(ReadFile("signs.txt"));
  for (std::string sign; signs >> sign;)
    WriteSprite(out, "Icons/" + sign, DrawSign(font, CharacterOf(sign, styleSheet)));
}

// Drawings

Picture Render(const std::string& svg, int width, int height) {
  const std::string file = std::filesystem::temp_directory_path() / Format("drawing-{0}.png", ::getpid());
  FILE* converter = ::popen(Format("rsvg-convert -w {0} -h {1} -o '{2}'", width, height, file).c_str(), "w");
  if (converter) std::fwrite(svg.data(), 1, svg.size(), converter);
  if (!converter || ::pclose(converter) != 0) throw std::runtime_error("rsvg-convert has failed");
  const std::string png = ReadFile(file);
  std::filesystem::remove(file);
  return ReadPicture(BytesOf(png)).value();
}

/// Makes transparent pixels white, because smaller copies of a white drawing would get dark edges otherwise.
void WhitenTransparentPixels(Picture& picture) {
  for (auto pixel = picture.m_pixels.begin(); pixel != picture.m_pixels.end(); pixel += 4) {
    if (pixel[3] == 0) std::fill_n(pixel, 3, 255);
  }
}

/// Makes black parts of a drawing transparent, and everything else white.
void MakeStencil(Picture& picture) {
  for (auto pixel = picture.m_pixels.begin(); pixel != picture.m_pixels.end(); pixel += 4) {
    pixel[3] = uint8_t(pixel[3] * pixel[0] / 255);
    std::fill_n(pixel, 3, 255);
  }
}

Picture RenderSymbol(const std::string& all, const std::string& name, int width, int height, bool isStencil) {
  Picture picture = Render(all.substr(0, all.rfind("</svg>")) + "<use href=\"#" + name + "\"/></svg>", width, height);
  isStencil ? MakeStencil(picture) : WhitenTransparentPixels(picture);
  return picture;
}

void WriteSymbols(Output& out, const char* file, const std::string& folder, int width, int height, bool isStencil) {
  const std::string all = ReadFile(file), opening = "<symbol id=\"";
  for (size_t at = 0; (at = all.find(opening, at)) != all.npos;) {
    at += opening.size();
    const std::string name = all.substr(at, all.find('"', at) - at);
    WriteSprite(out, folder + name, RenderSymbol(all, name, width, height, isStencil));
  }
}

void WriteEmblems(Output& out) {
  constexpr int Size = 512;
  const std::string all = ReadFile("icons.svg");
  for (const std::string name : {"swordandshield", "archer", "longsword", "alchemist", "night-skin"}) {
    WriteSprite(out, "Emblems/" + name, RenderSymbol(all, name, Size, Size, true));
  }
}

void WriteFade(Output& out, const std::string& name, const Picture& still) {
  constexpr int Frames = 50;
  std::string film;
  for (int i = 0; i < Frames; ++i) {
    const int light = std::min({i, Frames - 1 - i, 10});  // tenths of full brightness
    Picture frame = still;
    for (uint8_t& value : frame.m_pixels) value = uint8_t(value * light / 10);
    film += TextOf(WriteJpeg(frame));
  }
  out.Write("Videos/" + name + ".mjpeg", film);
  out.Write("Videos/" + name + ".json", R"({ "type": "VideoClip" })");
}

}  // namespace

void Generate(Output& out) {
  WriteSigns(out);
  WriteSymbols(out, "icons.svg", "Icons/", IconSize, IconSize, true);
  WriteEmblems(out);
  WriteSymbols(out, "flags.svg", "Flags/", 96, 64, false);
  WriteSymbols(out, "pad.svg", "Pad/", 64, 64, false);
  WriteSymbols(out, "art.svg", "Art/", 1280, 720, false);
  WriteFade(out, "intro", RenderSymbol(ReadFile("art.svg"), "tracks", 640, 360, false));
}

}  // namespace Generator
