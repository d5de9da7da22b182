#include "game/account/purse/uncounted_events.h"

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/account/request_notes.h"
#include "services/backend/answers.h"
#include "services/backend/nakama_system.h"
#include "services/backend/outbox.h"

namespace Vantor {

using services::Json;

static constexpr RequestNotes Purchases("unfinished_purchase.json");  // each note holds the "requests" to send

static std::string counted;  // request id of the purchase that RequestFor is asked about; empty at other times
namespace {
struct Counting {
  explicit Counting(const std::string& request) { counted = request; }
  ~Counting() { counted.clear(); }
  Counting(const Counting&) = delete;
};
}  // namespace

std::string UncountedEvents::RequestFor(std::string_view event) {
  return counted.empty() ? "" : Format("{0} {1}", counted, event);
}

void UncountedEvents::Keep(const std::string& request, const Events& events) {
  if (events.empty()) return;
  Json requests = Prepare(request, events);
  if (requests.empty()) return;
  Purchases.Keep(request, {{"requests", std::move(requests)}});
}
Json UncountedEvents::Prepare(const std::string& request, const Events& events) {
  const Counting counting(request);
  Json requests = Json::array();
  for (const auto& [event, change] : events) Preparing(event, change, requests);
  return requests;
}
void UncountedEvents::Forget(const std::string& request) { Purchases.Forget(request); }

void UncountedEvents::Count(const std::string& request) {
  {
    const Counting counting(request);
    GameEventSystem::Inst().EndFrame();
  }
  GameEventSystem::Inst().DeliverAll();  // these events may have finished quests, which is counted, too
  Forget(request);
}

Task<> UncountedEvents::HandIn() {
  auto& server = Services().Resolve<NakamaSystem>();
  return Purchases.SettleAll(server, [&server](const std::string& request, const Json& note, bool isBooked) {
    if (isBooked) {
      Log("The last game ended in the middle of a purchase or a claim, which is counted now.");
      server.Outbox().TakeOver(note.at("requests"));
    }
    Forget(request);
  });
}

}  // namespace Vantor
