#pragma once
#include "engine/log/Log.h"
#include "engine/object/Node.h"

namespace Zanter {
using namespace Engine;

/// Base of a component that exists only once. `class Boot : public Singleton<Boot>` is reached through
/// `Boot::Instance`. A second instance of the same type destroys itself when it wakes up.
template <class T> class Singleton : public Component {
public:
  static inline Ref<T> Instance;
  static bool IsInstantiated() { return bool(Instance); }

protected:
  /// Called when the component wakes up. Derived classes override it in place of WhenWoken.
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

/// A simpler singleton that allows several instances: `Instance` is the one that woke up last.
template <class T> class Singleton : public Engine::Component {
public:
  static inline Engine::Ref<T> Instance;
  static bool IsInstatiated() { return bool(Instance); }

protected:
  void WhenWoken() override { Instance = static_cast<T*>(this); }
};

}  // namespace Tessaryn::Core
