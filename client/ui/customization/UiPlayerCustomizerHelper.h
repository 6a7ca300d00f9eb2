#pragma once
#include "base/core/ZanterBehaviour.h"
#include "shared/customization/PresetLoader.h"

#include <array>
#include <map>

namespace Engine {
class Animator;
struct AnimationState;
}  // namespace Engine

namespace Zanter {

class UIControllerInventory;

/// Dresses a skater in the menus. The parts aren't merged into one mesh, so that each slot can change separately: the
/// body and each part have their own skeleton and animator, which all copy the main animator.
class UiPlayerCustomizerHelper : public ZanterBehaviour {
public:
  using BundleIds = std::map<Presets, std::string>;

  /// If `inventoryController` is null, the skater gets a random body and the default parts.
  void Initialize(UIControllerInventory* inventoryController);
  void ChangeBodyType(BodyType type);
  /// Shows the items that the player has equipped.
  void ReinitializeCustomization(bool hideUntilLoaded);
  /// Shows the given bundles. If they include a full outfit, it replaces all other parts. Otherwise the slots without a
  /// bundle show the player's equipped items.
  void UpdatePresetVisual(const BundleIds& bundleIds);

  /// Null loads the default parts of the slot.
  void LoadPreset(Ref<Preset> preset, Presets slot);
  void UnloadPreset(Presets slot);

  /// Returns whether all parts are loaded and shown.
  bool IsVisible() const { return m_visible; }
  void ShowBody();
  /// Lets the next update call ShowBody as soon as all slots are loaded. Use SetBodyActive to hide the skater.
  void HideBody() { m_visible = false; }
  void SetBodyActive(bool active);
  void SyncAnimationPlayback();
  /// Copies the main animator's local position and rotation to a model. If its local height is positive, negates that
  /// first.
  void SetTransformOffset(Node& model) const;
  /// Rotates the model slowly. Call this in each frame.
  void RotateModel();

  static void Describe(Schema<UiPlayerCustomizerHelper>& schema);

private:
  static constexpr std::array m_presetTypes{Presets::Head, Presets::Body, Presets::Hands, Presets::Feet, Presets::Full};
  static constexpr auto SeparateSlots = std::span(m_presetTypes).first<4>();

  /// The preset that a slot shows or is loading.
  class PresetData {
  public:
    PresetData(UiPlayerCustomizerHelper& helper, Presets slot);
    void Load(const std::string& bundleId);
    void Unload();
    void Shutdown();
    bool IsLoaded() const { return m_isLoaded; }

  private:
    void OnPartsLoaded();

    UiPlayerCustomizerHelper& m_helper;
    const Presets m_presetType;
    std::string m_bundleId;
    bool m_isLoaded = false;
    PresetLoader m_presetLoader;
  };

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void OnUpdate(float deltatime) override;
  PresetData& DataOf(Presets slot) const { return *m_presetData[size_t(slot)]; }
  bool IsAwake() const { return !m_presetContainer.empty(); }
  std::string EquippedBundleId(Presets slot) const;

  Ref<Animator> m_mainAnimator;
  UIControllerInventory* m_inventoryController = nullptr;  // owned by the UI manager, which outlives the menu scene
  std::array<std::unique_ptr<PresetData>, m_presetTypes.size()> m_presetData;
  std::map<Presets, Ref<Node>> m_presetContainer;
  Ref<Node> m_body;
  BodyType m_currentBodyType = BodyType::AverageMale;
  bool m_visible = false, m_isUsingFullBody = false;
};

}  // namespace Zanter
