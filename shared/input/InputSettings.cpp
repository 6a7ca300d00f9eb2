#include "shared/input/InputSettings.h"

#include "engine/type/Schema.h"

namespace Zanter {

void InputSettings::Describe(Schema<InputSettings>& schema) {
  using T = InputSettings;
  schema.Fields<&T::m_UpLSDeadZone, &T::m_DownLSDeadZone, &T::m_RightLSDeadZone, &T::m_LeftLSDeadZone>();
}

}  // namespace Zanter
