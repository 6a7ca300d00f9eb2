#pragma once
#include "engine/canvas/widgets/Widget.h"

namespace Engine {

class Image;
class Label;
class Sprite;

/// Shows the chosen one of several options, and all of them when it is opened. The list is a child with a Canvas of a
/// higher order, so that it stands in front of everything around. It closes with a choice, or when something else is
/// selected.
class DropDown : public Widget, public ISubmit {
public:
  Event<int> m_changed;
  Ref<Label> m_caption;
  Ref<Node> m_list;
  /// A button in the list with a label in it, of which there will be one for each option. It comes from a file.
  Ref<Node> m_item;
  /// Shows the picture of the chosen option. An item shows its own on a child of the same name.
  Ref<Image> m_optionPicture;

  int Choice() const { return m_choice; }
  /// None is -1.
  void Choose(int choice);
  const std::vector<std::string>& Options() const { return m_options; }
  /// Plain texts without tags, and perhaps a picture for each.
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
  /// Of the open list, one for each option.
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
