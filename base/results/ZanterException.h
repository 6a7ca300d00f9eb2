#pragma once
#include "base/results/ZanterResult.h"

#include <stdexcept>

namespace Zanter {

/// An exception with a ZanterResult. If it is thrown with std::throw_with_nested, it keeps its cause.
class ZanterException : public std::runtime_error {
public:
  explicit ZanterException(const ZanterResult& result) : std::runtime_error(result.ToString()), m_result(result) {}

  const ZanterResult& Result() const { return m_result; }

private:
  ZanterResult m_result;
};

}  // namespace Zanter
