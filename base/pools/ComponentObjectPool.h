#pragma once
#include "base/logging/Logs.h"
#include "engine/object/Node.h"
#include "engine/world/World.h"

#include <algorithm>
#include <deque>
#include <mutex>

namespace Zanter {
using namespace Engine;

/// A pool of copies of a template, for objects that often appear and disappear, such as markers. Free instances are
/// inactive, below the pool's own node (the foster parent), which survives scene changes. The instance that was
/// returned first is reused first.
template <class T> class ComponentObjectPool {
public:
  /// Creates the first instances. When none is free, `reallocAmount` more are created. If `activateOnGet` is false, the
  /// caller of GetFromPool has to activate the instance.
  ComponentObjectPool(World& world, std::string_view ownerName, int size, Ref<T> original, int reallocAmount = 10,
                      bool activateOnGet = true)
      : m_World(world),
        m_FosterParent(world.Create(Format("{0} Pool FosterParent", ownerName))),
        m_PooledObject(original),
        m_ReallocAmount(reallocAmount),
        m_ActivateOnGet(activateOnGet) {
    if (size <= 0) Logs::LogError(Logs::Cat::GAMEPLAY, "The size of the pool must be greater than zero.");
    m_FosterParent->KeepAcrossScenes();
    ExpandPool(size);
  }
  ComponentObjectPool(const ComponentObjectPool&) = delete;
  ~ComponentObjectPool() { Dispose(); }

  /// Number of instances created so far.
  int Size() const { return m_Size; }

  /// Attaches a free instance to `parent`. The instance keeps its world position.
  Ref<T> GetFromPool(Node& parent) {
    const std::lock_guard lock(m_Locker);
    if (m_Queue.empty()) ExpandPool(std::max(m_ReallocAmount, 1));
    const Ref<T> instance = m_Queue.front();
    m_Queue.pop_front();
    instance->GetNode().SetParent(parent);
    instance->GetNode().SetActive(m_ActivateOnGet);
    return instance;
  }
  void ReturnToPool(Ref<T> instance) {
    const std::lock_guard lock(m_Locker);
    if (!instance) {
      return Logs::LogWarning(Logs::Cat::SYSTEM,
                              "ComponentPool - Trying to return an object to the pool but the object is null. This "
                              "probably means that the object was previously destroyed, it will be ignored.");
    }
    instance->GetNode().SetActive(false);
    instance->GetNode().SetParent(*m_FosterParent);
    m_Queue.push_back(instance);
  }
  void ExpandPool(int value) {
    for (int i = 0; i < value; ++i) {
      m_Queue.push_back(m_World.Instantiate(m_PooledObject, {.m_parent = m_FosterParent}));
      m_Queue.back()->GetNode().SetActive(false);
      ++m_Size;
    }
  }
  /// Destroys the free instances. Those in use stay alive, but can't be returned any more. If `disposing` is false,
  /// destroys nothing and only resets the size and the growth step.
  void Dispose(bool disposing = true) {
    if (!m_FosterParent) return;
    m_Size = m_ReallocAmount = 0;
    if (!disposing) return;
    Destroy(*m_FosterParent);
    m_Queue.clear();
  }

private:
  World& m_World;
  Ref<Node> m_FosterParent;
  Ref<T> m_PooledObject;
  std::deque<Ref<T>> m_Queue;
  int m_Size = 0;
  int m_ReallocAmount;
  bool m_ActivateOnGet;
  std::recursive_mutex m_Locker;
};

}  // namespace Zanter
