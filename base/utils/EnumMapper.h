#pragma once
#include "engine/content/Asset.h"
#include "engine/log/Log.h"
#include "engine/type/Schema.h"

#include <algorithm>
#include <map>
#include <vector>

namespace Zanter {
using namespace Engine;

/// An asset that holds one value for each enumerator. When the enumeration changes, the next load adds an empty entry
/// for each new enumerator and removes the entries of those that were deleted:
///
///     class ZoneColours : public EnumMapper<ZoneState, Colour> {};
template <class T, class U> class EnumMapper : public Asset {
public:
  const U& operator[](T key) const { return m_Mapping.at(key); }

  void UpdateFromEnum() {
    const EnumNames& values = EnumNamesOf<T>();
    m_SerializedU.resize(m_SerializedT.size());
    for (size_t i = m_SerializedT.size(); i-- > 0;) {
      if (!values.NameOf(int64_t(m_SerializedT[i])).empty()) continue;
      m_SerializedT.erase(m_SerializedT.begin() + ptrdiff_t(i));
      m_SerializedU.erase(m_SerializedU.begin() + ptrdiff_t(i));
    }
    size_t index = 0;
    for (const EnumNames::Entry& value : values) {
      const T key = T(value.m_value);
      if (std::find(m_SerializedT.begin(), m_SerializedT.end(), key) == m_SerializedT.end()) {
        m_SerializedT.insert(m_SerializedT.begin() + ptrdiff_t(std::min(index, m_SerializedT.size())), key);
        m_SerializedU.insert(m_SerializedU.begin() + ptrdiff_t(std::min(index, m_SerializedU.size())), U());
      }
      ++index;
    }
  }

  static void Describe(Schema<EnumMapper>& schema) {
    schema.template Fields<&EnumMapper::m_SerializedT, &EnumMapper::m_SerializedU>();
  }

private:
  void WhenLoaded() override {
    UpdateFromEnum();
    m_Mapping.clear();
    for (size_t i = 0; i < m_SerializedT.size(); ++i) {
      if (m_Mapping.emplace(m_SerializedT[i], m_SerializedU[i]).second) continue;
      Log(LogKind::Error, "EnumMapper Exception in EnumMapper<" + TypeName<T>() + "," + TypeName<U>() + ">");
      Log(LogKind::Error, Path() + " has two entries for " + std::string(NameOf(m_SerializedT[i])));
      return;
    }
  }

  // m_SerializedU[i] is the value for the enumerator m_SerializedT[i].
  std::vector<T> m_SerializedT;
  std::vector<U> m_SerializedU;
  std::map<T, U> m_Mapping;
};

}  // namespace Zanter
