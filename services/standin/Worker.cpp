#include "services/standin/Worker.h"

#include "engine/log/Log.h"
#include "engine/world/Clock.h"

#include <algorithm>

namespace QorServices {

Worker::Worker(Engine::Clock& clock) : m_clock(clock) {
  if (!dynamic_cast<Engine::SteppedClock*>(&clock)) m_thread = std::thread([this] { Run(); });
}

Worker::~Worker() {
  if (!m_thread.joinable()) return;
  {
    const std::lock_guard lock(m_lock);
    m_isEnding = true;
    m_changed.notify_all();
  }
  m_thread.join();
}

void Worker::Add(std::shared_ptr<Job> job, double delay) {
  job->m_due = m_clock.Now() + delay;
  const std::lock_guard lock(m_lock);
  m_jobs.push_back(std::move(job));
  m_changed.notify_all();
}

void Worker::Update() {
  if (m_thread.joinable()) return;
  std::unique_lock lock(m_lock);
  RunDueJobs(lock);
}

bool Worker::IsDone(Job& job, bool wait) {
  Update();
  std::unique_lock lock(m_lock);
  if (wait && !job.m_isDone) {
    job.m_due = m_clock.Now();
    m_changed.notify_all();
    if (!m_thread.joinable()) RunDueJobs(lock);
    m_changed.wait(lock, [&job] { return job.m_isDone; });
  }
  return job.m_isDone;
}

void Worker::RunDueJobs(std::unique_lock<std::mutex>& lock) {
  while (!m_isEnding) {
    const auto next = std::ranges::min_element(m_jobs, {}, [](const auto& job) { return job->m_due; });
    if (next == m_jobs.end() || (*next)->m_due > m_clock.Now()) return;
    const std::shared_ptr<Job> job = std::move(*next);
    m_jobs.erase(next);
    lock.unlock();
    try {
      job->Execute();
    } catch (...) { Engine::LogCurrentException(); }
    lock.lock();
    job->m_isDone = true;
    m_changed.notify_all();
  }
}

void Worker::Run() {
  std::unique_lock lock(m_lock);
  while (!m_isEnding) {
    RunDueJobs(lock);
    double due = m_clock.Now() + 3600;
    for (const auto& job : m_jobs) due = std::min(due, job->m_due);
    if (!m_isEnding) m_changed.wait_for(lock, std::chrono::duration<double>(due - m_clock.Now()));
  }
}

}  // namespace QorServices
