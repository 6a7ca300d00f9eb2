#pragma once
#include "engine/math/Colour.h"
#include "engine/math/Vec2.h"
#include "engine/object/Object.h"

#include <memory>
#include <string_view>
#include <vector>

namespace Engine {

class Node;
class Texture;
class World;

/// An immediate-mode GUI for developers. What is drawn with it during a frame, until FramePhase::Effects, is shown in
/// that frame only, on top of everything else and in the order of the calls.
///
///     DebugGui& gui = DebugGui::Of(GetWorld());
///     gui.Box({10, 10, 200, 80}, "Swipe #3");
///     if (gui.Button({20, 50, 180, 30}, "Forget")) Forget();
class DebugGui {
public:
  /// A rectangle in pixels, measured from the upper left corner of the screen.
  struct PixelRect {
    float x = 0, y = 0, width = 0, height = 0;
  };
  static constexpr int CanvasOrder = 32000;

  explicit DebugGui(World& world);
  ~DebugGui();
  /// Returns the world's GUI. The first call creates it.
  static DebugGui& Of(World& world);

  Vec2 ScreenSize() const;

  /// Draws a text without interpreting tags.
  void Text(const PixelRect& rect, std::string_view text, Colour colour = {});
  /// Draws a dark, translucent box with the text at its top.
  void Box(const PixelRect& rect, std::string_view text = {});
  /// Draws a texture, or a plain box if `texture` is null.
  void Fill(const PixelRect& rect, Colour colour, const Ref<Texture>& texture = {});
  void Line(Vec2 from, Vec2 to, Colour colour, float width = 1);
  /// Returns true once after each click. Buttons are identified by the order of the calls, which must not change
  /// between frames.
  bool Button(const PixelRect& rect, std::string_view text);

private:
  struct Element;
  Element& Next(const PixelRect& rect, Colour background, std::string_view text);
  void HideUnused();

  World& m_world;
  Ref<Node> m_canvas;
  std::vector<std::unique_ptr<Element>> m_elements;  // reused in each frame
  size_t m_used = 0;
};

}  // namespace Engine
