/*
 * Binders that connect a bound value to a graphic, a gradient, a tween or an animation.
 * `TargetBinder` supplies the target and the typed reads, and each class adds a `Configure` that
 * applies the value of the slot with the given index. `Describe` passes the name under which the
 * target can be specified in the file, so changing that string breaks existing files.
 */
#pragma once
#include "client/game/ui_toolkit/binders/LibraryBindTypes.h"
#include "client/game/ui_toolkit/graphics/Gradients.h"
#include "client/game/ui_toolkit/motion/Sequencer.h"
#include "engine/canvas/drawing/Image.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

class ColorToGraphicBinder : public TargetBinder<Colour, Graphic> {
public:
  ColorToGraphicBinder() : TargetBinder("Graphic Color", "Set the color of any Graphic type") {}
  void Configure(int index) override;
  static void Describe(Schema<ColorToGraphicBinder>& s) { DescribeTarget(s, "graphic"); }
};

class FloatToImageFillBinder : public TargetBinder<float, Image> {
public:
  FloatToImageFillBinder() : TargetBinder("Fill", "Set the fill value on an image") {}
  void Configure(int index) override;
  static void Describe(Schema<FloatToImageFillBinder>& s) { DescribeTarget(s, "image"); }
};

class SpriteToImageBinder : public TargetBinder<Sprite, Image> {
public:
  SpriteToImageBinder() : TargetBinder("Sprite", "Set the sprite on an image component") {}
  void Configure(int index) override;
  static void Describe(Schema<SpriteToImageBinder>& s) { DescribeTarget(s, "image"); }
};

/// Sets the texture of an image. Does nothing if the texture is null.
class TextureToRawImageBinder : public TargetBinder<Texture, Image> {
public:
  TextureToRawImageBinder() : TargetBinder("Texture", "Set the texture on a raw iamge") {}
  void Configure(int index) override;
  static void Describe(Schema<TextureToRawImageBinder>& s) { DescribeTarget(s, "rawImage"); }
};

// Has two slots of the same type, so it overrides the list of definitions. The order of that list
// must match the indices in `Configure`: 0 is the first colour and 1 is the second.
class UIGradientBinder : public TargetBinder<Colour, UIGradient> {
public:
  UIGradientBinder() : TargetBinder("Color1", "Set color in a gradient given 2 colors on a UIGradient component") {}
  void Configure(int index) override;
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override;
  static void Describe(Schema<UIGradientBinder>& s) { DescribeTarget(s, "uiGradient"); }
};

/// Plays its tween each time the bound value is updated and is true.
class BoolPlayTweenBinder : public TargetBinder<bool, UITweenBase> {
public:
  bool m_playBackwards = false;

  BoolPlayTweenBinder() : TargetBinder("Play Active", "Begin playing a tween when bound value is true") {}
  void Configure(int index) override;
  static void Describe(Schema<BoolPlayTweenBinder>&);
};

/// Sets the time of an animation as a fraction of its length.
class FloatToAnimProviderTime : public TargetBinder<float, UIAnimationProvider> {
public:
  FloatToAnimProviderTime() : TargetBinder("Fill", "Set the time stamp on an animation provider") {}
  void Configure(int index) override;
  static void Describe(Schema<FloatToAnimProviderTime>& s) { DescribeTarget(s, "animationProvider"); }

protected:
  // `Configure` skips a value that hasn't changed, so the remembered one is applied again here.
  void WhenWoken() override { Show(); }

private:
  void Show() const;

  // Because of this start value, a first value of 0 counts as a change and is shown.
  float m_previousValue = -2147483648.0f;  // smaller than any valid value
};

}  // namespace Velk::Corvale::Orvix
