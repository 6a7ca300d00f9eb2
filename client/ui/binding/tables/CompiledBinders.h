/*
 * Answers typed requests for bound values through a single lookup. A getter names its type and
 * calls Row, which reads the row for the member and data and unboxes the result. The types without
 * a lookup return an empty value at once. A derived class can override such a getter and call Row
 * itself, as GalleryBinders does.
 */
#pragma once
#include "base/binding/EventBinders.h"
#include "client/game/ui_toolkit/binders/LibraryBindTypes.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// Returns the values of bound members to the binders. Each function finds the row of the binding by its id
/// (BindingRows). Timers, textures, objects, nodes, events, fonts and vectors return default values, because no screen
/// of the game binds them.
class CompiledBinders : public ICompiledBinder,
                        public IBoolReturn,
                        public IColorReturn,
                        public IFloatReturn,
                        public IIntReturn,
                        public IOnEnabledTimerReturn,
                        public ISpriteReturn,
                        public IStringReturn,
                        public ITextureReturn,
                        public IObjectReturn,
                        public ITransformReturn,
                        public ILMEventRegisterReturn,
                        public ILMVoidReturn,
                        public Orvix::IFontAssetReturn,
                        public Orvix::IVector2Return {
public:
  using Slot = const BoundMember&;

  // The getters in this group differ only in the type they give to Row, which has to match the
  // value the row yields.
  bool GetBoolValue(Slot member, DynamicData data) override { return Row<bool>(member, data); }
  Colour GetColorValue(Slot member, DynamicData data) override { return Row<Colour>(member, data); }
  float GetFloatValue(Slot member, DynamicData data) override { return Row<float>(member, data); }
  int32_t GetIntValue(Slot member, DynamicData data) override { return Row<int32_t>(member, data); }
  Ref<Sprite> GetSpriteValue(Slot member, DynamicData data) override { return Row<Ref<Sprite>>(member, data); }
  // The result is a view and owns no characters, so their owner has to outlive the caller's use of
  // it.
  std::string_view GetStringValue(Slot member, DynamicData data) override {
    return Row<std::string_view>(member, data);
  }
  // Methods that act instead of returning a value, such as GalleryDataManager::AddPoint, have this
  // return type and take the same path as values.
  LMVoid GetLMVoidValue(Slot member, DynamicData data) override { return Row<LMVoid>(member, data); }

  Ref<OnEnabledTimer> GetOnEnabledTimerValue(Slot, DynamicData) override { return {}; }
  Ref<Texture> GetTextureValue(Slot, DynamicData) override { return {}; }
  Ref<Object> GetObjectValue(Slot, DynamicData) override { return {}; }
  Ref<Node> GetTransformValue(Slot, DynamicData) override { return {}; }
  Ref<LMEventRegister> GetLMEventRegisterValue(Slot, DynamicData) override { return {}; }
  Ref<Font> GetFontAssetValue(Slot, DynamicData) override { return {}; }
  Vec2 GetVector2Value(Slot, DynamicData) override { return {}; }

protected:
  // T is used twice, to tell Read which type is wanted and to unbox the result, so the two can't
  // disagree. The function is static because the lookup needs no state from the binder.
  template <class T> static T Row(Slot member, DynamicData data) {
    return Unbox<T>(BindingRows::Read(SuperType::Create<T>(), member, data));
  }
};

}  // namespace Velk::Corvale::Loomark
