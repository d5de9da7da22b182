#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <list>
#include <thread>

#include "backend_program.h"
#include "engine/loop/test_game.h"

namespace services {

using namespace std::chrono;

struct ProgramWithoutProxy : testing::Test {
  ProgramWithoutProxy() {
    Program.Start("players.db", Game.DataFolder());
    for (const auto end = steady_clock::now() + 30s; !Program.Answers() && steady_clock::now() < end;)
      std::this_thread::sleep_for(10ms);
  }
  engine::TestGame Game;
  BackendProgram Program;
};

// A client that sends what it likes, as fast as it likes.
class RawClient {
 public:
  explicit RawClient(int port) {
    sockaddr_in place{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    EXPECT_EQ(::connect(socket_, reinterpret_cast<sockaddr*>(&place), sizeof place), 0);
  }
  RawClient(const RawClient&) = delete;
  ~RawClient() { ::close(socket_); }
  // False once the service has ended the connection.
  bool Send(std::string_view bytes) {
    char answer[1000];
    ssize_t read = 0;
    while ((read = ::recv(socket_, answer, sizeof answer, MSG_DONTWAIT)) > 0) {
    }
    const bool isOpen = read < 0 && errno == EAGAIN;
    return isOpen && ::send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL) > 0;
  }

 private:
  int socket_ = ::socket(AF_INET, SOCK_STREAM, 0);
};

TEST_F(ProgramWithoutProxy, KeepsPlayersInAFileWithoutAFolder) {
  EXPECT_TRUE(Program.Answers());
  EXPECT_TRUE(std::filesystem::exists(Game.DataFolder() / "players.db"));
}

TEST_F(ProgramWithoutProxy, EndsRequestsThatDripAndServesOthersMeanwhile) {
  std::list<RawClient> dripping;
  for (int i = 0; i < 15; ++i) {
    for (const char* begin :
         {"GET /", "GET /time HTTP/1.1\r\nName: ", "POST /ask HTTP/1.1\r\nContent-Length: 9999\r\n\r\n"}) {
      dripping.emplace_back(Program.Port);
      EXPECT_TRUE(dripping.back().Send(begin));
    }
  }
  const auto begin = steady_clock::now();
  while (!dripping.empty() && steady_clock::now() < begin + 20s) {
    std::erase_if(dripping, [](RawClient& client) { return !client.Send("a"); });
    EXPECT_TRUE(Program.Answers());
    std::this_thread::sleep_for(100ms);
  }
  EXPECT_LT(steady_clock::now() - begin, 15s);
}

TEST_F(ProgramWithoutProxy, HoldsNoHeadersWithoutEnd) {
  const std::size_t before = Program.MostMemory();
  const std::string longLine(100'000, 'a');
  std::string manyLines;
  while (manyLines.size() < 100'000) manyLines += "Name: value\r\n";
  for (const std::string& part : {longLine, manyLines}) {
    RawClient client(Program.Port);
    EXPECT_TRUE(client.Send("GET /time HTTP/1.1\r\nName: "));
    for (int i = 0; i < 500 && client.Send(part); ++i) {
    }
  }
  EXPECT_TRUE(Program.Answers());
  EXPECT_LT(Program.MostMemory(), before + 10'000'000);
}

// A request for thousands of overlapping parts would be answered with thousands of copies, and packing an answer costs
// fifty times as much as making it.
TEST_F(ProgramWithoutProxy, NeitherMultipliesNorPacksAnAnswer) {
  std::string parts = "bytes=0-";
  while (parts.size() < 2000) parts += ",0-";
  httplib::Client client("127.0.0.1", Program.Port);
  client.set_decompress(false);
  for (const char* const path : {"/time", "/nowhere"}) {
    for (const char* const packing : {"br", "gzip"}) {
      const auto answer = client.Get(path, {{"Range", parts}, {"Accept-Encoding", packing}});
      ASSERT_TRUE(answer);
      EXPECT_LT(answer->body.size(), 1000U) << path;
      EXPECT_FALSE(answer->has_header("Content-Encoding")) << path << ' ' << packing;
    }
  }
}

}  // namespace services
