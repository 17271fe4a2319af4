/*
 * Checks the HTTP client against a small server that runs on its own thread in the same process.
 * Each case starts a server with a fixed reply, requests its address, and runs frames of a world
 * until the task is done. The reply crosses a loopback socket, so the tests need no network.
 * Server and client share nothing but that connection.
 */
#include <arpa/inet.h>
#include <openssl/ssl.h>
#include <openssl/x509.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>

#include "engine/device/Http.h"
#include "tests/TestWorld.h"

namespace engine {
namespace {

// A server on this machine. It answers one connection, either plain or encrypted with a self-signed
// certificate.
class Server {
 public:
  // The socket already listens when the thread starts. So a client can connect as soon as the
  // constructor returns, even before the thread reaches accept.
  Server(std::string text, bool secure, double delay = 0) {
    socket = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof(address);
    // The port in the zeroed address is 0, so the system picks a free one. getsockname then tells
    // which.
    bind(socket, reinterpret_cast<sockaddr*>(&address), size);
    getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size);
    listen(socket, 1);
    port = ntohs(address.sin_port);
    thread = std::thread([this, text, secure, delay] {
      int client = accept(socket, nullptr, nullptr);
      if (client < 0) return;
      std::this_thread::sleep_for(std::chrono::duration<double>(delay));
      secure ? AnswerSecurely(client, text) : Answer(client, text);
      close(client);
    });
  }
  ~Server() {
    // Wakes a thread that still waits in accept, since join would otherwise hang. The socket is
    // closed only after the join, while no thread uses it any more.
    shutdown(socket, SHUT_RDWR);
    thread.join();
    close(socket);
  }
  std::string Url(const char* scheme) const {
    return std::string(scheme) + "://127.0.0.1:" + std::to_string(port) + "/";
  }

 private:
  static void Answer(int client, const std::string& text) {
    char request[1000];
    // The content doesn't matter, but closing a socket with unread data can reset the connection
    // and cost the client the reply.
    if (recv(client, request, sizeof(request), 0) <= 0) return;
    // A client that has timed out may be gone. Without MSG_NOSIGNAL, writing to it could end the
    // whole test process.
    send(client, text.data(), text.size(), MSG_NOSIGNAL);
  }
  static void AnswerSecurely(int client, const std::string& text) {
    EVP_PKEY* key = EVP_RSA_gen(2048);
    X509* certificate = X509_new();
    X509_gmtime_adj(X509_getm_notBefore(certificate), 0);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    X509_set_pubkey(certificate, key);
    X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate), "CN", MBSTRING_ASC,
                               reinterpret_cast<const unsigned char*>("127.0.0.1"), -1, -1, 0);
    X509_set_issuer_name(certificate, X509_get_subject_name(certificate));
    X509_sign(certificate, key, EVP_sha256());
    SSL_CTX* context = SSL_CTX_new(TLS_server_method());
    SSL_CTX_use_certificate(context, certificate);
    SSL_CTX_use_PrivateKey(context, key);
    SSL* connection = SSL_new(context);
    SSL_set_fd(connection, client);
    // A client that rejects the certificate breaks off the handshake, and then no reply is sent.
    if (SSL_accept(connection) == 1)
      SSL_write(connection, text.data(), static_cast<int>(text.size()));
    SSL_free(connection);
    SSL_CTX_free(context);
    X509_free(certificate);
    EVP_PKEY_free(key);
  }

  int socket;
  int port;
  std::thread thread;
};

std::string Reply(const std::string& status, const std::string& body) {
  return "HTTP/1.0 " + status + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" +
         body;
}

}  // namespace

TEST(Http, AnswersOnTheMainThreadOrSaysWhyNot) {
  // A body of "*" isn't compared. An empty error means that the request must succeed.
  struct {
    const char* scheme;
    std::string reply;
    double delay;
    std::string body;
    std::string error;
  } cases[] = {
      {"http", Reply("200 OK", "{}"), 0, "{}", ""},
      {"http", Reply("404 Not Found", "?"), 0, "?", "status 404"},
      {"http", Reply("200 OK", std::string(Http::largestBody + 1, 'x')), 0, "*", "writ"},
      {"http", Reply("200 OK", "late"), 0.5, "*", "timed out"},
      {"https", Reply("200 OK", "secret"), 0, "", "certificate"},
  };
  for (const auto& [scheme, reply, delay, body, error] : cases) {
    TestWorld world;
    auto& http = world.Add<Http>();
    Server server(reply, std::string(scheme) == "https", delay);
    // With a delay of 0.5 the limit is 0.3 seconds, so the client gives up first. Without a delay
    // it is 10.3 seconds.
    Task<HttpAnswer> task = http.Get(server.Url(scheme), 0.3 + (delay == 0) * 10);
    for (int i = 0; i < 2000 && !task.IsDone(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
      world.Frames(1);
    }
    ASSERT_TRUE(task.IsDone());
    HttpAnswer answer = task.Result();
    EXPECT_EQ(answer.ok, error.empty()) << error;
    EXPECT_THAT(answer.error, ::testing::HasSubstr(error));
    if (body != "*") {
      EXPECT_EQ(answer.body, body);
    }
  }
}

TEST(Http, EndsWithTheWorld) {
  // The world is declared after the server, so it is destroyed first, while the request is still
  // unanswered.
  Server server("", false, 0.2);
  TestWorld world;
  Task<HttpAnswer> task = world.Add<Http>().Get(server.Url("http"), 60);
  EXPECT_FALSE(task.IsDone());
}

}  // namespace engine
