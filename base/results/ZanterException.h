#pragma once
#include "base/results/ZanterResult.h"

#include <stdexcept>

namespace Zanter {

/// For failures that unwind the stack. Thrown with std::throw_with_nested, it keeps its cause.
class ZanterException : public std::runtime_error {
public:
  explicit ZanterException(const ZanterResult& result) : std::runtime_error(result.ToString()), m_result(result) {}

  const ZanterResult& Result() const { return m_result; }

private:
  ZanterResult m_result;
};

}  // namespace Zanter
