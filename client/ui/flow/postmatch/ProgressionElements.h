#pragma once
#include "client/game/online/profile/PlayerSlot.h"
#include "client/game/online/progression/ProgressionCalculator.h"
#include "client/ui/widgets/UIBehaviour.h"

namespace Engine {
class Image;
class Label;
class RectTransform;
class Slider;
class Sprite;
}  // namespace Engine

// Elements of the progress bars for trophy points. A bar is a row with one element for each level, which includes the
// level's first tier, and one element for each further tier.
namespace Zanter {
class ZanterButton;

/// Loads a sprite by its stored path, in the form "content/Resources/Sprites/Icons/archer.png" or
/// "Sprites/Icons/archer". Returns null if not found.
Ref<Sprite> LoadSpriteFromResources(World& world, std::string_view storedPath);

/// Calculates ladder, level and tier from trophy points.
const Progression::ProgressionCalculator& GetProgressionCalculator();
/// Returns null if the player isn't signed in.
const PlayerSlot::ProgressionData* PlayersProgression();
std::string LabelOfLadder(const Progression::Ladder& ladder);
float& ElementWidth(const Component& element);

/// One tier of a progress bar.
class UIProgressionBarItemContainer : public UIBehaviour {
public:
  using ProgressionData = PlayerSlot::ProgressionData;
  static constexpr float FullFillAmount = 1, EmptyFillAmount = 0;

  /// The last tier of a level doesn't show the points at its end, because the next level shows them.
  void Initialize(int32_t tier, int64_t trophyPointsNeeded, bool isLastTier);
  /// Shows the player's current progress, or their progress before the match if an animation follows.
  void InitializeFillAmount(const ProgressionData& data, const Progression::ProgressionStep& step, bool isLevelReached,
                            bool isAnimated);
  /// The tier in progress has a marker with the player's trophy points.
  void SetFillAmount(float value, bool isInProgress, int64_t trophyPoints);

  static void Describe(Schema<UIProgressionBarItemContainer>& schema);

private:
  void InitializeCurrentFillAmount(const ProgressionData& data, const Progression::ProgressionStep& step,
                                   bool isLevelReached);
  void InitializePreviousFillAmount(const ProgressionData& data, const Progression::ProgressionStep& step);
  /// Fills the bar within the player's current level. The player is on `playersTier` and has `trophyPoints`.
  void FillUpTo(int32_t tier, int32_t playersTier, int64_t trophyPoints);

  Ref<Label> m_ItemText, m_TrophyPoints, m_CurrentTrophyPoints;
  // Its fill is a separate node, which stays visible when the slider is deactivated.
  Ref<Slider> m_CurrentTrophyPointsSlider;
};

/// Base class of the element at the start of a level. It shows the level's logo, its trophy points, and what it
/// unlocks.
class UIProgressionLevelContainerBase : public UIBehaviour {
public:
  void Initialize(const Progression::Level& level, int64_t trophyPoints, bool isLevelReached,
                  bool displayUnlockContent);
  void HideTierContainer();

  RectTransform& UnlockImageRect() const;
  Ref<ZanterButton> UnlockButton() const { return m_UnlockButton; }
  Ref<UIProgressionBarItemContainer> TierContainer() const { return m_TierContainer; }
  /// Returns null before Initialize.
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

/// Start of a level in the compact bar. A click on the unlocked item opens the full progression at that item.
class UIProgressionWidgetLevelContainer : public UIProgressionLevelContainerBase {
public:
  void ShowMoreComingSoonText();
  void OpenPopupProgressionWithUnlockData();

  static void Describe(Schema<UIProgressionWidgetLevelContainer>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;

  Ref<Label> m_MoreComingSoon;
};

/// Describes an item that a level unlocks.
class UIProgressionLevelUnlockInformation : public UIBehaviour {
public:
  void Initialize(const UnlockData& unlockData) { SetText(unlockData); }
  void SetText(const UnlockData& unlockData);

  static void Describe(Schema<UIProgressionLevelUnlockInformation>& schema);

private:
  Ref<Label> m_Title, m_Description, m_Class, m_Role;
  Ref<Node> m_ClassRolePanel;
};

/// Start of a level in the full progression. A click on a skater opens their overview.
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
