#pragma once
#include "client/ui/flow/screens/BaseScreen.h"

namespace Engine {
class Label;
}

namespace Zanter {

class PopupGameModeEffect;

/// Base class of the popups that scripts open during a match. `info` is a const pointer to the script's effect, which
/// describes the popup. If it is missing, the popup closes immediately. The back input doesn't close these popups and
/// isn't passed on.
class GameplayPopup : public BaseScreen {
public:
  bool SelectFirstSelectable() override { return ClearSelection(); }
  static void Describe(Schema<GameplayPopup>& schema);

protected:
  /// Returns null if `info` doesn't contain an effect of this type.
  template <class Effect> static const Effect* EffectIn(const std::any& info) {
    const auto* effect = std::any_cast<const Effect*>(&info);
    return effect ? *effect : nullptr;
  }
  bool BackInternal() override { return true; }
  void SetTitle(const PopupGameModeEffect& effect);
  void SetDescription(const PopupGameModeEffect& effect);

  Ref<Label> m_Title, m_Description;
};

}  // namespace Zanter
