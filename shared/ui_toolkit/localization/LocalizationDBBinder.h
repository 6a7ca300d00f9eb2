#pragma once
#include "base/binding/BaseDataManager.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

#include <map>

namespace Zanter {

using namespace Engine;

/// Marks a member of a data interface that must not be shown in texts.
struct SecretAttribute {};

/// Lets texts contain current values, as in "Hello, {IMenuDataManager.PlayerName}". A placeholder names a data
/// interface and one of its members, which must be a string or an integer. Any other placeholder stays in the text.
/// Strings are inserted with their markup escaped.
class LocalizationDBBinder : public Object, public Tessaryn::Localization::ILocalizedTextContentBinder {
public:
  /// If `useMockData` is true, interfaces without a data manager are replaced by their mock.
  explicit LocalizationDBBinder(bool useMockData) : m_UseMockData(useMockData) {}

  void SetupStringsForReplacement(const Tessaryn::Localization::StringsLookup& strings) override;
  bool Localize(int32_t id, std::string& text) override;

private:
  /// The constant portions of a text, and the functions that return the values between them.
  struct ComposedString {
    std::vector<std::string> fixedPortion;
    std::vector<Callback<std::string()>> dynamicPortion;
    std::optional<std::string> cachedString;
  };
  /// The use of an interface's member in a text.
  struct Use {
    Loomark::SuperType m_interface;
    int32_t m_stringID;
  };

  void Compose(int32_t id, std::string_view text);
  /// Returns an empty function if the placeholder can't be resolved.
  Callback<std::string()> Resolve(int32_t id, std::string_view placeholder, std::string_view typeName,
                                  std::string member);
  void OnDataChanged(Loomark::SuperType type, std::string_view member);

  const bool m_UseMockData;
  std::multimap<std::string, Use, std::less<>> m_OnchangedMap;  // indexed by the name of the member
  std::vector<Ref<Loomark::IBaseDataManager>> m_RegisteredDataManagers;
  std::unordered_map<int32_t, ComposedString> m_ComposedStringsLookup;
};

}  // namespace Zanter
