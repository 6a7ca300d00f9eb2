#pragma once
#include "client/ui/flow/screens/BaseScreen.h"
#include "engine/world/Routine.h"

namespace Engine {
class Image;
class Label;
}  // namespace Engine

namespace Zanter {

class UnlockCelebrationTemplate;

/// Celebrates a newly unlocked skater or skin. `info` is a `Ref<UnlockCelebrationTemplate>`.
class ScreenGenericUnlockReward : public BaseScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;

  static void Describe(Schema<ScreenGenericUnlockReward>& schema);

private:
  bool BackInternal() override { return false; }
  void InitializeTexts();
  void InitializeSprites();

  Ref<Image> m_UnlockPortrait, m_UnlockArchetypeIcon;
  Ref<Label> m_UnlockName, m_UnlockDescription, m_CallToAction;
  Ref<UnlockCelebrationTemplate> m_UnlockCelebrationData;
};

}  // namespace Zanter
