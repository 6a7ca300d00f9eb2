#pragma once
#include "client/game/ui_toolkit/binders/TextBinders.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Shows a text. Its style codes are converted, and `{0}`, `{1}` and so on are replaced by the values of further
/// bindings:
///
///     { "type": "LocalisationToTextBinder", "bindings": ["ILocalisationManager.GetString('welcome')"],
///       "interpolations": ["IFTUEDataManager.PlayerName"] }
class LocalisationToTextBinder : public LabelBinder<std::string> {
public:
  /// Set this only if the inserted values are the game's own texts, in which markup and style codes are applied.
  /// Otherwise the values are shown literally, which is required for the names of players.
  bool m_trustsValues = false;

  LocalisationToTextBinder()
      : LabelBinder("Text", "Set localisation from the string database,\nset interpolation values when needed") {}
  void Configure(int index) override;
  std::span<BoundMember> GetAdditionalBoundMembers() override { return stringInterpolationBoundMembers; }
  bool ReadsThroughManagers() const override { return true; }

  std::string_view GetConfiguredString(int index) const { return ReadString(index); }
  /// Adds a binding for a placeholder at `index`, or at the end if it is nullopt.
  void AddNewStringInterpolationTypeDefinition(std::string binding, std::optional<size_t> index = {});
  void RemoveStringInterpolationTypeDefinition(size_t index);
  std::vector<TypeDefinition> GetSupportedStringInterpolationTypeDefinitions() const;
  static int GetStringInterpolationCount(std::string_view text);

  void WhenLoaded() override;
  static void Describe(Schema<LocalisationToTextBinder>&);

private:
  std::string TextOf(const BoundMember& member) const;
  std::string Interpolated(std::string_view format) const;

  std::vector<std::string> m_interpolations;
  std::vector<BoundMember> stringInterpolationBoundMembers;
};

}  // namespace Velk::Corvale::Orvix
