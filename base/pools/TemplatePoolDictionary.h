#pragma once
#include "base/logging/Logs.h"
#include "base/pools/IndexedObjectPool.h"

#include <mutex>
#include <unordered_map>

namespace Zanter {
using namespace Engine;

/// Identifies an object in a TemplatePoolDictionary by its template and its id in the template's pool.
template <class T> class PoolDictionaryHandle {
public:
  PoolDictionaryHandle() = default;
  explicit PoolDictionaryHandle(Ref<T> key, int index = -1) : m_Key(key), m_PoolEntryIndex(index) {}

  Ref<T> Key() const { return m_Key; }
  int PoolEntryIndex() const { return m_PoolEntryIndex; }
  /// Returns whether the handle refers to an object. False if the template has been destroyed.
  bool IsValid() const { return m_Key && m_PoolEntryIndex >= 0; }
  void Reset() { *this = {}; }

private:
  Ref<T> m_Key;
  int m_PoolEntryIndex = -1;
};

/// Keeps an indexed pool for each template, created when the template is first requested. T is a component or a node.
template <class T> class TemplatePoolDictionary {
  using Pool = IndexedObjectPool<T>;

public:
  TemplatePoolDictionary(int poolSize, typename Pool::InitObjectInstanceWithData initCallback,
                         typename Pool::ResetObjectInstance resetCallback,
                         int poolReallocAmount = Pool::DefaultReallocAmnount, std::string name = {})
      : m_DictionaryName(std::move(name)),
        m_InitCallback(std::move(initCallback)),
        m_ResetCallback(std::move(resetCallback)),
        m_InitPoolSize(poolSize),
        m_PoolReallocAmount(poolReallocAmount) {}

  int CreateElement(const Ref<T>& key, T*& element) {
    const std::lock_guard lock(m_Lock);
    return PoolOf(key).CreateElement(element);
  }
  T* GetElement(int uniqueIndex, const Ref<T>& key) {
    const std::lock_guard lock(m_Lock);
    if (Pool* pool = Find(key)) return pool->GetElement(uniqueIndex);
    Logs::LogError(Logs::Cat::GAMEPLAY,
                   "Error in {0} PoolDictionary, you tried to get an instance of an object that was never pool",
                   m_DictionaryName);
    return nullptr;
  }
  void ReturnToPool(const Ref<T>& key, int uniqueIndex) {
    const std::lock_guard lock(m_Lock);
    if (Pool* pool = Find(key)) return pool->ReturnToPool(uniqueIndex);
    Logs::LogError(Logs::Cat::GAMEPLAY,
                   "Error in {0} PoolDictionary, you tried to return an object that was not pooled", m_DictionaryName);
  }
  /// Creates the template's pool before its first use.
  void PoolTemplate(const Ref<T>& key) {
    const std::lock_guard lock(m_Lock);
    PoolOf(key);
  }
  void OnDestroying() { m_PoolDictionary.clear(); }

private:
  Pool* Find(const Ref<T>& key) const {
    const auto found = m_PoolDictionary.find(key.Id());
    return found == m_PoolDictionary.end() ? nullptr : found->second.get();
  }
  Pool& PoolOf(const Ref<T>& key) {
    std::unique_ptr<Pool>& pool = m_PoolDictionary[key.Id()];
    if (!pool) {
      pool = std::make_unique<Pool>(m_InitPoolSize, m_InitCallback, key.Get(), m_ResetCallback, m_PoolReallocAmount,
                                    NodeOf(*key).Name());
    }
    return *pool;
  }
  static const Node& NodeOf(const Node& node) { return node; }
  static const Node& NodeOf(const Component& component) { return component.GetNode(); }

  std::unordered_map<uint64_t, std::unique_ptr<Pool>> m_PoolDictionary;  // the key is the template's id
  std::string m_DictionaryName;
  typename Pool::InitObjectInstanceWithData m_InitCallback;
  typename Pool::ResetObjectInstance m_ResetCallback;
  int m_InitPoolSize, m_PoolReallocAmount;
  std::recursive_mutex m_Lock;
};

}  // namespace Zanter
