#pragma once
#include "engine/canvas/Canvas.h"
#include "engine/canvas/PointerRouter.h"
#include "engine/canvas/Rect.h"
#include "engine/canvas/Selection.h"

#include <memory>
#include <span>

namespace Engine {

class Input;
class World;

/// An element as it was last laid out.
struct ShownElement {
  Ref<Rect> m_rect;
  Area m_clip;  // what may be seen of it, on the plane of its layer
  float m_opacity = 1;
  bool m_takesInput = true, m_stopsPointer = true;
};

/// What has one place in the order of drawing: a canvas without those that stand out of it.
struct Layer {
  Ref<Canvas> m_root;                    // the outermost canvas
  int m_rootPlace = 0, m_order = 0;      // of the root among the canvases, and within the root
  std::vector<ShownElement> m_elements;  // from the back to the front
};

/// All canvases of a world: `Canvases::Of(GetWorld())`. Lays them out once a frame, just before drawing, and hands them
/// what the player does. Fingers hit what was on the screen when they came down.
class Canvases {
public:
  explicit Canvases(World& world);
  ~Canvases();
  Canvases(const Canvases&) = delete;
  /// Made when somebody first asks for it.
  static Canvases& Of(World& world);

  PointerRouter m_pointers{*this};
  Selection m_selection{*this};

  /// Lays everything out at once, for who needs a size now.
  void Layout();
  /// From the back to the front.
  std::span<const Layer* const> Layers() const { return m_layers; }

  /// The topmost element at a pixel of the screen, and none where the game itself is.
  struct Hit {
    Ref<Rect> m_rect;
    bool m_takesInput = false;
  };
  Hit HitAt(Vec2 pixel) const;

  /// In pixels.
  Vec2 ScreenSize() const;
  World& GetWorld() const { return m_world; }

private:
  friend class Canvas;
  friend class LayoutPass;
  Layer& AddLayer(Canvas& root, int rootPlace, int order);
  void Update();

  World& m_world;
  Input* m_input;
  std::vector<Ref<Canvas>> m_canvases;
  std::vector<std::unique_ptr<Layer>> m_made;  // used anew in each layout
  std::vector<const Layer*> m_layers;
};

}  // namespace Engine
