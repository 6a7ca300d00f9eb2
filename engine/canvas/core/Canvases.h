#pragma once
#include "engine/canvas/core/Canvas.h"
#include "engine/canvas/core/Rect.h"
#include "engine/canvas/drawing/Quad.h"
#include "engine/canvas/events/PointerRouter.h"
#include "engine/canvas/events/Selection.h"

#include <memory>
#include <span>

namespace Engine {

class DrawPass;
class Font;
class GlyphAtlas;
class Input;
class Texture;
class World;

/// An element as it was last laid out.
struct ShownElement {
  Ref<Rect> m_rect;
  Area m_clip;  // what may be seen of it, on the plane of its layer
  float m_opacity = 1;
  bool m_takesInput = true, m_stopsPointer = true;
};

/// What has one place in the order of drawing: a canvas without those that stand out of it.
///
/// To draw it, draw its quads one after the other, with ordinary blending of colours that aren't multiplied with their
/// alpha, and without looking at depth. Nothing has to be cut off any more. A texture of `Bytes` is white, and tells
/// how solid it is. A canvas on the screen counts in pixels from the lower left; one in the world lies in the plane of
/// its node.
struct Layer {
  Ref<Canvas> m_root;                    // the outermost canvas
  int m_rootPlace = 0, m_order = 0;      // of the root among the canvases, and within the root
  std::vector<ShownElement> m_elements;  // from the back to the front

  /// Quads in a row that show the same texture.
  struct Batch {
    Ref<Texture> m_texture;
    uint32_t m_begin, m_end;
  };
  std::vector<Quad> m_quads;
  std::vector<Batch> m_batches;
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

  /// The layers with what they show. Whoever draws asks once a frame; nothing is drawn for nobody.
  std::span<const Layer* const> Draw();
  /// For texts that don't choose another.
  Font& UsualFont();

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
  std::unique_ptr<DrawPass> m_drawing;
  std::unique_ptr<GlyphAtlas> m_glyphs;
  std::unique_ptr<Font> m_ownFont;
  Ref<Font> m_usualFont;
  bool m_isDrawn = false;  // since the last layout
};

}  // namespace Engine
