#include "client/ui/kit/Caption.h"

#include "engine/type/Schema.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"

namespace Zanter {

void Caption::WhenLoaded() {
  if (m_caption && m_line != LocalizationDB::InvalidID) m_caption->LocalizedID = m_line;
}

void Caption::Describe(Schema<Caption>& schema) {
  schema.Fields<&Caption::m_line, &Caption::m_caption>();
  schema.Annotate<&Caption::m_line>(Tessaryn::Localization::TevraIDAttribute());
}

}  // namespace Zanter
