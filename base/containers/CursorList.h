#pragma once
#include <algorithm>
#include <cstddef>
#include <initializer_list>
#include <vector>

namespace Tessaryn::Utilities::Containers {

/// A list with a current element (the head). Moving the head wraps around at both ends, as when turning menu pages.
template <class T> class CircularList {
public:
  CircularList() = default;
  explicit CircularList(size_t capacity) { _list.reserve(capacity); }
  CircularList(std::initializer_list<T> elements) : _list(elements) {}
  explicit CircularList(std::vector<T> elements) : _list(std::move(elements)) {}

  int Count() const { return int(_list.size()); }
  /// The current element, or a default T if the list is empty.
  T GetCurrent() const { return _currentIndex < _list.size() ? _list[_currentIndex] : T(); }

  void MoveHeadToNext() { _currentIndex = _currentIndex + 1 < _list.size() ? _currentIndex + 1 : 0; }
  void MoveHeadToPrevious() {
    if (!_list.empty()) _currentIndex = (_currentIndex > 0 ? _currentIndex : _list.size()) - 1;
  }

  /// Inserts the element before the head, which stays on its element. In an empty list the new element becomes the
  /// head.
  void AddBeforeHead(T element) {
    Insert(_currentIndex, std::move(element));
    MoveHeadToNext();
  }
  void AddAfterHead(T element) { Insert(_currentIndex + 1, std::move(element)); }
  /// Empties the list but keeps the index of the head, which may then be past the end.
  void Clear() { _list.clear(); }

  /// Returns all elements from first to last, regardless of the head.
  std::vector<T> ToList() const { return _list; }
  std::vector<T> ToArray() const { return _list; }
  explicit operator std::vector<T>() const { return _list; }

private:
  void Insert(size_t index, T element) {
    _list.insert(_list.begin() + ptrdiff_t(std::min(index, _list.size())), std::move(element));
  }

  std::vector<T> _list;
  size_t _currentIndex = 0;
};

}  // namespace Tessaryn::Utilities::Containers
