#pragma once
#include "engine/type/Schema.h"

namespace Zanter {

enum class TelegraphType : int32_t { Invalid, Sphere, Box };
/// Whether an area is harmful, neutral or helpful to the local player.
enum class TelegraphPerspective : int32_t { Negative, Neutral, Positive };

/// How an area effect is displayed on the ground. Times are in seconds.
struct TelegraphData {
  enum class Visibility : int32_t { Show, Hide };
  enum class EffectType : int32_t { Damage, Heal };

  TelegraphType m_TelegraphType = TelegraphType::Sphere;
  EffectType m_TelegraphEffectType = EffectType::Damage;
  Visibility m_NegativeVisibility = Visibility::Show, m_NeutralVisibility = Visibility::Show,
             m_PositiveVisibility = Visibility::Show;
  bool m_StopWhenTriggered = false;
  float m_DelayBeforeTelegraph = 0, m_TelegraphDuration = 1;

  Visibility GetVisibilityForPerspective(TelegraphPerspective perspective) const {
    switch (perspective) {
      case TelegraphPerspective::Negative: return m_NegativeVisibility;
      case TelegraphPerspective::Neutral: return m_NeutralVisibility;
      case TelegraphPerspective::Positive: return m_PositiveVisibility;
    }
    return Visibility::Hide;
  }

  static void Describe(Engine::Schema<TelegraphData>& schema) {
    using T = TelegraphData;
    schema.Fields<&T::m_TelegraphType, &T::m_TelegraphEffectType, &T::m_NegativeVisibility, &T::m_NeutralVisibility,
                  &T::m_PositiveVisibility, &T::m_StopWhenTriggered, &T::m_DelayBeforeTelegraph,
                  &T::m_TelegraphDuration>();
  }
};

}  // namespace Zanter
