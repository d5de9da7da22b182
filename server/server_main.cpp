/*
 * Starts the backend process: reads the options, opens a pool of databases, puts the HTTP service
 * on top and then sleeps until SIGINT or SIGTERM arrives. The text given as database decides
 * whether the pool connects to PostgreSQL or opens a local file. At the end the locals are
 * destroyed in reverse order, so the service finishes its requests while the pool it works with
 * still exists. A standard exception on the way is printed to stderr and gives exit code 1.
 */
#include <malloc.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>

#include "engine/errors/errors.h"
#include "engine/text/numbers.h"
#include "server/database_pool.h"
#include "server/http_service.h"
#include "server/postgres.h"
#include "services/local/database_file.h"

static constexpr const char* Help =
    "vantor-backend: keeps what players own, for many of them.\n"
    "  --database WHERE   a file, or postgresql://USER@HOST/NAME; VANTOR_DATABASE says the same\n"
    "  --address ADDRESS  listens there; 127.0.0.1 unless told otherwise\n"
    "  --port PORT        7350 unless told otherwise\n"
    "  --desks N          how many requests it works on at once; with PostgreSQL as many connections\n"
    "  --sign-ins N       that one address may try in a minute\n";

namespace {

// Reads the environment before the arguments, so --database wins over VANTOR_DATABASE.
struct Options {
  explicit Options(int argc, char** argv) {
    if (const char* const database = std::getenv("VANTOR_DATABASE")) Database = database;
    for (int i = 1; i < argc; ++i) {
      const std::string option = argv[i];
      if (option == "--help" || option == "-h") {
        std::fputs(::Help, stdout);
        std::exit(0);
      }
      // Options other than --help come in pairs. For a lone "--port", argc is 2 and i goes from 1
      // to 2, so this throws instead of reading past the last argument.
      if (++i == argc) throw engine::InvalidArgument(option + " needs a value. --help lists them all.");
      const std::string value = argv[i];
      // Both bounds are allowed: --desks takes 1 and 500, but neither 0 nor 501.
      const auto number = [&](int least, int most) {
        const auto read = engine::ParseNumber<int>(value);
        if (!read || *read < least || *read > most)
          throw engine::InvalidArgument(option + " takes a number from " + std::to_string(least) + " to " +
                                        std::to_string(most) + ", not " + value + ".");
        return *read;
      };
      if (option == "--database")
        Database = value;
      else if (option == "--address")
        Http.Address = value;
      else if (option == "--port")
        Http.Port = number(0, 65535);
      else if (option == "--desks")
        Databases = number(1, 500);
      else if (option == "--sign-ins")
        Http.SignInsPerMinute = number(1, 1'000'000);
      else
        throw engine::InvalidArgument("There is no option " + option + ". --help lists them all.");
    }
    // Checked after the loop, since either source may name the database. An empty VANTOR_DATABASE
    // counts as missing.
    if (Database.empty()) throw engine::InvalidArgument("--database is missing: it says where everything is kept.");
  }
  std::string Database;
  int Databases = 8;
  services::HttpService::Settings Http;
};

}  // namespace

int main(int argc, char** argv) {
  try {
    const Options options(argc, argv);
    mallopt(M_ARENA_MAX, 4);  // otherwise each of the many threads keeps the memory of its longest answer
    // Blocks the signals for the threads started below, so that sigwait receives them.
    sigset_t ends;
    sigemptyset(&ends);
    for (const int signal : {SIGINT, SIGTERM}) sigaddset(&ends, signal);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);
    // Without this, writing to a connection that the client has closed would end the whole
    // process.
    std::signal(SIGPIPE, SIG_IGN);

    const bool isServer = options.Database.starts_with("postgres");
    services::DatabasePool pool(
        [&options, isServer]() -> std::unique_ptr<services::Database> {
          if (isServer) return std::make_unique<services::Postgres>(options.Database);
          auto file = services::OpenPlayersFile(options.Database);
          file->Do("PRAGMA synchronous = FULL");  // other devices rely on answers, even after a power cut
          return file;
        },
        {.Count = options.Databases, .OneWriter = !isServer});
    const services::HttpService service(pool, options.Http);
    // Asks the service for the port, since with --port 0 the options do not know it. The flush
    // matters when stdout is a pipe or a file: the line would otherwise stay in the buffer during
    // sigwait.
    std::printf("Listening at %s:%d\n", options.Http.Address.c_str(), service.Port());
    std::fflush(stdout);
    int signal = 0;
    sigwait(&ends, &signal);
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
