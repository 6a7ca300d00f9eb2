#pragma once
#include "engine/content/Content.h"

namespace Engine {

class Content::Loading {
public:
  explicit Loading(Content& content) : m_content(content) { ++m_content.m_loading; }
  Loading(const Loading&) = delete;
  ~Loading();

private:
  Content& m_content;
};

}  // namespace Engine
