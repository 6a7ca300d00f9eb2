#pragma once
#include "client/game/audio/presets/SelectableAudio.h"
#include "engine/canvas/widgets/Slider.h"

namespace Zanter {

using namespace Engine;

/// The engine's slider with sounds.
class ZanterSlider : public Slider, public IZanterSelectable {
public:
  Ref<SelectableAudioPreset> GetAudioPreset() const override { return m_audioPreset; }
  static void Describe(Schema<ZanterSlider>& schema);

private:
  void WhenWoken() override;
  void WhenDestroyed() override { m_selectableAudioHandler.Teardown(); }

  Ref<SelectableAudioPreset> m_audioPreset;
  SelectableAudioHandler m_selectableAudioHandler;
};

}  // namespace Zanter
