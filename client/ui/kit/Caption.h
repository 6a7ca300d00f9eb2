#pragma once
#include "engine/object/Component.h"

namespace Tessaryn::Localization {
class LocalizedUIText;
}

namespace Zanter {

using namespace Engine;

/// Sets the text of a template's label. A screen's file needs only one entry for it: `{ "type": "Caption", "line": 151
/// }`.
class Caption : public Component {
public:
  static void Describe(Schema<Caption>& schema);

private:
  void WhenLoaded() override;

  int32_t m_line = -1;  // localization key
  Ref<Tessaryn::Localization::LocalizedUIText> m_caption;
};

}  // namespace Zanter
