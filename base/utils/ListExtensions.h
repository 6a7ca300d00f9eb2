#pragma once
#include "engine/math/Random.h"

#include <utility>

namespace Zanter {

class ListExtensions {
public:
  /// Puts the list in random order. All orders are equally likely.
  template <class List> static void Shuffle(List& list, Engine::Random& random) {
    for (int n = int(list.size()); n > 1; --n) {
      const int k = random.Int(0, n);
      if (k != n - 1) std::swap(list[size_t(k)], list[size_t(n - 1)]);
    }
  }
};

}  // namespace Zanter
