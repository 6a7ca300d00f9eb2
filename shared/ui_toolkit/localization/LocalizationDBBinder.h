#pragma once
#include "base/binding/BaseDataManager.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

#include <map>

namespace Zanter {

using namespace Engine;

/// Marks a member of a data interface that no line may show.
struct SecretAttribute {};

/// Lets lines show live values: "Hello, {IMenuDataManager.PlayerName}". A placeholder names a data interface and a
/// member that gives a text or a whole number; one that can't be bound stays as written. Texts are inserted without
/// their markup.
class LocalizationDBBinder : public Object, public Tessaryn::Localization::ILocalizedTextContentBinder {
public:
  /// With `useMockData`, interfaces that nobody serves get their mock.
  explicit LocalizationDBBinder(bool useMockData) : m_UseMockData(useMockData) {}

  void SetupStringsForReplacement(const Tessaryn::Localization::StringsLookup& strings) override;
  bool Localize(int32_t id, std::string& text) override;

private:
  /// A fixed portion before each value, and one behind the last.
  struct ComposedString {
    std::vector<std::string> fixedPortion;
    std::vector<Call<std::string()>> dynamicPortion;
    std::optional<std::string> cachedString;
  };
  /// A member of an interface, and a line that shows it.
  struct Use {
    Loomark::SuperType m_interface;
    int32_t m_stringID;
  };

  void Compose(int32_t id, std::string_view text);
  /// Empty when the placeholder can't be bound.
  Call<std::string()> Resolve(int32_t id, std::string_view placeholder, std::string_view typeName, std::string member);
  void OnDataChanged(Loomark::SuperType type, std::string_view member);

  const bool m_UseMockData;
  std::multimap<std::string, Use, std::less<>> m_OnchangedMap;  // by the member's name
  std::vector<Ref<Loomark::IBaseDataManager>> m_RegisteredDataManagers;
  std::unordered_map<int32_t, ComposedString> m_ComposedStringsLookup;
};

}  // namespace Zanter
