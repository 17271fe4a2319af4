#pragma once

#include <atomic>
#include <string>
#include <thread>
#include <vector>

#include "engine/time/Task.h"

namespace engine {

class World;

struct HttpAnswer {
  // True if the answer arrived completely, with a status from 200 to 299.
  bool ok = false;
  int status = 0;
  std::string body;
  std::string error;  // what went wrong, for the log; empty if "ok" is true
};

// Loads small texts from the web, on threads in the background. Checks certificates. A request
// fails if it takes too long or if the answer is larger than largestBody. The task finishes on the
// main thread.
class Http {
 public:
  explicit Http(World& ownWorld);
  // Cancels all requests that are still running. Coroutines that wait for them are destroyed.
  ~Http();

  // Whether the device is connected to any network. That network may still have no access to the
  // web.
  static bool HasNetwork();

  // The time limit is in seconds.
  Task<HttpAnswer> Get(std::string url, double timeLimit = 10);

  static constexpr std::size_t largestBody = 4 << 20;

 private:
  struct Request {
    std::thread thread;
    std::shared_ptr<std::atomic<bool>> done;
  };

  World& world;
  std::atomic<bool> stopping = false;
  std::vector<Request> requests;
};

}  // namespace engine
