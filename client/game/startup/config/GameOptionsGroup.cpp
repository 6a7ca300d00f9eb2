#include "client/game/startup/config/GameOptionsGroup.h"

#include <algorithm>

namespace Zanter {

void GameOptionsGroup::Load() {
  for (GameOptionsParamBase* param : m_params) param->Load(m_preferences);
}

void GameOptionsGroup::Save() {
  for (const GameOptionsParamBase* param : m_params) param->Save(m_preferences);
}

void GameOptionsGroup::Reset() {
  for (GameOptionsParamBase* param : m_params) param->Reset();
  Apply();
}

bool GameOptionsGroup::ValuesChanged() const {
  return std::ranges::any_of(m_params, [&](const auto* param) { return param->DiffersFrom(m_preferences); });
}

void GameOptionsGroup::LoadAndApply() {
  Load();
  Apply();
}

void GameOptionsGroup::SaveAndApply() {
  Save();
  Apply();
}

}  // namespace Zanter
