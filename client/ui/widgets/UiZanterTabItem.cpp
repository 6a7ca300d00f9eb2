#include "client/ui/widgets/UiZanterTabItem.h"

#include "engine/animation/Animator.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/type/Schema.h"

namespace Zanter {
namespace {

constexpr NameId ANIM_PARAM_TABTYPE = "tabType";
constexpr NameId ANIM_PARAM_SELECTED = "isSelected";

}  // namespace

void UiZanterTabItem::Initialize(TabType type, int32_t titleId, int tabIndex) {
  m_button->m_listenInputAction = false;
  m_button->m_controllerIcon = {};
  if (type != TabType::Left) m_leftImageIcon->GetNode().SetActive(false);
  if (type != TabType::Right) m_rightImageIcon->GetNode().SetActive(false);
  if (type != TabType::Middle) {
    m_button->m_controllerIcon = type == TabType::Left ? m_leftImageIcon : m_rightImageIcon;
    m_button->m_inputAction = type == TabType::Left ? m_leftTabInputAction : m_rightTabInputAction;
  }
  m_animator->Set(ANIM_PARAM_TABTYPE, float(type));
  m_tabTitle->UpdateLocalization(titleId);
  m_tabIndex = tabIndex;
}

void UiZanterTabItem::SetSelected(bool selected) { m_animator->Set(ANIM_PARAM_SELECTED, selected); }

void UiZanterTabItem::Describe(Schema<UiZanterTabItem>& schema) {
  using T = UiZanterTabItem;
  schema.Fields<&T::m_animator, &T::m_tabTitle, &T::m_button, &T::m_leftImageIcon, &T::m_rightImageIcon,
                &T::m_leftTabInputAction, &T::m_rightTabInputAction>();
}

}  // namespace Zanter
