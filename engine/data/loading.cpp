#include "engine/data/loading.h"

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/loop/cost_of.h"
#include "engine/loop/time.h"

namespace engine {

std::shared_ptr<LoadRequest> Loads::Begin(std::string reference, bool (*fits)(Object&)) {
  auto request = std::make_shared<LoadRequest>();
  request->Reference = std::move(reference);
  request->DueFrame = Time::Frame() + 2;
  request->Fits = fits;
  pending_.push_back(request);
  return request;
}

Loads::~Loads() {
  // Callbacks hold a shared_ptr to their own request: without this, such a circle would never be freed.
  for (const auto& request : pending_) request->WhenDone.clear();
}

void Loads::Report() {
  const CostOf cost("loading");
  const auto pending = std::exchange(pending_, {});
  for (const auto& request : pending) {
    if (request->Released) {
      request->WhenDone.clear();
      request->Finished.Cancel();
    }
    if (request->Released || request->State != LoadState::Loading) continue;
    if (Time::Frame() < request->DueFrame) {
      pending_.push_back(request);
    } else {
      request->Finish();
    }
  }
}

void LoadRequest::Finish() {
  Found = assets->Find(Reference);
  if (Found && Fits(*Found)) {
    State = LoadState::Succeeded;
    Finished.Set();
  } else {
    State = LoadState::Failed;
    const std::string why = Found ? "is of another class" : assets->Exists(Reference) ? "is broken" : "is unknown";
    Finished.Fail(std::make_exception_ptr(NotFound("Asset \"" + Reference + "\" " + why + ".")));
    Finished.Get().Error();  // marks the error as seen: callers may ask the handle for it and never await the task
  }
  for (const auto& call : std::exchange(WhenDone, {})) {
    if (Released) return;
    try {
      call();
    } catch (...) {
      LogException(std::current_exception(), "After loading " + Reference);
    }
  }
}

}  // namespace engine
