#include "server/http_service.h"

#include <arpa/inet.h>

#include <algorithm>
#include <condition_variable>
#include <optional>
#include <set>
#include <thread>

#include "engine/data/json_parser.h"
#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/date_time.h"
#include "server/allowance.h"
#include "server/bounded_http_server.h"
#include "server/database_pool.h"
#include "server/service_clock.h"
#include "services/backend/backend_error.h"
#include "services/backend/secret.h"

namespace services {

static constexpr std::size_t LongestRequest = 64 * 1024;  // bytes; a usual request has some hundred
// Commas in a request, also those in its texts; the game sends up to some 200. Each name is compared with all names
// before it, and each entry may take several statements in the database.
static constexpr std::ptrdiff_t MostEntries = 1000;
static constexpr int Threads = 512;  // most of them wait, for a slow connection or for their turn
static constexpr int WaitingConnections = 1024;
static constexpr std::int64_t AnswersKept = 120;  // seconds
static constexpr std::chrono::seconds LongestTurn{5};  // that a request waits for those of its account or its address

namespace {

bool IsAboutCode(std::string_view procedure) { return procedure == "enterCode" || procedure == "showCode"; }

// Keeps the answers to requests that would be refused when repeated, or use up another try, in case the first answer
// gets lost.
class LateAnswers {
 public:
  static bool Keeps(std::string_view procedure) { return procedure == "deleteAccount" || IsAboutCode(procedure); }
  struct Answer {
    Json Body;
    std::optional<BackendError> Refusal;
    const Json& Get() const { return Refusal ? throw *Refusal : Body; }
  };
  const Answer* Find(const std::string& request) const {
    const auto found = answers_.find(request);
    return found == answers_.end() ? nullptr : &found->second.second;
  }
  void Add(const std::string& request, const Answer& answer, std::int64_t now) {
    std::erase_if(answers_, [&](const auto& entry) { return entry.second.first < now - AnswersKept; });
    answers_[request] = {now, answer};
  }
  std::mutex Mutex;

 private:
  std::map<std::string, std::pair<std::int64_t, Answer>> answers_;
};

// Answers only so many requests of one account, or one address, at a time, and limits how many wait. In the database
// they would wait, too, but each would hold a connection meanwhile. Refused games try again by themselves.
class RequestsUnderWay {
  struct Asker {
    int Requests = 0, Answering = 0;
    std::condition_variable Answered;
  };

 public:
  RequestsUnderWay(int atOnce, int most) : atOnce_(atOnce), most_(most) {}

  class One {
   public:
    One(RequestsUnderWay& all, std::string whose) : all_(all), whose_(std::move(whose)), asker_(Join()) {}
    void WaitForTurn() {
      std::unique_lock lock(all_.mutex_);
      hasTurn_ = asker_.Answered.wait_for(lock, LongestTurn, [this] { return asker_.Answering < all_.atOnce_; });
      if (!hasTurn_) throw Unreachable(TooMuch);
      ++asker_.Answering;
    }
    ~One() {
      const std::lock_guard lock(all_.mutex_);
      if (hasTurn_) {
        --asker_.Answering;
        asker_.Answered.notify_one();
      }
      if (--asker_.Requests == 0) all_.askers_.erase(whose_);
    }

   private:
    static constexpr const char* TooMuch = "This account or address asks for too much at once";
    Asker& Join() {
      const std::lock_guard lock(all_.mutex_);
      Asker& own = all_.askers_[whose_];
      if (own.Requests == all_.most_) throw Unreachable(TooMuch);
      ++own.Requests;
      return own;
    }
    RequestsUnderWay& all_;
    const std::string whose_;
    Asker& asker_;
    bool hasTurn_ = false;
  };

 private:
  const int atOnce_, most_;
  std::mutex mutex_;
  std::map<std::string, Asker> askers_;
};

bool IsThisMachine(const std::string& address) { return address == "127.0.0.1" || address == "::1"; }

// One person may have all addresses of an IPv6 network, so its first half stands for them all.
std::string NetworkOf(const std::string& address) {
  in6_addr six;
  if (IsThisMachine(address) || ::inet_pton(AF_INET6, address.c_str(), &six) != 1 || IN6_IS_ADDR_V4MAPPED(&six))
    return address;
  return {reinterpret_cast<const char*>(six.s6_addr), sizeof six / 2};
}

// A proxy on the same machine names the player's address. Others are not trusted to.
std::string AddressOf(const httplib::Request& request) {
  const std::string forwarded = request.get_header_value("X-Forwarded-For");
  if (forwarded.empty() || !IsThisMachine(request.remote_addr)) return NetworkOf(request.remote_addr);
  const std::size_t last = forwarded.find_last_of(", ");
  return NetworkOf(last == std::string::npos ? forwarded : forwarded.substr(last + 1));
}

std::string TokenOf(const httplib::Request& request) {
  static constexpr std::string_view Kind = "Bearer ";
  const std::string header = request.get_header_value("Authorization");
  return header.starts_with(Kind) ? header.substr(Kind.size()) : std::string();
}

}  // namespace

class HttpService::Server {
 public:
  Server(DatabasePool& pool, const Settings& settings)
      : pool_(pool),
        signIns_(settings.SignInsPerMinute, 60),
        signInsByProof_(20, 60),
        newAccounts_(settings.NewAccountsPerDay, Day),
        codes_(settings.CodesPerTenMinutes, 600),
        addresses_(std::max(pool.Count() / 2, 1), 50) {
    http_.new_task_queue = [] { return new BoundedThreads(Threads); };
    http_.set_payload_max_length(LongestRequest);
    http_.set_read_timeout(5);
    http_.set_write_timeout(5);
    http_.set_tcp_nodelay(true);
    int listener = -1;
    http_.set_socket_options([&listener](int socket) {
      listener = socket;
      const int yes = 1;  // allows a restart at once; the library's default would let two services share the port
      ::setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    http_.set_pre_routing_handler([this](const httplib::Request& asked, httplib::Response& answer) {
      // The library limits a packed body by its packed size, but stores it unpacked. A form of 8 KB can keep its search
      // patterns busy for ten seconds.
      const bool isPlain = !asked.has_header("Content-Encoding") && !asked.has_header("Transfer-Encoding") &&
                           !asked.is_multipart_form_data() &&
                           (asked.method == "GET" || asked.method == "HEAD" || asked.has_header("Content-Length"));
      if (isPlain) return httplib::Server::HandlerResponse::Unhandled;
      Refuse(answer, 415, "A request needs a Content-Length, and must not be packed or a form");
      return httplib::Server::HandlerResponse::Handled;
    });
    http_.Post("/ask", [this](const httplib::Request& asked, httplib::Response& answer) { Answer(asked, answer); });
    http_.Get("/time", [this](const httplib::Request&, httplib::Response& answer) { Send(answer, Json::object()); });
    Port = settings.Port == 0                                    ? http_.bind_to_any_port(settings.Address)
           : http_.bind_to_port(settings.Address, settings.Port) ? settings.Port
                                                                 : -1;
    if (Port < 0)
      throw engine::InvalidOperation("Cannot listen at " + settings.Address + ":" + std::to_string(settings.Port));
    ::listen(listener, WaitingConnections);  // the library's queue of five would make further players wait a second
    thread_ = std::thread([this] { http_.listen_after_bind(); });
    while (!http_.is_running()) std::this_thread::yield();  // stop() has no effect before that
  }
  ~Server() {
    http_.stop();
    thread_.join();
  }
  int Port = 0;

 private:
  double Now() {
    return clock_.At(engine::DateTime::UtcNow().UnixSeconds(), engine::DateTime::SteadyUtcNow().UnixSeconds());
  }

  void Send(httplib::Response& to, Json what) {
    what["time"] = Now();
    to.set_content(what.dump(-1, ' ', false, Json::error_handler_t::replace), "application/json");
  }

  void Refuse(httplib::Response& to, int status, const std::string& why) {
    to.status = status;
    Send(to, {{"error", why}});
  }

  void Answer(const httplib::Request& asked, httplib::Response& to) {
    try {
      std::optional<RequestsUnderWay::One> ofAddress, ofAccount;
      // A web server that names no addresses must not make one person of all players.
      if (const std::string address = AddressOf(asked); !IsThisMachine(address)) ofAddress.emplace(addresses_, address);
      // A caller without a valid token has no account here: strangers must not use up an account's limits.
      const Caller caller = pool_.WhoAsks(TokenOf(asked), static_cast<std::int64_t>(Now()));
      if (!caller.User.empty()) ofAccount.emplace(accounts_, caller.User).WaitForTurn();
      if (ofAddress) ofAddress->WaitForTurn();
      Json said;  // an initialiser list would copy the answer
      said["answer"] = AnswerWithinLimits(asked, caller);
      Send(to, std::move(said));
    } catch (const BackendError& refused) {
      Refuse(to, static_cast<int>(refused.Status), refused.what());
    } catch (const Unreachable& trouble) {
      Refuse(to, 503, trouble.what());
    } catch (const Json::exception&) {
      Refuse(to, 400, "This is no request");
    } catch (const engine::FormatError&) {
      Refuse(to, 400, "This is no request");
    } catch (const std::exception& error) {
      engine::LogError(std::string("A fault of the service: ") + error.what());
      Refuse(to, 503, "The service has a fault");
    }
  }

  Json AnswerWithinLimits(const httplib::Request& asked, const Caller& caller) {
    if (std::ranges::count(asked.body, ',') > MostEntries) throw BackendError(413, "The request has too many entries");
    const Json request = engine::ParseMessage(asked.body);
    const std::string procedure = request.at("procedure");
    const Json& arguments = request.at("arguments");
    const auto now = static_cast<std::int64_t>(Now());
    // Limits count by the steady clock. By the service's clock they would last longer once that is put back.
    const auto steady = static_cast<std::int64_t>(engine::DateTime::SteadyUtcNow().UnixSeconds());
    const auto checkAllowance = [&] { CheckAllowance(procedure, arguments, AddressOf(asked), caller.User, steady); };
    if (!LateAnswers::Keeps(procedure)) {
      checkAllowance();
      if (procedure == "signIn") return SignIn(arguments, AddressOf(asked), now, steady);
      return pool_.Answer(procedure, arguments, caller, now);
    }

    const std::string id = Fingerprint(TokenOf(asked) + request.at("id").get<std::string>());
    std::unique_lock lock(late_.Mutex);  // a repeated deletion waits until the first try is answered
    if (const auto* const answer = late_.Find(id)) return answer->Get();
    checkAllowance();
    if (IsAboutCode(procedure)) lock.unlock();  // one that waits must not hold up the codes of all players
    LateAnswers::Answer answer;
    try {
      answer.Body = pool_.Answer(procedure, arguments, caller, now);
    } catch (const BackendError& refused) {
      // A refused request has changed nothing but the number of tries for codes: repeated, it is refused again.
      if (!refused.IsFinal() || !IsAboutCode(procedure)) throw;
      answer.Refusal = refused;
    }
    if (!lock.owns_lock()) lock.lock();
    late_.Add(id, answer, steady);
    return answer.Get();
  }

  // Limits new accounts, since each can fill its part of the disk. Counts only those that were made: while the database
  // cannot write, games ask again and again.
  Json SignIn(const Json& arguments, const std::string& address, std::int64_t now, std::int64_t steady) {
    // A web server that names no addresses must not keep out all new players for a day.
    const bool isNew = !IsThisMachine(address) && !pool_.HasAccount(arguments);
    if (isNew && newAccounts_.IsUsedUp(address, steady))
      throw BackendError(429, "Too many new players have come from this network today. Try again tomorrow.");
    Json answer = pool_.Answer("signIn", arguments, {}, now);
    if (isNew) newAccounts_.Take(address, steady);
    return answer;
  }

  void CheckAllowance(const std::string& procedure, const Json& arguments, const std::string& address,
                      const std::string& account, std::int64_t now) {
    static const std::set<std::string, std::less<>> signIns = {"signIn", "renew", "platformPlayer", "link"};
    bool allowed = true;
    if (signIns.contains(procedure)) {
      const std::string proof = arguments.value(procedure == "renew" ? "refresh" : "secret", "");
      allowed = signIns_.Take(address, now) && signInsByProof_.Take(Fingerprint(proof), now);
    } else if (IsAboutCode(procedure)) {
      allowed = codes_.Take(address, now) && (account.empty() || codes_.Take("account " + account, now));
    }
    if (!allowed) throw BackendError(429, "Too many tries. Wait a little.");
  }

  DatabasePool& pool_;
  Allowance signIns_, signInsByProof_;  // by address; by the secret or token that was tried
  Allowance newAccounts_;  // by address
  Allowance codes_;  // by address, and by account
  LateAnswers late_;
  RequestsUnderWay accounts_{1, 4};  // a device sends one request at a time
  RequestsUnderWay addresses_;  // a request counts until it is answered, also if its player has hung up
  ServiceClock clock_;
  BoundedHttpServer http_;
  std::thread thread_;  // last: it uses all of the above
};

HttpService::HttpService(DatabasePool& pool, const Settings& settings)
    : server_(std::make_unique<Server>(pool, settings)) {}
HttpService::~HttpService() = default;
int HttpService::Port() const { return server_->Port; }

}  // namespace services
