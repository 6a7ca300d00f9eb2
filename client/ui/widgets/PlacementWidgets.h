#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/events/Handlers.h"

namespace Engine {
class Rect;
}

namespace Zanter {

/// Hangs an element on one of several fixed anchors, or on one that can be moved.
class UIAnchorSelector : public UIBehaviour {
public:
  static constexpr int DynamicAnchorSelectedIndex = -1;

  /// To the next static anchor; after the last to the dynamic one, and from there to the first.
  void SwitchAnchor();
  void SetStaticAnchor(int index) { Select(index, m_StaticAnchorRectTransforms.at(size_t(index))); }
  void SetDynamicAnchor() { Select(DynamicAnchorSelectedIndex, m_DynamicAnchorRectTransform); }
  /// In pixels.
  void MoveDynamicAnchor(Vec3 offset);
  /// "NONE" without one.
  std::string AnchorName() const;
  bool IsDynamicAnchorSelected() const { return m_SelectedAnchorIndex == DynamicAnchorSelectedIndex; }

  static void Describe(Schema<UIAnchorSelector>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void Select(int index, Ref<Rect> anchor);

  std::vector<Ref<Rect>> m_StaticAnchorRectTransforms;
  Ref<Rect> m_DynamicAnchorRectTransform, m_AttachedObjectRectTransform;
  int m_SelectedAnchorIndex = 0;
  Ref<Rect> m_SelectedAnchor;
};

/// Keeps its element where the main camera sees a scene object.
class FollowObjectUIComponent : public UIBehaviour {
public:
  Ref<Node> m_target;
  bool m_following = true;
  Vec3 m_offset;  // from the target, in the world

  /// Changes the offset so that the element stays where it stands now, as far ahead as the target.
  void KeepPresentPlace();
  static void Describe(Schema<FollowObjectUIComponent>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, -1, -1, 1000); }
  void OnLateUpdate(float deltatime) override;
};

/// Lets the player drag its element. One that follows an object does so from its new place afterwards.
class DragUIComponent : public UIBehaviour, public IPress, public IDrag {
  void WhenPressed(const PointerEvent& event) override;
  void WhenDragged(const PointerEvent& event) override;
  void WhenReleased(const PointerEvent& event) override;

  Vec2 m_cursorOffset;  // from the element to the pointer, in pixels
};

}  // namespace Zanter
