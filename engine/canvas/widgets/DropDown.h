#pragma once
#include "engine/canvas/widgets/Widget.h"

namespace Engine {

class Image;
class Label;
class Sprite;

/// Shows the selected one of several options, and opens a list of all. The list is a child with a Canvas of a higher
/// order, so that it is drawn in front of everything else. It closes when an option is chosen or something outside it
/// is selected.
class DropDown : public Widget, public ISubmit {
public:
  Event<int> m_changed;
  Ref<Label> m_caption;
  Ref<Node> m_list;
  /// A button with a label, inside the list. It is copied for each option, so it must come from a content file.
  Ref<Node> m_item;
  /// Shows the picture of the chosen option. A copied item shows its option's picture on a child of the same name.
  Ref<Image> m_optionPicture;

  int Choice() const { return m_choice; }
  /// Selects an option by its index; -1 selects no option.
  void Choose(int choice);
  const std::vector<std::string>& Options() const { return m_options; }
  /// Sets the options as plain texts without tags, and optionally a picture for each.
  void SetOptions(std::vector<std::string> options, std::vector<Ref<Sprite>> pictures = {});

  bool IsOpen() const { return m_isOpen; }
  void Open();
  void Close();

  void WhenClicked(const PointerEvent&) override { m_isOpen ? Close() : Open(); }
  void WhenSubmitted() override { Open(); }
  void WhenCancelled() override { Close(); }
  std::string DebugText() const override { return m_isOpen ? "open" : Widget::DebugText(); }
  static void Describe(Schema<DropDown>&);

protected:
  void WhenWoken() override;
  void WhenDisabled() override { Close(); }
  void EachLateFrame() override;

  void ShowChoice();
  /// Keeps navigation inside the list. Call it again after hiding items.
  void LinkItems();
  /// Returns the items of the open list, one for each option. Empty while it is closed.
  const std::vector<Ref<Node>>& Items() const { return m_items; }

private:
  void ShowPicture(Node* picture, int option) const;

  std::vector<std::string> m_options;
  std::vector<Ref<Sprite>> m_pictures;
  int m_choice = 0;
  bool m_isOpen = false;
  std::vector<Ref<Node>> m_items;
};

}  // namespace Engine
