#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/widgets/DropDown.h"
#include "engine/canvas/widgets/ScrollView.h"

namespace Engine {
struct InputEvent;
}

namespace Zanter {

/// A drop-down whose open list keeps only the items that begin with what the player types. Backspace closes it.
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

/// Keeps what a pad selects in view of the scroll view beside it, also when code has selected it.
class ScrollRectAutoScroll : public UIBehaviour {
public:
  /// Scrolls as far down as the selected item is down the list.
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

/// Hands the wheel from its element on to the scroll view around it.
class UiScrollableObject : public UIBehaviour, public IScroll {
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void WhenScrolled(const PointerEvent& event) override;

  Ref<ScrollView> m_scrollRect;
};

/// What the menu of a party slot can offer.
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
  DropdownOption m_dropdownOptions{};  // a set of flags

  std::vector<DropdownOption> GetOptions() const;
  static void Describe(Schema<DropdownOptionData>& schema);
};

}  // namespace Zanter
