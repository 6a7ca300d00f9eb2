#pragma once
#include "client/game/pawn/animation/AnimationEventPresets.h"
#include "shared/match/scripting/PawnSelector.h"

#include <array>

namespace Zanter {

class AnimationEventCommandPreset;

/// A change that can be undone.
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

/// The commands of a preset for one pawn. It is in use from the start of a feedback until that stops.
class EventCommandPreset {
public:
  static constexpr size_t MaxCommandPresetCount = 10;

  /// Adds a command. Does nothing if there is no room left.
  void AddCommand(const SceneObjectCommand& command);
  void DoActions();
  /// Undoes the commands in reverse order, then returns this object to its preset.
  void UndoActions();
  void Reset() { *this = {}; }

private:
  friend class AnimationEventCommandPreset;

  std::array<SceneObjectCommand, MaxCommandPresetCount> m_Commands;
  size_t m_Count = 0;
  AnimationEventCommandPreset* m_Owner = nullptr;  // null: not in use
};

enum class CommandPresetAction : int32_t { HideItem, Invalid };
enum class CommandPresetParameter : int32_t { RightItem, Invalid };

struct CommandPresetData {
  PawnSelector m_CommandPresetTarget;
  CommandPresetAction m_CommandPresetAction = CommandPresetAction::HideItem;
  CommandPresetParameter m_CommandPresetParameter = CommandPresetParameter::RightItem;

  static void Describe(Schema<CommandPresetData>& schema);
};

/// Changes that a feedback makes to its pawn while it lasts, such as hiding the sword that the skater has thrown.
class AnimationEventCommandPreset : public AnimationEventPresetBase {
public:
  static constexpr size_t m_MaxRuntimeCommandPresetCount = 10;

  /// Returns a free set of commands, which is in use until UndoActions. Returns null and logs an error if all are in
  /// use.
  EventCommandPreset* GetCommandPreset(const PawnProto* pawn);
  void ReturnCommandPreset(EventCommandPreset& commands) { commands.Reset(); }

  std::vector<CommandPresetData> m_Commands;

  static void Describe(Schema<AnimationEventCommandPreset>& schema);

private:
  std::array<EventCommandPreset, m_MaxRuntimeCommandPresetCount> m_CommandPresets;
};

}  // namespace Zanter
