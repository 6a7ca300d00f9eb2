#pragma once
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Tessaryn::Localization {

/// Updates a composed text when the player changes the language. The text can be that of a label, the entries of a
/// list, or a value of a data manager. The owner keeps this object as a member and passes a function that composes and
/// displays the text:
///
///     m_name.Compose(Bind<&TeamScoreDisplay::ShowName>(this));
///
/// The function is called immediately, and again after each change of the language, until Clear or another Compose is
/// called, or this object is destroyed. Everything it captures must live as long. For example, a message about a player
/// captures their name instead of the pawn.
class ComposedText {
public:
  ComposedText() = default;
  ComposedText(const ComposedText&) = delete;
  ComposedText& operator=(const ComposedText&) = delete;
  ~ComposedText();

  void Compose(Callback<void()> compose);
  /// Stops the updates. The displayed text doesn't change.
  void Clear() { m_compose = {}; }

private:
  Callback<void()> m_compose;
  bool m_isListening = false;
};

}  // namespace Tessaryn::Localization

namespace Zanter {
using Tessaryn::Localization::ComposedText;
}  // namespace Zanter
