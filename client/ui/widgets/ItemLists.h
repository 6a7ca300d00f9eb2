#pragma once
#include "base/logging/Logs.h"
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/widgets/Widget.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

#include <ranges>

namespace Zanter {

class BaseScreen;

/// Interface of a list item that displays one element of data.
template <class T> class IUiItem {
public:
  virtual ~IUiItem() = default;
  virtual void SetData(const T& data) = 0;
};

/// Creates one child item for each element of data. `Data` must be a type that can be null, such as a pointer or a Ref.
/// Register the template's instantiation together with the class that derives from it.
template <class Item, class Data> class UiItemContainer : public UIBehaviour {
public:
  /// Calls `initialize` with each new item, and with null for each element that is null.
  virtual void SetData(const std::vector<Data>& list, const Callback<void(Ref<Item>)>& initialize = {}) {
    Clear();
    for (const Data& data : list) initialize(Create(data));
  }

  virtual Ref<Item> Create(const Data& data) {
    if (!data) {
      Logs::LogWarning(Logs::Cat::UI, "UiItemContainer::Initialize - Item null.");
      return {};
    }
    const Ref<Item> item = m_itemList.emplace_back(CreateItem());
    item->GetNode().template Find<IUiItem<Data>>()->SetData(data);
    return item;
  }

  Ref<Item> CreateItem() { return GetWorld().Instantiate(m_itemTemplate, {.m_parent = &GetNode()}); }

  void Clear() {
    for (const Ref<Item>& item : m_itemList) {
      if (!item) continue;
      item->GetNode().SetActive(false);  // otherwise the layout would include it for one more frame
      Destroy(item->GetNode());
    }
  }

  static void Describe(Schema<UiItemContainer>& schema) { schema.template Fields<&UiItemContainer::m_itemTemplate>(); }

protected:
  Ref<Item> m_itemTemplate;
  std::vector<Ref<Item>> m_itemList;  // destroyed items stay in the list as null references
};

/// Raises an event when its list item is selected.
class LayerSelectable : public UIBehaviour, public ISelect {
public:
  Event<Ref<Node>> Selected;
  static void Describe(Schema<LayerSelectable>& schema);

private:
  void WhenEnabled() override;
  bool CanBeSelected() const override { return false; }  // the widget on the same node decides this
  void WhenSelected() override;
  void WhenDeselected() override;

  Ref<Widget> m_selectable;
  bool m_selected = false;  // stays true while the item is inactive
};

/// Interface of components that react to the player's selection. `T` is a pointer or a Ref, which is null if the
/// selected element is of another type.
template <class T> class ILayerSelectionListener {
public:
  virtual ~ILayerSelectionListener() = default;
  virtual void OnSelected(T selected) = 0;
};

/// Collects the selection events of a panel's items. Makes the first item the initial selection of the screen.
class LayerSelectionManager : public UIBehaviour {
public:
  void AddLayerSelection(const Component& item);
  /// Raised only while this component is enabled.
  Event<Ref<Node>> Selected;
  static void Describe(Schema<LayerSelectionManager>& schema);

private:
  void OnSelected(Ref<Node> item);

  Ref<BaseScreen> m_screen;
};

/// An array that grows by a fixed number of elements.
template <class T> class SuperList {
public:
  SuperList(int capacity, int resize) : m_data(size_t(capacity)), m_resize(std::max(resize, 1)) {}

  void Add(T item) {
    if (Count() == Capacity()) m_data.resize(m_data.size() + size_t(m_resize));
    m_data[size_t(++m_index)] = std::move(item);
  }
  /// Accepts any index below Capacity(), not only below Count().
  T& operator[](int index) { return m_data.at(size_t(index)); }
  int Count() const { return m_index + 1; }
  int Capacity() const { return int(m_data.size()); }

private:
  std::vector<T> m_data;
  int m_index = -1;  // index of the last element
  int m_resize;
};

}  // namespace Zanter
