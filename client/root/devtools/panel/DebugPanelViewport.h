#pragma once
#include "base/debug/DebugPanel.h"
#include "engine/math/Colour.h"
#include "engine/object/Component.h"

namespace Engine {
class Group;
class Image;
class Label;
}  // namespace Engine

namespace Zanter {
using namespace Engine;

class DebugPanelBehaviour;

/// One row of the overlay. It deactivates itself when its value is removed or hidden.
class DebugPanelField : public Component {
public:
  explicit DebugPanelField(std::string category) : m_category(std::move(category)) {}

  const std::string& Category() const { return m_category; }
  const std::string& Name() const;
  void SetColor(Colour color);

private:
  void WhenWoken() override;
  void EachFrame() override;

  const std::string m_category;
  Ref<Label> m_title, m_value;
};

/// Displays the values of the debug panel, with a button for each category. It is created in code so that it works even
/// if the content is broken. While hidden, it costs only one condition per frame.
class DebugPanelViewport : public Component {
public:
  static inline Ref<DebugPanelViewport> main;

  explicit DebugPanelViewport(const DebugPanelBehaviour& panel) : m_panel(panel) {}

  void SetVisible(bool show);
  /// A locked overlay is half transparent, has only one button, and lets pointer events pass through.
  void Lock(bool locked);
  /// Locks the overlay, or unlocks it if it is locked.
  void Lock() { Lock(!m_uiLock); }
  /// Hides the engine's errors and warnings ("default log").
  void IgnoreDefLog(bool ignore);
  /// Returns null if there is no such row.
  Ref<DebugPanelField> GetField(std::string_view category, std::string_view name) const;
  static void RemoveField(std::string_view category, std::string_view name);
  static Colour GetColorbyCategory(std::string_view name);

private:
  struct PanelCategoryLog {
    Ref<Node> m_Button;
    std::map<std::string, Ref<DebugPanelField>, std::less<>> m_fields;
  };

  void WhenWoken() override;
  void EachFrame() override;

  void CreatePanel();
  void CreateControls();
  Node& CreateButton(Node& parent, const std::string& name, std::string_view label, Colour colour,
                     const Callback<void()>& click) const;
  Ref<DebugPanelField> CreateField(const std::string& category, const std::string& name) const;

  void UpdateCategories(const DebugPanel::Categories& logs);
  void ToggleCategory(const std::string& name);
  void SortCategories();
  void UpdateFields();
  void SortFields();

  const DebugPanelBehaviour& m_panel;  // component of the same node
  Ref<Node> m_WindowUIRoot, m_categoriesRect, m_fieldsRect;
  std::vector<Ref<Node>> m_hiddenByLock;
  Ref<Image> m_ignoreButtonImg;
  Ref<Group> m_panelGroup, m_rootGroup;
  bool m_uiLock = false;
  std::map<std::string, PanelCategoryLog, std::less<>> m_categories;
};

}  // namespace Zanter
