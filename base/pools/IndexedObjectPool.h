#pragma once
#include "base/pools/IndexedSlots.h"
#include "engine/event/Callback.h"
#include "engine/object/Node.h"

#include <concepts>
#include <memory>
#include <mutex>
#include <string>
#include <type_traits>
#include <vector>

namespace Zanter {
using namespace Engine;

/// The part of an indexed pool that doesn't depend on the type of its objects: sizes, slots and log messages.
class IndexedPoolBase {
public:
  static constexpr int InvalidIndex = -1;
  static constexpr int DefaultReallocAmnount = 10;
  static constexpr int ReallocCountErrorThreshold = 5;

  /// When a pool grows for the fifth time, the warning in the log calls it an error. If this is true, every growth is
  /// called one. Boot sets it from the launch options.
  static inline bool s_StrictPoolValidation = false;

  int Size() const { return m_Slots.Size(); }
  int UsedObjectCount() const { return m_Slots.UsedCount(); }
  const std::string& Name() const { return m_Name; }

protected:
  IndexedPoolBase(int initSize, int reallocAmount, std::string name)
      : m_Name(std::move(name)), m_InitSize(initSize), m_ReallocAmount(reallocAmount) {}

  /// Logs an error about the arguments of the constructor. `text` has a placeholder for the pool's name.
  void LogErroneousValues(std::string_view text) const;
  void LogGrowth();
  void LogUnknownIndex(std::string_view what) const;

  std::string m_Name;
  int m_InitSize, m_ReallocAmount;
  int m_ReallocCount = 0;
  IndexedSlots m_Slots;
  std::recursive_mutex m_Lock;
};

/// A pool of objects that are identified by ids. An id finds its object until that is returned to the pool. Afterwards
/// the id is invalid, even if the object is in use again under another id. The pool grows when no object is free, and
/// reuses the object that was returned first.
///
/// Any thread may create, get and return elements. The callbacks run while the pool is locked, so they must not use the
/// same pool.
template <class T> class IndexedObjectPool : public IndexedPoolBase {
  template <class U> using Held = std::conditional_t<std::derived_from<U, Object>, Ref<U>, U*>;

public:
  /// Scene objects are owned by their scene, all others by the pool.
  using Instance = std::conditional_t<std::derived_from<T, Object>, Ref<T>, std::unique_ptr<T>>;
  using InitObjectInstance = Callback<Instance(int indexInPool)>;
  using InitObjectInstanceWithData = Callback<Instance(int indexInPool, T* data)>;
  using InitObjectInstanceWithTemplate = Callback<Instance(int indexInPool, Node* sceneObject)>;
  using ResetObjectInstance = Callback<void(T& element)>;

  IndexedObjectPool(int size, InitObjectInstance initCallback, ResetObjectInstance resetCallback,
                    int reallocAmount = DefaultReallocAmnount, std::string name = {})
      : IndexedPoolBase(size, reallocAmount, std::move(name)),
        m_InitCallback(std::move(initCallback)),
        m_ResetCallback(std::move(resetCallback)) {
    if (!m_InitCallback) {
      LogErroneousValues(
          "Error in {0} Pool: You initialized your pool with erroneous values. You missed the init callback delegate.");
    }
    Initialize();
  }
  /// The callback receives an example of the object to create. Unless the example is a scene object, it must outlive
  /// the pool.
  IndexedObjectPool(int size, InitObjectInstanceWithData initCallback, T* dataToInstantiate,
                    ResetObjectInstance resetCallback, int reallocAmount = DefaultReallocAmnount, std::string name = {})
      : IndexedPoolBase(size, reallocAmount, std::move(name)),
        m_InitCallback(With(initCallback, dataToInstantiate)),
        m_ResetCallback(std::move(resetCallback)) {
    if (!m_InitCallback) {
      LogErroneousValues(
          "Error in {0} Pool with data: You initialized your pool with erroneous values. You missed the init callback "
          "delegate or didn't provide any data");
    }
    Initialize();
  }
  IndexedObjectPool(int size, InitObjectInstanceWithTemplate initCallback, Node* sceneObject,
                    ResetObjectInstance resetCallback, int reallocAmount = DefaultReallocAmnount,
                    std::string name = {}) requires(!std::same_as<T, Node>)
      : IndexedPoolBase(size, reallocAmount, std::move(name)),
        m_InitCallback(With(initCallback, sceneObject)),
        m_ResetCallback(std::move(resetCallback)) {
    if (!m_InitCallback) {
      LogErroneousValues(
          "Error in {0} Pool with data: You initialized your pool with erroneous values. You missed the init callback "
          "delegate or didn't provide a SceneObject");
    }
    Initialize();
  }

  /// Takes a free object, in the state in which its last reset left it, and returns its id. If none is free and the
  /// pool can't grow, returns -1 and sets `element` to null.
  int CreateElement(T*& element) {
    const std::lock_guard lock(m_Lock);
    element = nullptr;
    if (!m_Slots.HasFree()) [[unlikely]] {
      LogGrowth();
      Grow(m_ReallocAmount);
      if (!m_Slots.HasFree()) return InvalidIndex;
    }
    const auto [id, slot] = m_Slots.Take();
    element = Get(slot);
    return id;
  }
  /// Returns the object with this id, or null if the id isn't in use.
  T* GetElement(int uniqueIndex, bool logErrorOnFailure = true) {
    const std::lock_guard lock(m_Lock);
    const int slot = m_Slots.Find(uniqueIndex);
    if (slot >= 0) [[likely]]
      return Get(slot);
    if (logErrorOnFailure) LogUnknownIndex("get an element with an index larger than the pool's size!");
    return nullptr;
  }
  void ReturnToPool(int uniqueIndex) {
    const std::lock_guard lock(m_Lock);
    const int slot = m_Slots.Find(uniqueIndex);
    if (slot < 0) return LogUnknownIndex("return to the pool an element that's not in the pool!");
    if (T* element = Get(slot)) m_ResetCallback(*element);
    m_Slots.Free(uniqueIndex);
  }
  /// Invalidates all ids. The pool can't be used afterwards.
  void OnDestroying() { m_Slots = {}; }

private:
  template <class Callback, class Example> static InitObjectInstance With(const Callback& callback, Example* example) {
    if (!callback || !example) return {};
    return [callback, example = Held<Example>(example)](int index) { return callback(index, &*example); };
  }

  void Initialize() {
    if (m_InitSize < 1 || !m_ResetCallback) {
      LogErroneousValues(
          "Error in {0} Pool: You initialized your pool with erroneous values. Size was 0, or you missed the reset "
          "callback delegate.");
    }
    if (std::is_abstract_v<T>) {
      LogErroneousValues(
          "Error in {0} Pool: You initialized your pool with an abstract class type. Can't pool classes that can't be "
          "instantiated.");
    }
    Grow(m_InitSize);
  }
  void Grow(int count) {
    if (count <= 0) return;
    m_Array.resize(size_t(Size()) + size_t(count));
    for (int slot = Size(); slot < Size() + count; ++slot) m_Array[size_t(slot)] = m_InitCallback(slot);
    m_Slots.Grow(count);
  }
  T* Get(int slot) const {
    if constexpr (std::derived_from<T, Object>) {
      return m_Array[size_t(slot)].Get();
    } else {
      return m_Array[size_t(slot)].get();
    }
  }

  std::vector<Instance> m_Array;
  InitObjectInstance m_InitCallback;
  ResetObjectInstance m_ResetCallback;
};

}  // namespace Zanter
