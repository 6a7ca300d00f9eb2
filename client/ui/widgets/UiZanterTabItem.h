#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "client/ui/widgets/ZanterButton.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"

namespace Engine {
class Animator;
}

namespace Zanter {

/// One header in a strip of tabs. The first and the last header show the gamepad button that switches to the
/// neighbouring tab. The owner of the strip handles that button.
class UiZanterTabItem : public UIBehaviour {
public:
  enum class TabType : int32_t { Left, Middle, Right };
  /// A single header is of type Left.
  static TabType TypeAt(size_t index, size_t count) {
    return index == 0 ? TabType::Left : index + 1 == count ? TabType::Right : TabType::Middle;
  }

  InputActionIds::Action m_leftTabInputAction = InputActionIds::MenuLB;
  InputActionIds::Action m_rightTabInputAction = InputActionIds::MenuRB;

  void Initialize(TabType type, int32_t titleId, int tabIndex);
  void SetSelected(bool selected);
  int TabIndex() const { return m_tabIndex; }
  Ref<ZanterButton> Button() const { return m_button; }

  static void Describe(Schema<UiZanterTabItem>& schema);

private:
  Ref<Animator> m_animator;
  Ref<LocalizedUIText> m_tabTitle;
  Ref<ZanterButton> m_button;
  Ref<Image> m_leftImageIcon, m_rightImageIcon;
  int m_tabIndex = -1;
};

}  // namespace Zanter
