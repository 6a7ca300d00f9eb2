#pragma once
#include "engine/type/FieldReader.h"
#include "engine/type/Schema.h"

namespace Engine {

std::string ReadJson(std::string_view text, const FieldType& type, void* field, const FieldReader::Options& options);
std::string WriteJson(const FieldType& type, const void* field);

/// Reads a class with a Describe, or a list or map, from JSON: `ReadJson(response.m_body, profile)`. Fields that the
/// text doesn't contain stay unchanged. Returns the errors, one on each line; empty on success.
template <class T> std::string ReadJson(std::string_view text, T& to, const FieldReader::Options& options = {}) {
  return ReadJson(text, FieldTypeOf<T>, &to, options);
}

/// Returns JSON that ReadJson can read.
template <class T> std::string WriteJson(const T& from) { return WriteJson(FieldTypeOf<T>, &from); }

}  // namespace Engine
