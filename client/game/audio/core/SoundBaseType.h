#pragma once
#include "engine/object/Object.h"
#include "engine/sound/SoundId.h"

#include <string>

namespace Tessaryn::Sound {
using namespace Engine;

class SoundEmitter;

/// Base of the handles with which content refers to parts of the sound banks: `{ "ID": "Sword_Swing" }`. A handle is
/// plain data. Its functions do nothing if it has no name, or if the emitter is null or destroyed.
struct SoundBaseType {
  std::string m_ID;  // may be empty

  bool IsValid() const { return !m_ID.empty(); }
  /// Returns the hash of the name, or 0 if it is empty.
  uint32_t GetID() const { return IdOf(m_ID); }

  template <class T> static void Describe(Schema<T>& schema) { schema.template Fields<&SoundBaseType::m_ID>(); }

protected:
  static uint32_t IdOf(std::string_view name) { return name.empty() ? 0 : SoundId(name).Value(); }
};

/// A value of a group: `{ "groupID": "Surface", "ID": "Wood" }`.
struct SoundBaseGroupType : SoundBaseType {
  std::string m_groupID;

  bool IsValid() const { return SoundBaseType::IsValid() && !m_groupID.empty(); }
  uint32_t GetGroupID() const { return IdOf(m_groupID); }

  template <class T> static void Describe(Schema<T>& schema) {
    schema.template Fields<&SoundBaseType::m_ID, &SoundBaseGroupType::m_groupID>();
  }
};

}  // namespace Tessaryn::Sound
