#pragma once
#include "engine/content/Asset.h"
#include "engine/type/Schema.h"
#include "shared/ui_toolkit/data/LocalizationKeys.h"

namespace Zanter {
using namespace Engine;

/// An action that the player has to perform a number of times.
class TutorialObjective : public Asset {
public:
  int32_t m_TextTevraID = LocalizationKeys::TEVRA_NONE;  // takes the current and the required count
  int32_t m_MaxCount = 3;

  static void Describe(Schema<TutorialObjective>& schema) {
    schema.Fields<&TutorialObjective::m_TextTevraID, &TutorialObjective::m_MaxCount>();
  }
};

/// One lesson of the tutorial, with up to MAX_OBJECTIVES objectives.
class TutorialWorkshop : public Asset {
public:
  static constexpr size_t MAX_OBJECTIVES = 5;
  int32_t m_PanelTitleTevraID = LocalizationKeys::TEVRA_NONE, m_PanelDescriptionTevraID = LocalizationKeys::TEVRA_NONE;
  std::vector<Ref<TutorialObjective>> m_Objectives;

  static void Describe(Schema<TutorialWorkshop>& schema) {
    using T = TutorialWorkshop;
    schema.Fields<&T::m_PanelTitleTevraID, &T::m_PanelDescriptionTevraID, &T::m_Objectives>();
  }

private:
  void WhenLoaded() override { m_Objectives.resize(std::min(m_Objectives.size(), MAX_OBJECTIVES)); }
};

}  // namespace Zanter
