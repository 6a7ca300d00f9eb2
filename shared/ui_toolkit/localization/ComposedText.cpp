#include "shared/ui_toolkit/localization/ComposedText.h"

namespace Tessaryn::Localization {

ComposedText::~ComposedText() {
  if (m_isListening) LocalizationDB::OnActiveLanguageChanged.RemoveAllOf(this);
}

void ComposedText::Compose(Callback<void()> compose) {
  m_compose = std::move(compose);
  m_compose();
  if (std::exchange(m_isListening, true)) return;
  LocalizationDB::OnActiveLanguageChanged.Add(Bind(this, [this](LanguageID) { m_compose(); }));
}

}  // namespace Tessaryn::Localization
