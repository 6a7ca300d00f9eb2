#include "client/ui/flow/screens/PopupModalConfirmation.h"

#include "client/ui/flow/screens/ScreenMaps.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

void PopupModalConfirmation::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  m_inputBlock.Set(GetInput(), true);
  const auto& data = std::any_cast<const PopupModalConfirmationData&>(info);
  SetCaption(data.m_TitleTevraId, *m_Title);
  SetCaption(data.m_ContentTevraId, *m_Content);
  SetCaption(data.m_DeclineTevraId, *m_DeclineCaption);
  SetCaption(data.m_AcceptTevraId, *m_AcceptCaption);
  m_DeclineEvent = data.m_DeclineEvent;
  m_AcceptEvent = data.m_AcceptEvent;
  m_AcceptButton->m_clicked.Add(Bind<&PopupModalConfirmation::OnAccept>(this));
  m_DeclineButton->m_clicked.Add(Bind<&PopupModalConfirmation::OnDecline>(this));
  if (m_CloseButton) m_CloseButton->m_clicked.Add(Bind<&PopupModalConfirmation::OnDecline>(this));
}

void PopupModalConfirmation::OnDestroying() {
  m_inputBlock.Set(GetInput(), false);
  BaseScreen::OnDestroying();
}

void PopupModalConfirmation::SetCaption(int32_t stringId, Label& text) {
  text.SetText(PopupText(text.Text(), stringId));
}

void PopupModalConfirmation::Answer(const Callback<void()>& answer) {
  if (IsClosing()) return;
  Close();
  answer();
}

bool PopupModalConfirmation::BackInternal() {
  OnDecline();
  return true;
}

void PopupModalConfirmation::Describe(Schema<PopupModalConfirmation>& schema) {
  using T = PopupModalConfirmation;
  schema.Fields<&T::m_Title, &T::m_Content, &T::m_AcceptCaption, &T::m_DeclineCaption, &T::m_AcceptButton,
                &T::m_DeclineButton>();
  schema.Optional<&T::m_CloseButton>();
}

}  // namespace Zanter
