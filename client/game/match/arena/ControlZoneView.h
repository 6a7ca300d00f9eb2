#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/math/Colour.h"

namespace Engine {
class Drawable;
}

namespace Zanter {

class ControlZone;

/// Shows the state of the control zone on the same node: floor and ring have the colour of the owning team and blink
/// while the zone is being captured.
class ControlZoneView : public ZanterBehaviour {
public:
  /// Returns the colour of the zone while no team owns it. Returns grey if the zone has no view.
  static Colour FreeColorOf(const ControlZone& zone);

  /// Returns whether the zone blinks in its current state, and selects the blinking speed for that state.
  bool VerifyBlinkActivationAndAdaptBlinkTimeToState();

  static void Describe(Schema<ControlZoneView>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnStart() override;
  void OnUpdate(float deltatime) override;
  void OnZoneChanged();
  Colour ChooseBaseColor() const;
  Colour ChooseBlinkColor() const;
  void ShowColor(Colour colour);

  Ref<Drawable> m_Floor, m_Ring;
  Colour m_FreeColor{0.5f, 0.5f, 0.5f}, m_ContestedColor = Colour::White;
  // Added to the base colour in the second part of a blink, except while a free zone is captured
  Colour m_BlinkingColorModifier{0.5f, 0.5f, 0.5f};
  bool m_BlinkWhenCapturingAndContested = true;
  // Seconds
  float m_TimeForFullColorWhenFastBlinking = 0.4f, m_TotalFastBlinkTime = 0.8f;
  float m_TimeForFullColorWhenSlowBlinking = 0.6f, m_TotalSlowBlinkTime = 1.2f;

  Ref<ControlZone> m_zone;
  Colour m_CurrentBaseColor, m_BlinkColor;
  float m_CurrentTotalBlinkTime = 0, m_CurrentTimeForFullColorWhenBlinking = 0;
};

}  // namespace Zanter
