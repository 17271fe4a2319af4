#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <string>
#include <thread>
#include <vector>

namespace game {

// Stands in for the time service on the internet: an HTTP server on this machine that gives the
// first answer to the first request, the second to the second, and so on.
class TimeService {
 public:
  explicit TimeService(std::vector<std::string> answers) {
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof(place);
    bind(socket, reinterpret_cast<sockaddr*>(&place), size);
    getsockname(socket, reinterpret_cast<sockaddr*>(&place), &size);
    listen(socket, 4);
    address = "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port)) + "/";
    thread = std::thread([this, answers] {
      for (const std::string& answer : answers) {
        int client = accept(socket, nullptr, nullptr);
        char request[1000];
        if (client < 0 || recv(client, request, sizeof(request), 0) <= 0) return;
        std::string text = "HTTP/1.0 200 OK\r\n\r\n" + answer;
        send(client, text.data(), text.size(), MSG_NOSIGNAL);
        close(client);
      }
    });
  }
  ~TimeService() {
    shutdown(socket, SHUT_RDWR);
    thread.join();
    close(socket);
  }

  std::string address;

 private:
  int socket = ::socket(AF_INET, SOCK_STREAM, 0);
  std::thread thread;
};

}  // namespace game
