#pragma once
#include <pthread.h>

#include <cstddef>

/// During its lifetime, starting a thread fails in this process, because the default stack size is too large for any
/// machine.
class NoThreads {
public:
  NoThreads() {
    pthread_getattr_default_np(&m_usual);
    pthread_attr_t tooLarge;
    pthread_attr_init(&tooLarge);
    pthread_attr_setstacksize(&tooLarge, size_t(1) << 47);
    pthread_setattr_default_np(&tooLarge);
  }
  NoThreads(const NoThreads&) = delete;
  ~NoThreads() { pthread_setattr_default_np(&m_usual); }

private:
  pthread_attr_t m_usual;
};
