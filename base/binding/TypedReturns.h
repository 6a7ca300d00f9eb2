#pragma once
#include "base/binding/BindingRows.h"

namespace Engine {
class Sprite;
class Texture;
}  // namespace Engine

namespace Velk::Corvale::Loomark {
using namespace Engine;

class LMEventRegister;
class OnEnabledTimer;

/// Base of the interfaces through which binders read from the compiled table. There is one for each type of value.
class ITypedReturn {
protected:
  virtual ~ITypedReturn() = default;
};

struct IBoolReturn : ITypedReturn {
  virtual bool GetBoolValue(const BoundMember&, DynamicData) = 0;
};
struct IColorReturn : ITypedReturn {
  virtual Colour GetColorValue(const BoundMember&, DynamicData) = 0;
};
struct IFloatReturn : ITypedReturn {
  virtual float GetFloatValue(const BoundMember&, DynamicData) = 0;
};
struct IIntReturn : ITypedReturn {
  virtual int32_t GetIntValue(const BoundMember&, DynamicData) = 0;
};
struct IOnEnabledTimerReturn : ITypedReturn {
  virtual Ref<OnEnabledTimer> GetOnEnabledTimerValue(const BoundMember&, DynamicData) = 0;
};
struct ISpriteReturn : ITypedReturn {
  virtual Ref<Sprite> GetSpriteValue(const BoundMember&, DynamicData) = 0;
};
struct IStringReturn : ITypedReturn {
  /// The text belongs to the data manager, so use or copy it immediately.
  virtual std::string_view GetStringValue(const BoundMember&, DynamicData) = 0;
};
struct ITextureReturn : ITypedReturn {
  virtual Ref<Texture> GetTextureValue(const BoundMember&, DynamicData) = 0;
};
struct IObjectReturn : ITypedReturn {
  virtual Ref<Object> GetObjectValue(const BoundMember&, DynamicData) = 0;
};
struct ITransformReturn : ITypedReturn {
  virtual Ref<Node> GetTransformValue(const BoundMember&, DynamicData) = 0;
};
struct ILMEventRegisterReturn : ITypedReturn {
  virtual Ref<LMEventRegister> GetLMEventRegisterValue(const BoundMember&, DynamicData) = 0;
};
struct ILMVoidReturn : ITypedReturn {
  /// Runs the action that the member stands for.
  virtual LMVoid GetLMVoidValue(const BoundMember&, DynamicData) = 0;
};

}  // namespace Velk::Corvale::Loomark
