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

/// Dresses a skater of the menus. Nothing is baked, so that one slot can change by itself: the bare body and each part
/// have a skeleton and an animator of their own, which all play what the main animator plays.
class UiPlayerCustomizerHelper : public ZanterBehaviour {
public:
  using BundleIds = std::map<Presets, std::string>;

  /// Without a controller the skater gets a random body and the default parts.
  void Initialize(UIControllerInventory* inventoryController);
  void ChangeBodyType(BodyType type);
  /// Shows what the player wears.
  void ReinitializeCustomization(bool hideUntilLoaded);
  /// Shows those bundles, and the player's own in the other slots.
  void UpdatePresetVisual(const BundleIds& bundleIds);

  /// None gives the slot its default parts.
  void LoadPreset(Ref<Preset> preset, Presets slot);
  void UnloadPreset(Presets slot);

  void ShowBody();
  /// Lasts only while a slot is loading.
  void HideBody() { m_visible = false; }
  void SetBodyActive(bool active);
  void SyncAnimationPlayback();
  /// Puts a model where the main animator stands.
  void SetTransformOffset(Node& model) const;
  /// A slow turn, for this frame.
  void RotateModel();

  static void Describe(Schema<UiPlayerCustomizerHelper>& schema);

private:
  static constexpr std::array m_presetTypes{Presets::Head, Presets::Body, Presets::Hands, Presets::Feet, Presets::Full};
  static constexpr auto SeparateSlots = std::span(m_presetTypes).first<4>();

  /// What one slot shows or is loading.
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
  std::string OwnBundleId(Presets slot) const;

  Ref<Animator> m_mainAnimator;
  UIControllerInventory* m_inventoryController = nullptr;  // the UI manager's, which outlasts the menu scene
  std::array<std::unique_ptr<PresetData>, m_presetTypes.size()> m_presetData;
  std::map<Presets, Ref<Node>> m_presetContainer;
  Ref<Node> m_body;
  BodyType m_currentBodyType = BodyType::AverageMale;
  bool m_visible = false, m_isUsingFullBody = false;
};

}  // namespace Zanter
