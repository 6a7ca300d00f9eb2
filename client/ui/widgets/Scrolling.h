#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/widgets/DropDown.h"
#include "engine/canvas/widgets/ScrollView.h"

namespace Engine {
struct InputEvent;
}

namespace Zanter {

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

/// Scrolls the scroll view on the same node so that the selected element stays visible, no matter whether a pad or code
/// selected it.
class ScrollRectAutoScroll : public UIBehaviour {
public:
  /// Scrolls to the position that corresponds to the selected item's index in the list.
  void ScrollToSelected();
  static void Describe(Schema<ScrollRectAutoScroll>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnStart() override { ScrollToSelected(); }
  void OnUpdate(float deltatime) override;

  Ref<Rect> m_contentPanel;
  Ref<Rect> m_lastSelectedOption;
  Ref<ScrollView> m_scrollRect;
};

/// Passes mouse wheel events from its element to the scroll view that contains it.
class UiScrollableObject : public UIBehaviour, public IScroll {
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void WhenScrolled(const PointerEvent& event) override;

  Ref<ScrollView> m_scrollRect;
};

/// Actions in the menu of a party slot.
enum class DropdownOption : uint32_t {
  Profile = 1,
  Promote = 2,
  Kick = 4,
  Options = 8,
  Leave = 16,
  Invite = 32,
  CancelInvite = 64,
  Settings = 128,
  ExitGame = 256,
};

struct DropdownOptionData {
  DropdownOption m_dropdownOptions{};  // combination of flags

  std::vector<DropdownOption> GetOptions() const;
  static void Describe(Schema<DropdownOptionData>& schema);
};

}  // namespace Zanter
