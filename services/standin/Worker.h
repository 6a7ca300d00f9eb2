#pragma once
#include "services/Async.h"

#include <condition_variable>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

namespace Engine {
class Clock;
}

namespace QorServices {

/// Carries out the stand-in's jobs on a thread of its own, each when its delay has passed. With a stepped clock there
/// is no thread: the jobs are then carried out within the calls that ask for their results, so that tests are
/// deterministic.
class Worker {
public:
  explicit Worker(Engine::Clock& clock);
  /// Discards all jobs that haven't been executed.
  ~Worker();

  /// Adds a job. Waiting for the result skips the delay. The result can't be queried any more after the worker is
  /// destroyed.
  template <class T> Async<T> Enqueue(double delay, std::function<Outcome<T>()> work) {
    const auto job = std::make_shared<JobFor<T>>(*this, std::move(work));
    Add(job, delay);
    return Async<T>(job);
  }
  /// Carries out the jobs that are due, if the clock is a stepped one.
  void Update();

private:
  struct Job {
    virtual ~Job() = default;
    virtual void Execute() = 0;
    double m_due = 0;
    bool m_isDone = false;
  };
  template <class T> struct JobFor : Job, IOperation<T> {
    JobFor(Worker& worker, std::function<Outcome<T>()> work) : m_worker(worker), m_work(std::move(work)) {}
    void Execute() override {
      m_outcome = m_work();
      m_work = nullptr;
    }
    const Outcome<T>* Finished(bool wait) override { return m_worker.IsDone(*this, wait) ? &m_outcome : nullptr; }

    Worker& m_worker;
    std::function<Outcome<T>()> m_work;
    Outcome<T> m_outcome{{}, "an error"};
  };

  void Add(std::shared_ptr<Job> job, double delay);
  bool IsDone(Job& job, bool wait);
  void RunDueJobs(std::unique_lock<std::mutex>& lock);
  void Run();

  Engine::Clock& m_clock;
  std::mutex m_lock;
  std::condition_variable m_changed;
  std::vector<std::shared_ptr<Job>> m_jobs;
  bool m_isEnding = false;
  std::thread m_thread;  // not started if the clock is a stepped one
};

}  // namespace QorServices
