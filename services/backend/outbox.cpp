#include "services/backend/outbox.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/data/json_parser.h"
#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "services/backend/backend_error.h"
#include "services/backend/connection.h"
#include "services/backend/nakama_system.h"

namespace services {

static constexpr double FirstPause = 1, LongestPause = 60;  // seconds between two tries
static std::filesystem::path File() { return engine::DataFolder() / "outbox.json"; }

// Room that is kept free for the letters: who closes the game while the disk is full loses nothing that way.
static std::filesystem::path Reserve() { return engine::DataFolder() / "outbox.reserve"; }
static void KeepReserve() {
  std::error_code unknown;
  if (std::filesystem::exists(Reserve(), unknown)) return;
  try {
    engine::WriteFile(Reserve(), std::string(1 << 16, ' '));
  } catch (const engine::FileError& error) {  // who plays on a full disk has been told
    engine::LogWarning(error.what());
  }
}
static void WriteLetters(const std::string& text) {
  try {
    engine::WriteFile(File(), text);
  } catch (const engine::FileError& error) {
    if (!error.NoRoom || !std::filesystem::remove(Reserve())) throw;
    engine::WriteFile(File(), text);
  }
}

struct Outbox::Letter {
  std::string User, Procedure, Request;
  Json Arguments;
};

Outbox::Outbox(NakamaSystem& server) : server_(&server) {
  engine::ReadOrSetAside(File(), [&](const std::string& text) {
    std::vector<Letter> letters;
    for (const Json& letter : engine::ParseMessage(text)) {
      const Json& arguments = letter.at("arguments");
      letters.push_back({letter.at("user"), letter.at("procedure"), arguments.at("request"), arguments});
    }
    letters_ = std::move(letters);
  });
  KeepReserve();
}
Outbox::~Outbox() = default;
const std::string& Outbox::Name() const {
  static const std::string name = "Outbox";
  return name;
}

void Outbox::Forget() {
  keeps_ = false;
  engine::DeleteFile(File());
}

void Outbox::Save() {
  if (!keeps_) return;
  Json json = Json::array();
  for (const Letter& letter : letters_)
    json.push_back({{"user", letter.User}, {"procedure", letter.Procedure}, {"arguments", letter.Arguments}});
  try {
    WriteLetters(json.dump());
    isSaved_ = true;
  } catch (const std::exception& error) {
    isSaved_ = false;
    engine::LogError(std::string("What the backend has not answered yet cannot be kept. ") + error.what());
  }
}

std::vector<Outbox::Letter>::iterator Outbox::Find(const std::string& request) {
  return std::ranges::find(letters_, request, &Letter::Request);
}
void Outbox::Remove(const std::string& request) {
  letters_.erase(Find(request));
  Save();
}

bool Outbox::IsEmpty() const { return std::ranges::find(letters_, server_->UserId(), &Letter::User) == letters_.end(); }

Amounts Outbox::Currencies() const {
  Amounts sums;
  for (const Letter& letter : letters_) {
    if (letter.User != server_->UserId() || !letter.Arguments.contains("currencies")) continue;
    for (const auto& [code, amount] : letter.Arguments["currencies"].items()) {
      const std::int64_t* const sum = Lookup(sums, code);
      Put(sums, code, (sum ? *sum : 0) + amount.get<std::int64_t>());
    }
  }
  return sums;
}

void Outbox::EachWaiting(std::string_view procedure, const std::function<void(const Json&)>& call) const {
  for (const Letter& letter : letters_)
    if (letter.User == server_->UserId() && letter.Procedure == procedure) call(letter.Arguments);
}

void Outbox::SendWhatIsLeft() {
  for (const Letter& left : std::vector(letters_))
    if (left.User == server_->UserId()) SendUntilAnswered(left.Request);
}

engine::Task<> Outbox::Send(std::string procedure, Json arguments) {
  const std::string request = arguments.at("request");
  letters_.push_back({server_->UserId(), std::move(procedure), request, std::move(arguments)});
  Save();
  engine::Task<> sent = SendUntilAnswered(request);
  WaitingChanged();
  return sent;
}

engine::Task<> Outbox::SendUntilAnswered(std::string request) {
  const Letter letter = *Find(request);
  for (double pause = FirstPause;; pause = std::min(2 * pause, LongestPause)) {
    Json answer;
    std::exception_ptr refusal;
    try {
      answer = co_await server_->Ask(letter.Procedure, letter.Arguments);
    } catch (const BackendError& refused) {
      // Something may only be missing because it comes with a letter that went out before.
      const bool isFirst = std::ranges::find(letters_, letter.User, &Letter::User)->Request == request;
      if (refused.IsFinal() && isFirst) refusal = std::current_exception();
    } catch (const Unreachable&) {
    }
    if (refusal) {
      Remove(request);
      WaitingChanged();
      std::rethrow_exception(refusal);
    }
    if (!answer.is_null()) {
      Remove(request);
      co_return Answered(letter.Procedure, request, answer);
    }
    co_await server_->Client().Line().PauseBeforeRetry(pause);
    if (!isSaved_) Save();
  }
}

}  // namespace services
