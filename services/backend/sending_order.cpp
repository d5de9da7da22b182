#include "services/backend/sending_order.h"

#include <algorithm>

#include "services/backend/backend_error.h"

namespace services {
namespace {

// For the game's own backend. Each request goes at once: a purchase that is sent next must not overtake it.
class AtOnce final : public SendingOrder {
 public:
  using SendingOrder::SendingOrder;
  bool MayGo(const WaitingRequest&) const override { return true; }
  bool MayGo(const std::string&, const Json&) const override { return true; }
};

// For a shared backend. The requests of each kind go one by one, those that are stuck last: one that the backend does
// not answer holds up all others for a while. Nothing overtakes an older update of the same property, which would be
// booked last.
class OneByOne final : public SendingOrder {
 public:
  using SendingOrder::SendingOrder;
  bool MayGo(const WaitingRequest& request) const override {
    const Line line = LineOf(request.User, request.ChangesBag());
    return line.Next ? line.Next->Id == request.Id : request.IsStuck;
  }
  bool MayGo(const std::string& user, const Json& arguments) const override {
    const Line line = LineOf(user, true);
    return !line.Next && !UpdatesAny(arguments, line.PropertiesBefore);
  }
  // Whether a request is based on old data is certain, since no older update of the same property still waits.
  bool IsFinal(const BackendError& refused, const WaitingRequest& request) const override {
    return refused.Status == BackendError::Outdated || SendingOrder::IsFinal(refused, request);
  }

 private:
  struct Line {
    const WaitingRequest* Next = nullptr;  // the request to send next; null: all are stuck, or wait for stuck ones
    std::set<std::string> PropertiesBefore;  // those that the requests before it update
  };
  Line LineOf(const std::string& user, bool changesBag) const {
    Line line;
    for (const WaitingRequest& waiting : waiting_) {
      if (waiting.User != user || waiting.ChangesBag() != changesBag) continue;
      if (!waiting.IsStuck && !UpdatesAny(waiting.Arguments, line.PropertiesBefore)) {
        line.Next = &waiting;
        break;
      }
      line.PropertiesBefore.merge(UpdatedPropertiesOf(waiting.Arguments));
    }
    return line;
  }
};

}  // namespace

std::unique_ptr<SendingOrder> SendingOrder::For(const Connection& connection, const Requests& waiting) {
  if (connection.IsShared()) return std::make_unique<OneByOne>(waiting);
  return std::make_unique<AtOnce>(waiting);
}

// A refusal is only final for the player's oldest request: a later one may need what an older one brings. Statistics
// are one kind of requests, all others the other.
bool SendingOrder::IsFinal(const BackendError& refused, const WaitingRequest& request) const {
  const auto oldest = std::ranges::find_if(waiting_, [&](const WaitingRequest& waiting) {
    return waiting.User == request.User && waiting.ChangesBag() == request.ChangesBag();
  });
  return refused.IsFinal() && (oldest == waiting_.end() || oldest->Id == request.Id);
}

}  // namespace services
