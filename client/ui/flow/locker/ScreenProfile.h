#pragma once
#include "client/ui/flow/screens/BaseScreen.h"

namespace Zanter {

class UiSponsorCard;

class ScreenProfile : public BaseScreen {
public:
  static constexpr int EQUIPPED_SPONSOR_MAX = 3;

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  static void Describe(Schema<ScreenProfile>& schema);

private:
  bool BackInternal() override;
  void CreateDisplay();

  Ref<UiSponsorCard> m_sponsorCardTemplate;
  Ref<Node> m_sponsorCardContainer;
};

}  // namespace Zanter
