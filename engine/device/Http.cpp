/*
 * Runs each web request as a blocking libcurl call on its own thread. Get starts the thread and
 * returns a task at once; the thread runs Fetch and gives World::Post a function that finishes the
 * task with the answer. The threads use this object's stopping flag, so the destructor joins them.
 */
#include "engine/device/Http.h"

#include <curl/curl.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>

#include <memory>

#include "engine/time/World.h"

namespace engine {
namespace {

// With 4194000 bytes stored, a piece of 304 still fits the limit of 4194304; one of 305 doesn't.
std::size_t Receive(char* data, std::size_t size, std::size_t count, void* body) {
  auto& text = *static_cast<std::string*>(body);
  if (text.size() + size * count > Http::largestBody) return 0;  // makes the transfer fail
  text.append(data, size * count);
  return size * count;
}

// Curl calls this repeatedly, even while no data arrives; a result other than 0 aborts the
// transfer.
int Continue(void* stopping, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
  return static_cast<std::atomic<bool>*>(stopping)->load() ? 1 : 0;
}

HttpAnswer Fetch(const std::string& url, double timeLimit, std::atomic<bool>& stopping) {
  std::unique_ptr<CURL, void (*)(CURL*)> curl(curl_easy_init(), curl_easy_cleanup);
  HttpAnswer answer;
  char reason[CURL_ERROR_SIZE] = "";
  curl_easy_setopt(curl.get(), CURLOPT_URL, url.c_str());
  curl_easy_setopt(curl.get(), CURLOPT_PROTOCOLS_STR, "http,https");
  // An http address may be requested directly, but a redirect to one fails.
  curl_easy_setopt(curl.get(), CURLOPT_REDIR_PROTOCOLS_STR, "https");
  curl_easy_setopt(curl.get(), CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(curl.get(), CURLOPT_MAXREDIRS, 5L);
  curl_easy_setopt(curl.get(), CURLOPT_TIMEOUT_MS, static_cast<long>(timeLimit * 1000));
  curl_easy_setopt(curl.get(), CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(curl.get(), CURLOPT_ACCEPT_ENCODING, "");
  curl_easy_setopt(curl.get(), CURLOPT_ERRORBUFFER, reason);
  curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, Receive);
  curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &answer.body);
  curl_easy_setopt(curl.get(), CURLOPT_NOPROGRESS, 0L);
  curl_easy_setopt(curl.get(), CURLOPT_XFERINFOFUNCTION, Continue);
  curl_easy_setopt(curl.get(), CURLOPT_XFERINFODATA, &stopping);

  CURLcode result = curl_easy_perform(curl.get());
  long status = 0;
  curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &status);
  answer.status = static_cast<int>(status);
  // A body over the limit can come with status 200, so the status alone isn't enough. Without a
  // response it stays 0.
  answer.ok = result == CURLE_OK && status >= 200 && status < 300;
  if (result != CURLE_OK) {
    answer.error = *reason ? reason : curl_easy_strerror(result);
  } else if (!answer.ok) {
    answer.error = "status " + std::to_string(status);
  }
  return answer;
}

}  // namespace

Http::Http(World& ownWorld) : world(ownWorld) { curl_global_init(CURL_GLOBAL_DEFAULT); }

Http::~Http() {
  // Set this before joining; otherwise each join would wait until its request ends or reaches its
  // time limit.
  stopping = true;
  for (Request& request : requests) request.thread.join();
}

bool Http::HasNetwork() {
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return true;  // we don't know, so let the request find out
  bool found = false;
  for (const ifaddrs* each = all; each; each = each->ifa_next) {
    int kind = each->ifa_addr ? each->ifa_addr->sa_family : AF_UNSPEC;
    bool isUp = (each->ifa_flags & IFF_RUNNING) && !(each->ifa_flags & IFF_LOOPBACK);
    found = found || (isUp && (kind == AF_INET || kind == AF_INET6));
  }
  freeifaddrs(all);
  return found;
}

Task<HttpAnswer> Http::Get(std::string url, double timeLimit) {
  // Join before erasing: destroying a joinable std::thread ends the program. The join hardly
  // waits, because setting done is the last step of the thread's work.
  std::erase_if(requests, [](Request& request) {
    if (!*request.done) return false;
    request.thread.join();
    return true;
  });
  Task<HttpAnswer>::Source source;
  Task<HttpAnswer> task = source.GetTask();
  // The vector may move its requests as it grows, so thread and request share a flag outside it.
  auto done = std::make_shared<std::atomic<bool>>(false);
  // Move the source into World::Post, so that it is destroyed on the main thread. Destroying it can
  // destroy coroutines, which must not happen on this thread.
  auto work = [this, url = std::move(url), timeLimit, source = std::move(source), done]() mutable {
    HttpAnswer answer = Fetch(url, timeLimit, stopping);
    world.Post([source = std::move(source), answer = std::move(answer)]() mutable {
      source.Finish(std::move(answer));
    });
    *done = true;
  };
  requests.push_back({std::thread(std::move(work)), done});
  return task;
}

}  // namespace engine
