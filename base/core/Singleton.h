#pragma once
#include "engine/log/Log.h"
#include "engine/object/Node.h"

namespace Zanter {
using namespace Engine;

/// Base of a component of which there is one: `class Boot : public Singleton<Boot>`, reached through `Boot::Instance`.
/// A second one of the same type removes itself.
template <class T> class Singleton : public Component {
public:
  static inline Ref<T> Instance;
  static bool IsInstantiated() { return bool(Instance); }

protected:
  /// The derived class's work on waking.
  virtual void OnAwake() = 0;

private:
  void WhenWoken() final {
    if (Instance && Instance.Get() != this) {
      Log(LogKind::Warning, "An instance of this singleton '" + Instance->GetNode().Name() +
                                "' already exists. Destroying the new pretender...");
      SetEnabled(false);
      return Destroy(*this);
    }
    Instance = static_cast<T*>(this);
    OnAwake();
  }
};

}  // namespace Zanter

namespace Tessaryn::Core {

/// The simpler kind: whichever component woke last is the instance.
template <class T> class Singleton : public Engine::Component {
public:
  static inline Engine::Ref<T> Instance;
  static bool IsInstatiated() { return bool(Instance); }

protected:
  void WhenWoken() override { Instance = static_cast<T*>(this); }
};

}  // namespace Tessaryn::Core
