#pragma once
#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "framework/events/game_event_data.h"
#include "framework/objects/singleton.h"
#include "game/criteria/criteria_client.h"

namespace Vantor::Criteria {

bool IsRunCriteria(CriteriaTrigger trigger);  // counted during a run
bool IsStaticCriteria(CriteriaTrigger trigger);  // counted for the account, outside of runs

// Counts criteria of runs and of the account for its clients.
class CriteriaSystem final : public Object, public Singleton<CriteriaSystem> {
 public:
  static void ResetInstance() { DropInstance(); }  // also forgets all clients
  static void RegisterClient(ICriteriaClient& client) { Instance().Clients_.push_back(&client); }
  static void StartTrackingRun() { Instance().Start(); }  // discards the values of an unfinished run
  static void StopTrackingRun() { Instance().Stop(); }  // passes the results to the clients
  void PrepareRequests(nlohmann::ordered_json& requests) const;  // what the clients would send if the run ended now
  // What the clients would send after an event of the account. `request`: see CriteriaStaticValueTracker.
  void PrepareRequests(CriteriaTrigger trigger, std::int64_t change, const std::string& request,
                       nlohmann::ordered_json& requests) const;

  const std::string& Name() const override;

 private:
  friend class Singleton<CriteriaSystem>;
  using Client = Ref<ICriteriaClient>;

  CriteriaSystem();  // starts listening to account events
  void Start();
  void ReadRunnerAndPet();
  void Stop();
  void ListenToRun();
  void Listen(int event, std::function<void(const IGameEventData*)> count);
  void StopListening();
  void Count(CriteriaTrigger trigger, double value, const IGameEventData* data = nullptr, bool absolute = false);
  bool Passes(const Criterion& criterion, const IGameEventData* data) const;
  void OnAccountEvent(CriteriaTrigger trigger, const IGameEventData* data);
  // Calls `tell` with each client that has trackers for the trigger, and with these.
  template <class F>
  void EachThatCounts(CriteriaTrigger trigger, std::int64_t change, std::int64_t total, const std::string& request,
                      F tell) const;

  std::vector<Client> Clients_;

  // ---- the run ----
  bool IsTrackingRun_ = false;
  std::vector<std::pair<Client, ICriteriaClient::RunTrackers>> ClientTrackers_;
  std::map<CriteriaTrigger, ICriteriaClient::RunTrackers> RunValueTrackers_;
  std::set<CriteriaModifier> broken_;  // conditions that the run no longer meets
  std::vector<int> events_;  // events with a listener
  std::string runner_, pet_;  // ids in this run; empty if none
};

}  // namespace Vantor::Criteria
