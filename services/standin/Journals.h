#pragma once
#include "services/IAttribution.h"
#include "services/ITuner.h"

#include <string_view>

namespace Engine {
class Files;
}

namespace QorServices {

/// Writes a file in the data folder with one line of JSON for each call. The first call in each run of the program
/// clears the file.
class Journal {
public:
  Journal(const Engine::Files& files, std::string_view name) : m_files(files), m_name(name) {}
  void Write(const std::string& call, const Attribution::Values& values);

private:
  const Engine::Files& m_files;
  const std::string_view m_name;
  bool m_hasBegun = false;
};

/// Records the calls that the attribution service would receive, except for the developer key.
class AttributionStandIn : public Attribution::ISdk {
public:
  static constexpr std::string_view File = "services/attribution.jsonl";
  explicit AttributionStandIn(const Engine::Files& files) : m_journal(files, File) {}

  void SetCustomerUserId(const std::string& id) override { m_userId = id; }
  void Initialize(const std::string&) override { TrackRichEvent("launch", {{"user", m_userId}}); }
  void StopTracking(bool stop) override { m_isStopped = stop; }
  void TrackRichEvent(const std::string& name, const Attribution::Values& values) override {
    if (!m_isStopped) m_journal.Write(name, values);
  }

private:
  Journal m_journal;
  std::string m_userId;
  bool m_isStopped = false;
};

/// Records the annotations. It measures no frame times, so it has nothing to upload.
class TunerStandIn : public PerformanceTuner::ITuner {
public:
  static constexpr std::string_view File = "services/tuning.jsonl";
  explicit TunerStandIn(const Engine::Files& files) : m_journal(files, File) {}

  PerformanceTuner::ErrorCode Start() override;
  void AddUploadCallback(std::function<void(const std::string&)>) override {}
  void SetCurrentAnnotation(const PerformanceTuner::Annotation& annotation) override;

private:
  Journal m_journal;
  bool m_isStarted = false;
};

}  // namespace QorServices
