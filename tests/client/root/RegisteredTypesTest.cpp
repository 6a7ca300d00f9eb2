#include "base/binding/BaseDataManager.h"
#include "client/root/ClientTypes.h"
#include "engine/app/EngineTypes.h"
#include "engine/type/FieldReader.h"
#include "engine/type/FieldWriter.h"
#include "engine/type/Types.h"
#include "shared/SharedTypes.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace {

std::string Written(const TypeInfo& type, const Object& object) {
  std::string text;
  FieldWriter(text).WriteRecord(type, dynamic_cast<const void*>(&object));
  return text;
}

/// Checks every registered class. Finds fields that can't be read, and names that are used twice.
TEST(RegisteredTypes, EachIsWrittenAndReadBack) {
  AddEngineTypes(g_types);
  Zanter::AddClientTypes(g_types);
  for (const TypeInfo* type : g_types.All()) {
    // These classes need a running client.
    if (type->FindBase(typeid(Velk::Corvale::Loomark::BaseDataManager))) continue;
    const auto object = type->Make<Object>(), again = type->Make<Object>();
    if (!object) continue;  // an interface, or a record that is only part of other classes
    const std::string text = Written(*type, *object);
    const JsonDocument document(text);
    FieldReader reader(document, {.m_refuseUnknown = true});
    reader.ReadFields(document.Root(), *type, dynamic_cast<void*>(again.get()));
    EXPECT_EQ(reader.Errors(), "") << type->Name();
    EXPECT_EQ(Written(*type, *again), text) << type->Name();
  }
}

/// The server skips these names. A name that no client class has any more could hide a mistyped name in a file.
TEST(RegisteredTypes, ServersSkipOnlyWhatTheClientHas) {
  Types client, shared;
  Zanter::AddClientTypes(client);
  Zanter::AddSharedTypes(shared);
  for (const std::string_view name : Zanter::ClientTypeNames()) {
    EXPECT_TRUE(client.Find(name) && !shared.Find(name)) << name;
  }
}

}  // namespace
