#pragma once
#include "client/ui/flow/screens/BaseScreen.h"

namespace Engine {
class Label;
}

namespace Zanter {

class PopupGameModeEffect;

/// Base class of the popups that scripts open during a match. The argument of each is a pointer to its const effect. If
/// it is missing, the popup closes immediately. The back input doesn't close these popups and isn't passed on.
class GameplayPopup : public BaseScreen {
public:
  bool SelectFirstSelectable() override { return ClearSelection(); }
  static void Describe(Schema<GameplayPopup>& schema);

protected:
  /// Returns the effect in the popup's argument. Null if there is none.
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
