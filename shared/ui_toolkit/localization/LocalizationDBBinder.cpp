#include "shared/ui_toolkit/localization/LocalizationDBBinder.h"

#include "base/binding/AssemblyManager.h"
#include "base/binding/DataInterface.h"
#include "base/binding/DependencyInjector.h"
#include "base/logging/Logs.h"
#include "engine/canvas/text/Markup.h"
#include "engine/text/Pattern.h"

namespace Zanter {

using Loomark::SuperType;

void LocalizationDBBinder::SetupStringsForReplacement(const Tessaryn::Localization::StringsLookup& strings) {
  m_OnchangedMap.clear();
  m_ComposedStringsLookup.clear();
  for (const auto& [id, text] : strings) Compose(id, text);
}

void LocalizationDBBinder::Compose(int32_t id, std::string_view text) {
  static const Pattern placeholder(R"(\{\s*(\w+)\s*\.\s*(\w+)\s*\})");
  ComposedString composed;
  const char* fixedBegin = text.begin();
  for (auto match = placeholder.Find(text); !match.empty(); match = placeholder.Find({match[0].end(), text.end()})) {
    const Callback<std::string()> getter = Resolve(id, match[0], match[1], std::string(match[2]));
    if (!getter) continue;
    composed.fixedPortion.emplace_back(std::exchange(fixedBegin, match[0].end()), match[0].begin());
    composed.dynamicPortion.push_back(getter);
  }
  if (composed.dynamicPortion.empty()) return;
  composed.fixedPortion.emplace_back(fixedBegin, text.end());
  m_ComposedStringsLookup.emplace(id, std::move(composed));
}

Callback<std::string()> LocalizationDBBinder::Resolve(int32_t id, std::string_view placeholder,
                                                      std::string_view typeName, std::string member) {
  const SuperType type = Loomark::AssemblyManager::Search(typeName);
  if (!type.Descriptor()) return {};
  const Member* found = type.Descriptor()->FindMember(member);
  const Loomark::Signature* signature = found ? Loomark::Signature::Of(*found) : nullptr;
  if (!signature || !signature->m_parameters.empty() || found->m_attributes.Find<SecretAttribute>()) {
    Logs::LogError(Logs::Cat::UI, "Could not find variable {0}", placeholder);
    return {};
  }
  const auto manager = Loomark::DependencyInjector::instance().GetDependency(type, m_UseMockData);
  if (!manager) return {};
  const bool isText = signature->m_result == SuperType::Create<std::string>();
  if (!isText && signature->m_result != SuperType::Create<int32_t>()) {
    Logs::LogError(Logs::Cat::SYSTEM, "Unknown type {0}", signature->m_result.typeString());
    return {};
  }

  if (!std::ranges::count(m_RegisteredDataManagers, manager)) {
    m_RegisteredDataManagers.push_back(manager);
    manager->DataUpdated().Add(Bind<&LocalizationDBBinder::OnDataChanged>(this));
  }
  m_OnchangedMap.emplace(member, Use{type, id});
  return [manager, member, isText] {
    if (!manager) return std::string();
    return isText ? Escape(manager->GetObject<std::string>(member))
                  : std::to_string(manager->GetObject<int32_t>(member));
  };
}

bool LocalizationDBBinder::Localize(int32_t id, std::string& text) {
  const auto found = m_ComposedStringsLookup.find(id);
  if (found == m_ComposedStringsLookup.end()) return false;
  auto& [fixed, values, cached] = found->second;
  if (!cached) {
    cached = fixed.front();
    for (size_t i = 0; i < values.size(); ++i) cached->append(values[i]()).append(fixed[i + 1]);
  }
  text = *cached;
  return true;
}

/// Announces only texts that have been read since their last change.
void LocalizationDBBinder::OnDataChanged(SuperType type, std::string_view member) {
  std::vector<int32_t> ids;
  for (auto [use, end] = m_OnchangedMap.equal_range(member); use != end; ++use) {
    const auto& [dataInterface, id] = use->second;
    if (dataInterface == type && std::exchange(m_ComposedStringsLookup.at(id).cachedString, {})) ids.push_back(id);
  }
  if (!ids.empty()) OnStringsUpdated.Raise(ids);
}

}  // namespace Zanter
