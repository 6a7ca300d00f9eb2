#pragma once
#include "client/ui_toolkit/kit/Plate.h"
#include "client/ui_toolkit/widgets/UIBehaviour.h"
#include "engine/canvas/text/Label.h"

namespace Zanter {

/// The player's level, his trophy points, and how far they have come through the level's tiers.
class UIProgressionWidget : public UIBehaviour {
public:
  /// Animated, the bar runs up from where it stood before the last match.
  void Initialize(bool isAnimated);
  static void Describe(Schema<UIProgressionWidget>& schema);

private:
  Routine RunUp(float from, float to);
  Ref<Label> m_ladder, m_level, m_points;
  Ref<Plate> m_track, m_fill;
};

}  // namespace Zanter
