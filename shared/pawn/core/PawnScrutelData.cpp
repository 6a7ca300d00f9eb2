/*
 * Builds the names of a pawn's recorder tracks and writes its position, swipe points and latest
 * command to two of them. Initialize must come first, because it sets the pawn that the recording
 * methods read and creates the states that they update. Each recording fills a temporary property
 * vector and hands it to the state of its track.
 */
#include "shared/pawn/core/PawnScrutelData.h"

#include "base/debug/DebugOptions.h"

namespace Zanter {
namespace {

using Scrutel::PropertyVector;
using Scrutel::ScrutelManager;

void AddComponents(const PropertyVector& properties, const std::string& name, Vec2 value) {
  properties.AddProperty(name + "X", value.x);
  properties.AddProperty(name + "Y", value.y);
}
// Passes x and y on to the Vec2 overload, so "Position_" yields "Position_X", "Position_Y" and
// "Position_Z".
void AddComponents(const PropertyVector& properties, const std::string& name, Vec3 value) {
  AddComponents(properties, name, Vec2{value.x, value.y});
  properties.AddProperty(name + "Z", value.z);
}

}  // namespace

void PawnProto::ScrutelData::Initialize(const PawnProto& ownerPawn) {
  m_OwnerPawn = &ownerPawn;
  // A player named Ann with network id 7 becomes "Player_7(Ann)", and her pawn track
  // "Player_7(Ann)::Pawn". The prefix stays as it is if the pawn later switches between bot and
  // player.
  OwnerName = Format("{0}_{1}({2})", ownerPawn.IsBot() ? "Bot" : "Player", ownerPawn.NetworkID(), ownerPawn.GetName());
  m_PawnTrackName = OwnerName + "::Pawn";
  m_AbilityTrackName = OwnerName + "::Abilities";
  m_EffectTrackName = OwnerName + "::GameplayEffects";
  m_AnimationTrackName = OwnerName + "::Animations";
  m_InputTrackName = OwnerName + "::Inputs";
  // The names are set before this check, so the track name getters work even while the recorder is
  // disabled.
  if (!ScrutelManager::IsEnabled()) return;
  m_PawnScrutelState.Create(m_PawnTrackName, "Pawn", nullptr);
  m_InputScrutelState.Create(m_InputTrackName, "Inputs", nullptr);
}

void PawnProto::ScrutelData::RecordPawn(Vec2 swipeStart, Vec2 swipeEnd) const {
  const PropertyVector properties = ScrutelManager::GetTempPropertyVector();
  AddComponents(properties, "Position_", m_OwnerPawn->GetNode().Position());
  AddComponents(properties, "Precise Animation StartPoint ", swipeStart);
  AddComponents(properties, "Precise Animation EndPoint ", swipeEnd);
  m_PawnScrutelState.Update(&properties);
}

void PawnProto::ScrutelData::UpdateInputs() const {
  // The debug option is looked up only if the recorder is enabled.
  if (ScrutelManager::IsEnabled() && DebugOptions::IsDebugOptionEnabled(DebugOptions::DisplayInputsScrutel)) {
    RecordInputs();
  }
}

void PawnProto::ScrutelData::RecordInputs() const {
  const ControlInputClass& command = m_OwnerPawn->m_ControlInput;
  const PropertyVector properties = ScrutelManager::GetTempPropertyVector();
  properties.AddProperty("Tick-AckdServer", command.m_AckknowledgedServerTick);
  properties.AddProperty("Tick-Client", command.m_ClientTick);
  AddComponents(properties, "RawInput ", command.m_RawInput);
  AddComponents(properties, "Camera Forward ", command.m_CameraForward);
  AddComponents(properties, "Camera Up ", command.m_CameraUp);
  AddComponents(properties, "Camera Offset ", command.m_CameraOffset);
  AddComponents(properties, "Swipe Start ", command.m_SwipeStartPoint);
  AddComponents(properties, "Swipe End ", command.m_SwipeEndPoint);
  for (int i = 0; i <= int(ButtonType::Count); ++i) {  // the prefix "zz" sorts buttons to the end in the viewer
    if (command.IsButtonPressed(ButtonType(i)))
      properties.AddProperty(Format("zz Button {0}", ButtonType(i)), "Pressed");
  }
  m_InputScrutelState.Update(&properties);
}

// Doesn't check whether the recorder is enabled, so states created earlier are also destroyed
// after it has been disabled.
void PawnProto::ScrutelData::OnDestroy() {
  m_InputScrutelState.Destroy();
  m_PawnScrutelState.Destroy();
}

// These getters are defined here because PawnProto.h only declares ScrutelData, without its
// members.
const std::string& PawnProto::ScrutelPawnTrackName() const { return m_PawnScrutelData->m_PawnTrackName; }
const std::string& PawnProto::ScrutelAbilityTrackName() const { return m_PawnScrutelData->m_AbilityTrackName; }
const std::string& PawnProto::ScrutelEffectTrackName() const { return m_PawnScrutelData->m_EffectTrackName; }
const std::string& PawnProto::ScrutelAnimationTrackName() const { return m_PawnScrutelData->m_AnimationTrackName; }

}  // namespace Zanter
