#include "engine/log/Profiler.h"

#include "engine/log/ProfileScope.h"
#include "engine/text/Format.h"
#include "engine/type/Names.h"

#include <unistd.h>

#include <chrono>
#include <fstream>
#include <mutex>
#include <typeindex>
#include <unordered_map>
#include <vector>

namespace Engine {
namespace {

class Trace {
public:
  bool Open(const std::string& file) {
    const std::lock_guard lock(m_lock);
    m_file = std::ofstream(file);
    m_file << R"({"displayTimeUnit":"ms","traceEvents":[)";
    m_path = file;
    m_isEmpty = true;
    m_samples.reserve(Batch);
    return m_file.good();
  }
  void Add(const char* name, double begin, double end) {
    static thread_local const int thread = gettid();
    const std::lock_guard lock(m_lock);
    if (!m_file.is_open()) return;
    m_samples.push_back({name, begin, end - begin, thread});
    if (m_samples.size() == Batch) Write();
  }
  bool Close() {
    const std::lock_guard lock(m_lock);
    Write();
    m_file << "\n]}\n";
    m_file.close();
    return m_file.good();
  }

  std::string m_path;

private:
  struct Sample {
    const char* m_name;  // exists until the program ends, and needs no escaping
    double m_begin, m_duration;
    int m_thread;
  };
  static constexpr size_t Batch = 1024;  // few enough to write them without delaying a frame noticeably

  void Write() {
    char line[256];
    for (const Sample& sample : m_samples) {
      m_file << (std::exchange(m_isEmpty, false) ? "\n" : ",\n")
             << FormatTo(line, R"({{"name":"{0}","ph":"X","ts":{1:F3},"dur":{2:F3},"pid":1,"tid":{3}}})", sample.m_name,
                         sample.m_begin, sample.m_duration, sample.m_thread);
    }
    m_samples.clear();
  }

  std::mutex m_lock;
  std::ofstream m_file;
  std::vector<Sample> m_samples;
  bool m_isEmpty = true;
};

Trace& TheTrace() {
  static Trace trace;
  return trace;
}

void TakeSample(const char* name, bool begins) {
  static thread_local std::vector<double> beginnings;  // start times of the open scopes, in microseconds
  const double now =
      std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now().time_since_epoch()).count();
  if (begins) return beginnings.push_back(now);
  TheTrace().Add(name, beginnings.back(), now);
  beginnings.pop_back();
}

}  // namespace

const char* ProfileScope::NameOf(const std::type_info& type) {
  static std::mutex lock;
  static std::unordered_map<std::type_index, std::string> names;
  const std::lock_guard guard(lock);
  std::string& name = names[type];
  if (name.empty()) name = ClassName(type);
  return name.c_str();
}

bool Profiler::Start(const std::string& file) {
  if (IsEnabled() || !TheTrace().Open(file)) return false;
  ProfileScope::s_sink = TakeSample;
  return true;
}

bool Profiler::Stop() { return !ProfileScope::s_sink.exchange(nullptr) || TheTrace().Close(); }
bool Profiler::IsEnabled() { return ProfileScope::s_sink == TakeSample; }
const std::string& Profiler::LogFile() { return TheTrace().m_path; }

}  // namespace Engine
