#pragma once
#include <functional>
#include <memory>
#include <mutex>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace Zanter {

/// A pool of ready-made objects for code that runs often and shouldn't allocate. The caller owns an object until it is
/// returned; the pool doesn't track objects in use. The pool grows by a fixed step when no object is free, and never
/// shrinks. The object that was returned first is reused first.
///
/// Any thread may get, return and dispose objects.
template <class T> class ObjectPool {
public:
  using CreatePoolInstance = std::function<std::unique_ptr<T>()>;

  /// `ownerName` only appears in the error message. Without a callback, objects are created with T's default
  /// constructor.
  ObjectPool(std::string_view ownerName, int size, CreatePoolInstance callback = {}, int reallocAmount = 10)
      : m_Callback(std::move(callback)), m_ReallocAmount(reallocAmount) {
    if (size <= 0) {
      throw std::out_of_range("size: " + std::to_string(size) + ". The size of the pool must be greater than zero. (" +
                              std::string(ownerName) + ")");
    }
    ExpandPool(size);
  }

  /// Number of objects created so far.
  int Size() const { return m_Size; }

  std::unique_ptr<T> GetFromPool() {
    const std::lock_guard lock(m_Locker);
    if (m_Free == 0) [[unlikely]]
      ExpandPool(m_ReallocAmount > 0 ? m_ReallocAmount : 1);
    --m_Free;
    return std::move(m_Queue[m_First++ & (m_Queue.size() - 1)]);
  }
  void ReturnToPool(std::unique_ptr<T> item) {
    const std::lock_guard lock(m_Locker);
    Enqueue(std::move(item));
  }

  /// Adds `value` new objects.
  void ExpandPool(int value) {
    for (int i = 0; i < value; ++i) Enqueue(Make());
    m_Size += value;
  }
  /// Destroys the free objects. The pool grows again at the next request.
  void Dispose() {
    const std::lock_guard lock(m_Locker);
    m_Queue.clear();
    m_Free = 0;
  }

private:
  std::unique_ptr<T> Make() const {
    if constexpr (std::is_default_constructible_v<T>) {
      if (!m_Callback) return std::make_unique<T>();
    }
    return m_Callback();
  }
  void Enqueue(std::unique_ptr<T> item) {
    if (m_Free == m_Queue.size()) [[unlikely]]
      MakeRoom();
    m_Queue[(m_First + m_Free++) & (m_Queue.size() - 1)] = std::move(item);
  }
  void MakeRoom() {
    std::vector<std::unique_ptr<T>> larger(m_Queue.empty() ? 16 : m_Queue.size() * 2);
    for (size_t i = 0; i < m_Free; ++i) larger[i] = std::move(m_Queue[(m_First + i) & (m_Queue.size() - 1)]);
    m_Queue = std::move(larger);
    m_First = 0;
  }

  CreatePoolInstance m_Callback;
  int m_Size = 0;
  int m_ReallocAmount;
  std::vector<std::unique_ptr<T>> m_Queue;  // a ring buffer; its size is a power of two
  size_t m_First = 0, m_Free = 0;
  std::recursive_mutex m_Locker;
};

}  // namespace Zanter
