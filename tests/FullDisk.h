// Simulates a full disk for the whole process while an object of this class exists: no file can
// grow beyond the given size in bytes.
#pragma once

#include <sys/resource.h>

#include <csignal>

namespace engine {

class FullDisk {
 public:
  explicit FullDisk(rlim_t size = 0) {
    getrlimit(RLIMIT_FSIZE, &room);
    signal(SIGXFSZ, SIG_IGN);
    const rlimit little{size, room.rlim_max};
    setrlimit(RLIMIT_FSIZE, &little);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &room); }
  FullDisk(const FullDisk&) = delete;
  FullDisk& operator=(const FullDisk&) = delete;

 private:
  rlimit room{};
};

}  // namespace engine
