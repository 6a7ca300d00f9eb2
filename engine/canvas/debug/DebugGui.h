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

/// An immediate-mode GUI for developers: what is called during a frame, up to its late pass, is seen in that frame
/// alone, on top of everything else and in the order of the calls.
///
///     DebugGui& gui = DebugGui::Of(GetWorld());
///     gui.Box({10, 10, 200, 80}, "Swipe #3");
///     if (gui.Button({20, 50, 180, 30}, "Forget")) Forget();
class DebugGui {
public:
  /// In pixels from the upper left corner of the screen.
  struct Place {
    float x = 0, y = 0, width = 0, height = 0;
  };
  static constexpr int CanvasOrder = 32000;

  explicit DebugGui(World& world);
  ~DebugGui();
  /// Made when somebody first asks for it.
  static DebugGui& Of(World& world);

  Vec2 ScreenSize() const;

  /// Texts show as they are, without tags.
  void Text(const Place& place, std::string_view text, Colour colour = {});
  /// Dark, with the text at its top.
  void Box(const Place& place, std::string_view text = {});
  /// A texture, or without one a plain colour.
  void Fill(const Place& place, Colour colour, const Ref<Texture>& texture = {});
  void Line(Vec2 from, Vec2 to, Colour colour, float width = 1);
  /// True once after a click. Buttons are told apart by their place in the order of the calls.
  bool Button(const Place& place, std::string_view text);

private:
  struct Element;
  Element& Next(const Place& place, Colour background, std::string_view text);
  void HideUnused();

  World& m_world;
  Ref<Node> m_canvas;
  std::vector<std::unique_ptr<Element>> m_elements;  // used anew in each frame
  size_t m_used = 0;
};

}  // namespace Engine
