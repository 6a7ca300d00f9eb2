#pragma once
#include <pthread.h>

#include <cstddef>

/// While it lives, the system refuses this process every new thread: no machine has room for such a stack.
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
