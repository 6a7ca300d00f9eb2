#pragma once
#include "client/game/online/profile/PlayerSlot.h"
#include "client/game/online/progression/ProgressionCalculator.h"
#include "client/ui/widgets/UIBehaviour.h"

namespace Engine {
class Image;
class Label;
class Rect;
class Slider;
class Sprite;
}  // namespace Engine

// What bars of trophy points are put together from: side by side, an element for each level, which holds its first
// tier, and one for each further tier.
namespace Zanter {
class ZanterButton;

/// Loads the sprite that "content/Resources/Sprites/Icons/archer.png" or "Sprites/Icons/archer" names. Null if there is
/// none.
Ref<Sprite> LoadSpriteFromResources(World& world, std::string_view storedPath);

/// One tier.
class UIProgressionBarItemContainer : public UIBehaviour {
public:
  using ProgressionData = PlayerSlot::ProgressionData;
  static constexpr float FullFillAmount = 1, EmptyFillAmount = 0;

  /// A level's last tier doesn't tell the points at its end: the next level does.
  void Initialize(int32_t tier, int64_t trophyPointsNeeded, bool isLastTier);
  /// As the player stands now; for an animation, as he stood before the match.
  void InitializeFillAmount(const ProgressionData& data, const Progression::ProgressionStep& step, bool isLevelReached,
                            bool isAnimated);
  /// The tier in progress has a mark with the player's points.
  void SetFillAmount(float value, bool isInProgress, int64_t trophyPoints);

  static void Describe(Schema<UIProgressionBarItemContainer>& schema);

private:
  void InitializeCurrentFillAmount(const ProgressionData& data, const Progression::ProgressionStep& step,
                                   bool isLevelReached);
  void InitializePreviousFillAmount(const ProgressionData& data, const Progression::ProgressionStep& step);
  /// Within the player's level: he is on `playersTier`, with so many points.
  void FillUpTo(int32_t tier, int32_t playersTier, int64_t trophyPoints);

  Ref<Label> m_ItemText, m_TrophyPoints, m_CurrentTrophyPoints;
  Ref<Slider> m_CurrentTrophyPointsSlider;  // its fill stands beside it, and stays when it is switched off
};

/// The beginning of a level: its logo, its points, and what it unlocks.
class UIProgressionLevelContainerBase : public UIBehaviour {
public:
  void Initialize(const Progression::Level& level, int64_t trophyPoints, bool isLevelReached,
                  bool displayUnlockContent);
  void HideTierContainer();

  Rect& UnlockImageRect() const;
  Ref<ZanterButton> UnlockButton() const { return m_UnlockButton; }
  Ref<UIProgressionBarItemContainer> TierContainer() const { return m_TierContainer; }
  /// None before Initialize.
  const Zanter::UnlockData* UnlockData() const { return m_UnlockData; }
  bool HasUnlock() const { return m_UnlockData->m_Type != Zanter::UnlockData::UnlockType::None; }

  static void Describe(Schema<UIProgressionLevelContainerBase>& schema);

protected:
  void OnDestroying() override;

private:
  Ref<Label> m_TrophyPoints;
  Ref<Image> m_ItemImage, m_UnlockImage;
  Ref<ZanterButton> m_UnlockButton;
  Ref<Node> m_LockIcon;
  Ref<UIProgressionBarItemContainer> m_TierContainer;
  const Zanter::UnlockData* m_UnlockData = nullptr;
};

/// In the compact bar. A click on its unlock shows that in the whole progression.
class UIProgressionWidgetLevelContainer : public UIProgressionLevelContainerBase {
public:
  void ShowMoreComingSoonText();
  void OpenPopupProgressionWithUnlockData();

  static void Describe(Schema<UIProgressionWidgetLevelContainer>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;

  Ref<Label> m_MoreComingSoon;
};

/// Tells what an unlock is.
class UIProgressionLevelUnlockInformation : public UIBehaviour {
public:
  void Initialize(const UnlockData& unlockData) { SetText(unlockData); }
  void SetText(const UnlockData& unlockData);

  static void Describe(Schema<UIProgressionLevelUnlockInformation>& schema);

private:
  Ref<Label> m_Title, m_Description, m_Class, m_Role;
  Ref<Node> m_ClassRolePanel;
};

/// In the whole progression. A click on a skater opens his overview.
class UIProgressionPopupLevelContainer : public UIProgressionLevelContainerBase {
public:
  void Initialize(const Progression::Level& level, int64_t trophyPoints, bool isLevelReached);
  void OpenHeroOverviewWithSelectedCharacter();

  static void Describe(Schema<UIProgressionPopupLevelContainer>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;

  Ref<UIProgressionLevelUnlockInformation> m_UnlockInformation;
  Ref<ZanterButton> m_InfoButton;
};

}  // namespace Zanter
