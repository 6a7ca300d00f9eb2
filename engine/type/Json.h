#pragma once
#include "engine/type/FieldReader.h"
#include "engine/type/Schema.h"

namespace Engine {

std::string ReadJson(std::string_view text, const FieldType& type, void* field, const FieldReader::Options& options);
std::string WriteJson(const FieldType& type, const void* field);

/// Fills a described class, or a list or map of such, from a text: `ReadJson(answer, profile)`. What the text doesn't
/// mention stays as it is. Gives a line for each error, so nothing when all went well.
template <class T> std::string ReadJson(std::string_view text, T& to, const FieldReader::Options& options = {}) {
  return ReadJson(text, FieldTypeOf<T>, &to, options);
}

/// The text that ReadJson reads back.
template <class T> std::string WriteJson(const T& from) { return WriteJson(FieldTypeOf<T>, &from); }

}  // namespace Engine
