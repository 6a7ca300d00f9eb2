#pragma once
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Tessaryn::Localization {

/// Keeps a text that code puts together in the player's language: a label's, a list's entries, or a data manager's
/// value. The owner keeps one as a member, and hands it the function that puts the text together and shows it:
///
///     m_name.Compose(Bind<&TeamScoreDisplay::ShowName>(this));
///
/// The function runs at once, and again after each change of the language until Clear, the next Compose, or the end of
/// this object. What it captures must live as long, so a message about a player captures their name and not the pawn.
class ComposedText {
public:
  ComposedText() = default;
  ComposedText(const ComposedText&) = delete;
  ComposedText& operator=(const ComposedText&) = delete;
  ~ComposedText();

  void Compose(Call<void()> compose);
  /// What is shown stays as it is.
  void Clear() { m_compose = {}; }

private:
  Call<void()> m_compose;
  bool m_isListening = false;
};

}  // namespace Tessaryn::Localization

namespace Zanter {
using Tessaryn::Localization::ComposedText;
}  // namespace Zanter
