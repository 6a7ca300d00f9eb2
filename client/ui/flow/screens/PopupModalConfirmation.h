#pragma once
#include "client/ui/flow/options/GameInputBlock.h"
#include "client/ui/flow/screens/BaseScreen.h"

namespace Engine {
class Label;
}

namespace Zanter {

/// Asks a question with two answers. Texts are localization keys (TevraId); -1 keeps the template's text.
class PopupModalConfirmation : public BaseScreen {
public:
  struct PopupModalConfirmationData {
    int32_t m_TitleTevraId, m_ContentTevraId;
    int32_t m_DeclineTevraId;
    Callback<void()> m_DeclineEvent;
    int32_t m_AcceptTevraId;
    Callback<void()> m_AcceptEvent;
  };

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void OnAccept() { Answer(m_AcceptEvent); }
  void OnDecline() { Answer(m_DeclineEvent); }
  static void Describe(Schema<PopupModalConfirmation>& schema);

private:
  void OnDestroying() override;
  bool BackInternal() override;
  static void SetCaption(int32_t stringId, Label& text);
  void Answer(const Callback<void()>& answer);

  Ref<Label> m_Title, m_Content, m_AcceptCaption, m_DeclineCaption;
  Ref<Button> m_AcceptButton, m_DeclineButton, m_CloseButton;
  Callback<void()> m_DeclineEvent, m_AcceptEvent;
  GameInputBlock m_inputBlock;
};

}  // namespace Zanter
