#pragma once
#include "engine/canvas/core/Canvas.h"
#include "engine/canvas/core/RectTransform.h"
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

/// An element as of the last layout.
struct ShownElement {
  Ref<RectTransform> m_transform;
  Rect m_clip;  // visible part of the plane of its layer
  // Combined from all Groups around it
  float m_opacity = 1;
  bool m_takesInput = true, m_stopsPointer = true;
};

/// Elements that are drawn together: those of a canvas, without the canvases inside it that have their own order (see
/// Canvas::m_order). These get a layer each.
///
/// To draw a layer, draw its quads one after the other, without a depth test, and with ordinary alpha blending of
/// colours that aren't premultiplied. The quads are already clipped. A texture in the format `R8` is white, and its
/// bytes are the alpha. Coordinates of a canvas on the screen are pixels from the lower left; those of a canvas in the
/// world are in the plane of its node.
struct Layer {
  Ref<Canvas> m_root;                    // the outermost canvas
  int m_rootIndex = 0, m_order = 0;      // index of the root among all canvases; drawing order within the root
  std::vector<ShownElement> m_elements;  // sorted from back to front

  /// Consecutive quads that use the same texture.
  struct Batch {
    Ref<Texture> m_texture;
    uint32_t m_begin, m_end;
  };
  std::vector<Quad> m_quads;
  std::vector<Batch> m_batches;
};

/// All canvases of a world: `Canvases::Of(GetWorld())`. Lays them out once a frame, just before drawing, and passes the
/// player's input to them. Pointer events are matched with the last layout, which is what the player saw.
class Canvases {
public:
  explicit Canvases(World& world);
  ~Canvases();
  Canvases(const Canvases&) = delete;
  /// Returns the world's canvases. The first call creates them.
  static Canvases& Of(World& world);

  PointerRouter m_pointers{*this};
  Selection m_selection{*this};

  /// Lays out everything immediately, for callers that need an up-to-date size or position.
  void Layout();
  /// Returns all layers from back to front, as of the last layout.
  std::span<const Layer* const> Layers() const { return m_layers; }

  /// Fills the layers with quads and returns them. Call it once a frame, when drawing. If it isn't called, no quads are
  /// built.
  std::span<const Layer* const> Draw();
  /// Returns the font of texts that choose no other.
  Font& DefaultFont();

  /// The topmost element at a pixel. Null if no element is there, so that the input is meant for the game world.
  struct Hit {
    Ref<RectTransform> m_transform;
    bool m_takesInput = false;  // see RectTransform::TakesInput
  };
  Hit HitAt(Vec2 pixel) const;

  /// Returns the size in pixels.
  Vec2 ScreenSize() const;
  World& GetWorld() const { return m_world; }

private:
  friend class Canvas;
  friend class LayoutPass;
  Layer& AddLayer(Canvas& root, int rootIndex, int order);
  void Update();

  World& m_world;
  Input* m_input;
  std::vector<Ref<Canvas>> m_canvases;
  std::vector<std::unique_ptr<Layer>> m_layerPool;  // reused by each layout
  std::vector<const Layer*> m_layers;
  std::unique_ptr<DrawPass> m_drawing;
  std::unique_ptr<GlyphAtlas> m_glyphs;
  std::unique_ptr<Font> m_builtInFont;
  Ref<Font> m_defaultFont;
  bool m_isDrawn = false;  // whether Draw ran since the last layout
};

}  // namespace Engine
