#include "services/standin/StandInData.h"

#include "engine/app/AppOptions.h"
#include "engine/content/Files.h"
#include "engine/log/Log.h"
#include "engine/type/Json.h"

namespace QorServices {

using Engine::Schema;

void Fault::Describe(Schema<Fault>& schema) {
  schema.Fields<&Fault::m_kind, &Fault::m_status, &Fault::m_delay, &Fault::m_calls>();
}

namespace {

constexpr std::string_view Extension = ".json";

struct DescribedPopulation : Population {
  static void Describe(Schema<DescribedPopulation>& schema) {
    schema.Fields<&Population::Subject, &Population::Name>();
  }
};

struct DescribedNews : News {
  static void Describe(Schema<DescribedNews>& schema) {
    schema.Fields<&News::Priority, &News::DisplayTime, &News::Title, &News::Body, &News::MediaAddress>();
  }
};

struct DescribedAction : ClubAction {
  static void Describe(Schema<DescribedAction>& schema) {
    using T = ClubAction;
    schema.Fields<&T::Id, &T::Name, &T::Description, &T::ActivationDate, &T::CompletionDate, &T::Value, &T::Xp,
                  &T::IsCompleted>();
  }
};

struct ServicesFile : StandInData {
  std::vector<DescribedPopulation> m_populations;
  std::map<std::string, std::vector<DescribedNews>> m_news;
  std::vector<DescribedAction> m_clubActions;

  static void Describe(Schema<ServicesFile>& schema) {
    schema.Fields<&StandInData::m_delay, &StandInData::m_spaceId, &ServicesFile::m_populations, &ServicesFile::m_news,
                  &ServicesFile::m_clubActions, &StandInData::m_refusedWords, &StandInData::m_faults>();
  }
};

std::string ReadText(const Engine::Files& folder, const std::string& name) {
  const Engine::Files::Contents file = folder.Read(name);
  if (!file) Log(Engine::LogKind::Error, "services/standin/data/" + name + ": " + file.m_error);
  return file.m_bytes;
}

}  // namespace

StandInData StandInData::Load(const Engine::Files& folder) {
  ServicesFile file;
  const std::string errors = Engine::ReadJson(ReadText(folder, "services.json"), file, {.m_refuseUnknown = true});
  if (!errors.empty()) Log(Engine::LogKind::Error, "services/standin/data/services.json:" + errors);
  StandInData data = file;
  data.m_populations.assign(file.m_populations.begin(), file.m_populations.end());
  for (const auto& [locale, news] : file.m_news) data.m_news[locale].assign(news.begin(), news.end());
  data.m_clubActions.assign(file.m_clubActions.begin(), file.m_clubActions.end());
  for (const char* group : {"ApplicationGroups", "SpaceGroups", "Get", "Post", "Put", "Delete"}) {
    for (const std::string& name : folder.List(group, Extension)) {
      data.m_texts[name.substr(0, name.size() - Extension.size())] = ReadText(folder, name);
    }
  }
  return data;
}

StandInData StandInData::Load() {
  return Load(Engine::Files(Engine::FindBesideProgram("standin"), Engine::Files::Access::ReadOnly));
}

}  // namespace QorServices
