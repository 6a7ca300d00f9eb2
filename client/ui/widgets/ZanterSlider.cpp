#include "client/ui/widgets/ZanterSlider.h"

#include "engine/type/Schema.h"

namespace Zanter {

void ZanterSlider::WhenWoken() {
  Slider::WhenWoken();
  m_selectableAudioHandler.Initialize(this);
}

void ZanterSlider::Describe(Schema<ZanterSlider>& schema) { schema.Fields<&ZanterSlider::m_audioPreset>(); }

}  // namespace Zanter
