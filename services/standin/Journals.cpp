#include "services/standin/Journals.h"

#include "engine/content/Files.h"
#include "engine/type/Json.h"

#include <fstream>
#include <utility>

namespace QorServices {

void Journal::Write(const std::string& call, const Attribution::Values& values) {
  if (!m_hasBegun) m_hasBegun = bool(m_files.WriteAtomically(m_name, ""));
  if (!m_hasBegun) return;
  std::ofstream(m_files.PathOf(m_name), std::ios::app)
      << "{\"name\":" << Engine::WriteJson(call) << ",\"data\":" << Engine::WriteJson(values) << "}\n";
}

PerformanceTuner::ErrorCode TunerStandIn::Start() {
  using enum PerformanceTuner::ErrorCode;
  return std::exchange(m_isStarted, true) ? AlreadyStarted : Ok;
}

void TunerStandIn::SetCurrentAnnotation(const PerformanceTuner::Annotation& annotation) {
  const auto name = [](auto value) { return std::string(Engine::NameOf(value)); };
  m_journal.Write("annotation", {{"loadingState", name(annotation.loadingState)},
                                 {"scene", name(annotation.scene)},
                                 {"inMatchState", name(annotation.inMatchState)}});
}

}  // namespace QorServices
