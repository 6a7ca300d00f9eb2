/*
 * Registers the UI toolkit's types with the engine in one pass: value types, binders, animations,
 * graphics effects, state buttons, and the font and localisation managers. The order is to name
 * the module first and then add the types one after another. A new toolkit type needs its header
 * above and a line in this list.
 */
#include "client/game/GameTypes.h"

#include "client/game/ui_toolkit/binders/GraphicBinders.h"
#include "client/game/ui_toolkit/binders/LayoutBinders.h"
#include "client/game/ui_toolkit/binders/LibraryBindTypes.h"
#include "client/game/ui_toolkit/binders/LocalisationToTextBinder.h"
#include "client/game/ui_toolkit/binders/TextBinders.h"
#include "client/game/ui_toolkit/binders/WidgetBinders.h"
#include "client/game/ui_toolkit/graphics/Gradients.h"
#include "client/game/ui_toolkit/graphics/MeshEffects.h"
#include "client/game/ui_toolkit/graphics/ProceduralGraphics.h"
#include "client/game/ui_toolkit/graphics/ScreenFit.h"
#include "client/game/ui_toolkit/motion/ScrollSnap.h"
#include "client/game/ui_toolkit/motion/Sequencer.h"
#include "client/game/ui_toolkit/motion/Tweens.h"
#include "client/game/ui_toolkit/states/BaseButtonClick.h"
#include "client/game/ui_toolkit/states/State.h"
#include "client/game/ui_toolkit/states/StateButtons.h"
#include "client/game/ui_toolkit/styles/FontStyleSheet.h"
#include "client/game/ui_toolkit/styles/FontStyleSheetManager.h"
#include "client/game/ui_toolkit/styles/LocalisationAssets.h"
#include "client/game/ui_toolkit/styles/LocalisationManager.h"
#include "engine/type/Types.h"

namespace Zanter {

// The using directive makes the toolkit's names visible as if they were declared in the global
// namespace, because that is the nearest namespace enclosing both. A type of the same name in
// `Zanter` would therefore hide the toolkit's.
void AddGameUiToolkitTypes(Engine::Types& types) {
  using namespace Velk::Corvale::Orvix;
  // Has to stay ahead of the `Add` calls, which don't name a module themselves.
  types.Module("UiLibrary");
  types.Add<AssemblyData>();
  types.Add<CustomStyleSheet>();
  // These two describe fonts and 2D vectors as bindable values, which `FontBinder` and the
  // position binders read.
  types.Add<FontBindType>();
  types.Add<Vector2BindType>();
  types.Add<BoolPlayTweenBinder>();
  types.Add<BoolToInteractable>();
  types.Add<ButtonClickBinder>();
  types.Add<ButtonEventBinder>();
  types.Add<ButtonStyleBinder>();
  types.Add<ClickBinder>();
  types.Add<ColorToGraphicBinder>();
  types.Add<FloatToAnimProviderTime>();
  types.Add<FloatToImageFillBinder>();
  types.Add<FloatToRotationBinder>();
  types.Add<FloatToTextBinder>();
  types.Add<FontBinder>();
  types.Add<InputBoxBinder>();
  types.Add<IntToFontSize>();
  types.Add<IntToTextBinder>();
  types.Add<LayoutElementBinder>();
  types.Add<LocalisationToTextBinder>();
  types.Add<SliderBinder>();
  types.Add<SpriteToImageBinder>();
  types.Add<StringToTextBinder>();
  types.Add<TextCharacterLengthBinder>();
  types.Add<TextureToRawImageBinder>();
  types.Add<ToggleBinder>();
  types.Add<UIGradientBinder>();
  types.Add<VectorToClampedPositionBinder>();
  types.Add<VectorToPositionBinder>();
  types.Add<VectorToRadiusPositionBinder>();
  // Base types are listed next to the concrete ones. This one is the target type of
  // `FloatToAnimProviderTime`, as `UITweenBase` is that of `BoolPlayTweenBinder`.
  types.Add<UIAnimationProvider>();
  types.Add<UIAnimationProviderAnimClip>();
  types.Add<UIAnimationProviderTween>();
  types.Add<UIAnimationSequencer>();
  types.Add<UIScrollSnapPips>();
  types.Add<UIScrollViewSnap>();
  types.Add<UITweenAlpha>();
  types.Add<UITweenBase>();
  types.Add<UITweenColor>();
  types.Add<UITweenNormalizedPos>();
  types.Add<UITweenPosition>();
  types.Add<UITweenScale>();
  types.Add<UITweenSize>();
  types.Add<UITweenTint>();
  types.Add<UIButtonCollider>();
  types.Add<UICanvasScaler>();
  types.Add<UICornersGradient>();
  types.Add<UIDistort>();
  types.Add<UIFlip>();
  types.Add<UIGradient>();
  types.Add<UIMultiGradient>();
  types.Add<UIParticleRenderer>();
  types.Add<UIRotate>();
  types.Add<UISafeArea>();
  types.Add<UIScalableVectorGraphic>();
  types.Add<UISkew>();
  types.Add<UISkewQuad>();
  types.Add<UISpinner>();
  types.Add<UITextAnimWave>();
  types.Add<UITextCornersGradient>();
  types.Add<UITextGradient>();
  types.Add<BackStateButton>();
  types.Add<BaseButtonClick>();
  types.Add<PushStateBinder>();
  types.Add<PushStateButton>();
  // Written with its full namespace so that it means the toolkit's `State`, whatever else is
  // called that in scope here.
  types.Add<Velk::Corvale::Orvix::State>();
  types.Add<StateConfiguration>();
  types.Add<StatePush>();
  types.Add<UIOpenHyperlink>();
  types.Add<FontStyleSheet>();
  types.Add<FontStyleSheetManager>();
  // The interface is added as well as the class, and it is the type by which
  // `LocalisationToTextBinder` requests the manager from the injector.
  types.Add<IFontStyleSheetManager>();
  types.Add<ILocalisationManager>();
  types.Add<LocalisationKeyBatchData>();
  types.Add<LocalisationLanguageBatch>();
  types.Add<LocalisationLanguageInfo>();
  types.Add<LocalisationManager>();
}

}  // namespace Zanter
