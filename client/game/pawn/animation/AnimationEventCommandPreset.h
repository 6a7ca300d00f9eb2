#pragma once
#include "client/game/pawn/animation/AnimationEventPresets.h"
#include "shared/match/scripting/PawnSelector.h"

#include <array>

namespace Zanter {

class AnimationEventCommandPreset;

/// A change that can be taken back.
class ICommand {
public:
  virtual void DoAction() = 0;
  virtual void UndoAction() = 0;

protected:
  ~ICommand() = default;
};

class SceneObjectCommand final : public ICommand {
public:
  enum class SceneObjectAction : int32_t { Hide, Invalid };

  SceneObjectCommand() = default;
  SceneObjectCommand(Ref<Node> object, SceneObjectAction action) : m_Object(object), m_Action(action) {}
  void DoAction() override { Show(false); }
  void UndoAction() override { Show(true); }

private:
  void Show(bool isShown) const;

  Ref<Node> m_Object;
  SceneObjectAction m_Action = SceneObjectAction::Invalid;
};

/// The commands of a preset for one pawn, from the start of a feedback until it stops.
class EventCommandPreset {
public:
  static constexpr size_t MaxCommandPresetCount = 10;

  /// Ignored when it is full.
  void AddCommand(const SceneObjectCommand& command);
  void DoActions();
  /// From the last to the first; then it goes back to its preset.
  void UndoActions();
  void Reset() { *this = {}; }

private:
  friend class AnimationEventCommandPreset;

  std::array<SceneObjectCommand, MaxCommandPresetCount> m_Commands;
  size_t m_Count = 0;
  AnimationEventCommandPreset* m_Owner = nullptr;  // none: free
};

enum class CommandPresetAction : int32_t { HideItem, Invalid };
enum class CommandPresetParameter : int32_t { RightItem, Invalid };

struct CommandPresetData {
  PawnSelector m_CommandPresetTarget;
  CommandPresetAction m_CommandPresetAction = CommandPresetAction::HideItem;
  CommandPresetParameter m_CommandPresetParameter = CommandPresetParameter::RightItem;

  static void Describe(Schema<CommandPresetData>& schema);
};

/// What a feedback does to its pawn while it lasts, such as hiding the sword that he has thrown.
class AnimationEventCommandPreset : public AnimationEventPresetBase {
public:
  static constexpr size_t m_MaxRuntimeCommandPresetCount = 10;

  /// Lends a set until its actions are undone. None, and an error line, when all are lent.
  EventCommandPreset* GetCommandPreset(const PawnProto* pawn);
  void ReturnCommandPreset(EventCommandPreset& commands) { commands.Reset(); }

  std::vector<CommandPresetData> m_Commands;

  static void Describe(Schema<AnimationEventCommandPreset>& schema);

private:
  std::array<EventCommandPreset, m_MaxRuntimeCommandPresetCount> m_CommandPresets;
};

}  // namespace Zanter
