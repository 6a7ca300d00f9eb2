#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/events/Handlers.h"
#include "engine/math/Vec3.h"

namespace Engine {
class RectTransform;
}

namespace Zanter {

/// Attaches an element to one of several fixed anchors, or to a movable ("dynamic") one.
class UIAnchorSelector : public UIBehaviour {
public:
  static constexpr int DynamicAnchorSelectedIndex = -1;

  /// Switches to the next fixed anchor. The dynamic anchor follows the last one, and the first one follows the dynamic
  /// one.
  void SwitchAnchor();
  void SetStaticAnchor(int index) { Select(index, m_StaticAnchorRectTransforms.at(size_t(index))); }
  void SetDynamicAnchor() { Select(DynamicAnchorSelectedIndex, m_DynamicAnchorRectTransform); }
  /// The offset is in pixels.
  void MoveDynamicAnchor(Vec3 offset);
  /// Returns "NONE" if no anchor is selected.
  std::string AnchorName() const;
  bool IsDynamicAnchorSelected() const { return m_SelectedAnchorIndex == DynamicAnchorSelectedIndex; }

  static void Describe(Schema<UIAnchorSelector>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void Select(int index, Ref<RectTransform> anchor);

  std::vector<Ref<RectTransform>> m_StaticAnchorRectTransforms;
  Ref<RectTransform> m_DynamicAnchorRectTransform, m_AttachedObjectRectTransform;
  int m_SelectedAnchorIndex = 0;
  Ref<RectTransform> m_SelectedAnchor;
};

/// Moves its element to the screen position at which the main camera sees a scene object.
class FollowObjectUIComponent : public UIBehaviour {
public:
  Ref<Node> m_target;
  bool m_following = true;
  Vec3 m_offset;  // offset from the target in world space

  /// Sets the offset so that the element keeps its current screen position at the target's depth.
  void KeepCurrentPosition();
  static void Describe(Schema<FollowObjectUIComponent>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, -1, -1, 1000); }
  void OnLateUpdate(float deltatime) override;
};

/// Lets the player drag its element. If the element follows an object, it keeps its new offset from the object.
class DragUIComponent : public UIBehaviour, public IPress, public IDrag {
  void WhenPressed(const PointerEvent& event) override;
  void WhenDragged(const PointerEvent& event) override;
  void WhenReleased(const PointerEvent& event) override;

  Vec2 m_cursorOffset;  // offset from the element to the pointer, in pixels
};

}  // namespace Zanter
