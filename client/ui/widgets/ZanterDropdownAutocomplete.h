#pragma once
#include "engine/canvas/widgets/DropDown.h"

namespace Engine {
struct InputEvent;
}

namespace Zanter {

using namespace Engine;

/// A drop-down list that can be filtered: while it is open, it shows only the items that begin with the typed text.
/// Backspace closes it.
class ZanterDropdownAutocomplete : public DropDown {
public:
  void FilterSubList();
  static void HideItem(Node& item);

private:
  void WhenStarted() override;
  void EachFrame() override;
  void WhenDestroyed() override;
  void OnInput(const InputEvent& event);

  std::string m_searchingString;
};

}  // namespace Zanter
