#include "engine/object/Object.h"

#include <cstdio>
#include <cstdlib>
#include <stdexcept>
#include <string>
#include <vector>

namespace Engine {
namespace {

/// Assigns slots of g_generations. The slot that was freed last is reused first, so that only a few pages of the array
/// are used.
struct Slots {
  std::vector<uint32_t> m_free;
  uint32_t m_next = 1;

  uint32_t Take() {
    if (m_free.empty()) {
      if (m_next == MaxObjects) {
        std::fputs("more than a million objects are alive\n", stderr);
        std::abort();
      }
      return m_next++;
    }
    const uint32_t slot = m_free.back();
    m_free.pop_back();
    return slot;
  }
};

/// Never destroyed, as static objects free their slots when the process ends.
Slots& AllSlots() {
  static Slots& slots = *new Slots;
  return slots;
}

}  // namespace

Object::Object() : m_slot(AllSlots().Take()), m_generation(++g_generations[m_slot]) {}

Object::~Object() {
  Invalidate(*this);
  AllSlots().m_free.push_back(m_slot);
}

void Invalidate(const Object& object) {
  if (g_generations[object.m_slot] == object.m_generation) ++g_generations[object.m_slot];
}

size_t CountObjects() { return AllSlots().m_next - 1 - AllSlots().m_free.size(); }

void ThrowEmptyRef(const char* function) {
  // `function` is "T* Engine::Ref<T>::operator->() const [with T = Zanter::Door]".
  std::string_view type = function;
  const size_t from = type.rfind("T = ");
  type = from == type.npos ? "object" : type.substr(from + 4, type.rfind(']') - from - 4);
  throw std::logic_error("used an empty Ref<" + std::string(type) + ">");
}

}  // namespace Engine
