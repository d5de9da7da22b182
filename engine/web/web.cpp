/*
 * Sends web requests through libcurl on one worker thread. AskWeb queues a call and wakes the
 * worker, which starts it, drives all running transfers together and posts each finished answer to
 * the scheduler, from where it reaches the task that AskWeb returned. The queue is shared under a
 * mutex. The multi handle belongs to the worker while that runs; other threads may only wake it.
 * The worker starts with the first request and is ended through AtReset.
 */
#include "engine/web/web.h"

#include <curl/curl.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <map>
#include <mutex>
#include <string_view>
#include <thread>

#include "engine/data/register.h"
#include "engine/routines/waiter.h"
#include "engine/system/loaded_library.h"

namespace engine {

namespace {

// Loaded for the first request: the library brings twenty others, which would slow every start of the game.
struct Curl {
  // Must stay the first member: members are initialized in this order, and the lookups below need
  // it.
  const LoadedLibrary Library{"libcurl.so.4"};
  decltype(&curl_easy_init) const Begin = Library.Find("curl_easy_init");
  decltype(&curl_easy_setopt) const Set = Library.Find("curl_easy_setopt");
  decltype(&curl_easy_getinfo) const GetInfo = Library.Find("curl_easy_getinfo");
  decltype(&curl_easy_strerror) const Describe = Library.Find("curl_easy_strerror");
  decltype(&curl_easy_cleanup) const End = Library.Find("curl_easy_cleanup");
  decltype(&curl_slist_append) const AddLine = Library.Find("curl_slist_append");
  decltype(&curl_slist_free_all) const FreeLines = Library.Find("curl_slist_free_all");
  decltype(&curl_multi_init) const BeginAll = Library.Find("curl_multi_init");
  decltype(&curl_multi_add_handle) const Add = Library.Find("curl_multi_add_handle");
  decltype(&curl_multi_remove_handle) const Remove = Library.Find("curl_multi_remove_handle");
  decltype(&curl_multi_perform) const Work = Library.Find("curl_multi_perform");
  decltype(&curl_multi_info_read) const NextEnded = Library.Find("curl_multi_info_read");
  decltype(&curl_multi_poll) const Wait = Library.Find("curl_multi_poll");
  decltype(&curl_multi_wakeup) const Wake = Library.Find("curl_multi_wakeup");
  decltype(&curl_multi_cleanup) const EndAll = Library.Find("curl_multi_cleanup");
};
const Curl& TheLibrary() {
  // Never deleted, so destructors that run late can still call libcurl.
  static const Curl& curl = *new Curl;
  return curl;
}

// The part before an "@" is a user name: http://localhost@example.com leads to example.com.
bool IsOnThisMachine(const std::string& address) {
  // An "@" anywhere counts, even in the path; such an address is then limited to https.
  return address.find('@') == std::string::npos &&
         std::ranges::any_of(
             std::array{"http://localhost", "http://127.0.0.1", "http://[::1]"}, [&](std::string_view start) {
               // Only the end, a port or a path may follow the prefix. A "." there would make
               // localhost the mere beginning of another host's name.
               return address.starts_with(start) &&
                      (address.size() == start.size() || address[start.size()] == ':' || address[start.size()] == '/');
             });
}

// A request in progress. It must not move in memory: the library writes into it.
class Call {
 public:
  Call(WebRequest request, TaskSource<WebAnswer> asker) : request_(std::move(request)), asker_(std::move(asker)) {}
  Call(const Call&) = delete;
  ~Call() {
    // The handle goes first, since it refers to the header list. It must have left the multi
    // handle by then. A call that never began has neither.
    if (handle_) curl_.End(handle_);
    if (headers_) curl_.FreeLines(headers_);
  }

  CURL* Begin() {
    handle_ = curl_.Begin();
    for (const std::string& header : request_.Headers) headers_ = curl_.AddLine(headers_, header.c_str());
    Set(CURLOPT_URL, request_.Address.c_str());
    Set(CURLOPT_HTTPHEADER, headers_);
    if (!request_.Body.empty()) {
      // libcurl does not copy the body, so request_ must keep it until the transfer is over. With
      // the size given, a zero byte does not end the body.
      Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request_.Body.size()));
      Set(CURLOPT_POSTFIELDS, request_.Body.data());
    }
    // Plain http can be read and forged by anyone on the network, so it is allowed only to this machine.
    const bool staysHere = IsOnThisMachine(request_.Address);
    Set(CURLOPT_PROTOCOLS_STR, staysHere ? "http" : "https");
    Set(CURLOPT_REDIR_PROTOCOLS_STR, "https");
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, 5L);
    if (staysHere) Set(CURLOPT_PROXY, "");
    // libcurl takes 0 as "no limit", so 0.0004 seconds, which would be cut to 0, becomes 1
    // millisecond.
    Set(CURLOPT_TIMEOUT_MS, std::max(1L, static_cast<long>(request_.Seconds * 1000)));
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_QUICK_EXIT, 1L);  // a search for a host's address must not delay the end of the game
    Set(CURLOPT_ERRORBUFFER, trouble_);
    Set(CURLOPT_WRITEDATA, this);
    Set(CURLOPT_WRITEFUNCTION, &Call::Take);
    return handle_;
  }

  void End(CURLcode result) {
    // An HTTP error such as 404 arrives here too, with its status and body and no Trouble.
    if (result == CURLE_OK) {
      long status = 0;
      curl_.GetInfo(handle_, CURLINFO_RESPONSE_CODE, &status);
      answer_.Status = static_cast<int>(status);
    } else {
      // The new answer drops any part of the body that has arrived and leaves Status at 0.
      // isTooLong_ is asked first, since libcurl itself would only report a failed write.
      answer_ = {.Trouble = isTooLong_ ? "the answer is too long" : *trouble_ ? trouble_ : curl_.Describe(result)};
    }
    scheduler->Post([asker = std::move(asker_), answer = std::move(answer_)] { asker.Set(answer); });
  }

 private:
  template <class T>
  void Set(CURLoption option, T value) {
    curl_.Set(handle_, option, value);
  }
  static std::size_t Take(char* bytes, std::size_t, std::size_t count, void* self) {
    Call& call = *static_cast<Call*>(self);
    // With MostBytes at 10 and 8 bytes held, 2 more fit but 3 do not. Returning less than `count`
    // makes libcurl abort the transfer.
    call.isTooLong_ = call.answer_.Body.size() + count > call.request_.MostBytes;
    if (call.isTooLong_) return 0;
    call.answer_.Body.append(bytes, count);
    return count;
  }

  const Curl& curl_ = TheLibrary();
  WebRequest request_;
  TaskSource<WebAnswer> asker_;
  WebAnswer answer_;
  bool isTooLong_ = false;
  char trouble_[CURL_ERROR_SIZE] = "";
  CURL* handle_ = nullptr;
  curl_slist* headers_ = nullptr;
};

class Web {
 public:
  Web() : thread_([this] { Work(); }) {}
  ~Web() {
    // The flag is set before the wakeup, so the worker sees it when its wait ends. The multi
    // handle may go only after the join, when the worker no longer uses it.
    ending_ = true;
    curl_.Wake(all_);
    thread_.join();
    curl_.EndAll(all_);
  }

  void Send(std::unique_ptr<Call> call) {
    {
      const std::lock_guard lock(mutex_);
      waiting_.push_back(std::move(call));
    }
    curl_.Wake(all_);
  }

 private:
  void Work() {
    std::map<CURL*, std::unique_ptr<Call>> calls;
    while (!ending_) {
      {
        const std::lock_guard lock(mutex_);
        for (std::unique_ptr<Call>& call : waiting_) {
          CURL* const handle = call->Begin();
          curl_.Add(all_, handle);
          calls.emplace(handle, std::move(call));
        }
        waiting_.clear();
      }
      int count = 0;
      curl_.Work(all_, &count);
      while (const CURLMsg* const message = curl_.NextEnded(all_, &count)) {
        const CURLcode result = message->data.result;  // copied, since Remove frees the message
        // Takes the call out of the map but keeps it alive to the end of this pass, so its handle
        // is cleaned up after Remove.
        const auto ended = calls.extract(message->easy_handle);
        curl_.Remove(all_, ended.key());
        ended.mapped()->End(result);
      }
      // Sleeps until a transfer needs attention or Wake is called. A wakeup sent shortly before
      // this line still counts, so a call queued in between does not wait 60 seconds.
      curl_.Wait(all_, nullptr, 0, 60'000, nullptr);
    }
    // The handles must leave all_ before `calls` is destroyed and cleans them up.
    for (const auto& [handle, call] : calls) curl_.Remove(all_, handle);
  }

  const Curl& curl_ = TheLibrary();
  CURLM* const all_ = curl_.BeginAll();
  std::mutex mutex_;
  std::vector<std::unique_ptr<Call>> waiting_;
  std::atomic<bool> ending_ = false;
  std::thread thread_;  // last: it uses all of the above
};

Web* web = nullptr;

}  // namespace

Task<WebAnswer> AskWeb(WebRequest request) {
  [[maybe_unused]] static const bool endsWithTheGame = (AtReset(&DeleteOne<Web, web>), true);
  const TaskSource<WebAnswer> asker;
  if (TheLibrary().Library) {
    if (!web) web = new Web;
    web->Send(std::make_unique<Call>(std::move(request), asker));
  } else {
    // Posted, not set at once, so that this answer takes the same path as one from the worker.
    scheduler->Post([asker] { asker.Set({.Trouble = "libcurl is not installed"}); });
  }
  return asker.Get();
}

}  // namespace engine
