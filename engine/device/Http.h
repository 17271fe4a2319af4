#pragma once

#include <atomic>
#include <string>
#include <thread>
#include <vector>

#include "engine/time/Task.h"

namespace engine {

class World;

struct HttpAnswer {
  // Arrived whole, with a status of 200 to 299.
  bool ok = false;
  int status = 0;
  std::string body;
  std::string error;  // for the log
};

// Fetches small texts from the web. Certificates are checked, an answer that takes too long or
// grows too large fails, and the task goes on on the main thread.
class Http {
 public:
  explicit Http(World& ownWorld);
  // Ends what still runs; who waited for it is never resumed.
  ~Http();

  // Whether the device is connected to anything. The web may still be out of reach.
  static bool HasNetwork();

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
