#pragma once
#include <map>
#include <set>
#include <vector>

#include "framework/events/game_event_data.h"
#include "framework/objects/singleton.h"
#include "game/criteria/criteria_client.h"

namespace Vantor::Criteria {

// Counts for its clients what happens in a run and to the account.
class CriteriaSystem final : public Object, public Singleton<CriteriaSystem> {
 public:
  static void RegisterClient(ICriteriaClient& client) { Instance().Clients_.push_back(&client); }
  static void StartTrackingRun() { Instance().Start(); }  // what an unfinished run has counted is dropped
  static void StopTrackingRun() { Instance().Stop(); }  // and the clients get their trackers back

  const std::string& Name() const override;

 private:
  friend class Singleton<CriteriaSystem>;
  using Client = Ref<ICriteriaClient>;

  CriteriaSystem();  // listens to what happens to the account
  void Start();
  void Stop();
  void ListenToRun();
  void Listen(int event, std::function<void(const IGameEventData*)> count);
  void StopListening();
  void Count(CriteriaTrigger trigger, double value, const IGameEventData* data = nullptr, bool absolute = false);
  bool Passes(const Criterion& criterion, const IGameEventData* data) const;
  void OnAccountEvent(CriteriaTrigger trigger, const IGameEventData* data);

  std::vector<Client> Clients_;

  // ---- the run ----
  bool IsTrackingRun_ = false;
  std::vector<std::pair<Client, ICriteriaClient::RunTrackers>> ClientTrackers_;
  std::map<CriteriaTrigger, ICriteriaClient::RunTrackers> RunValueTrackers_;
  std::set<CriteriaModifier> broken_;  // conditions that the run does not meet any more
  std::vector<int> events_;  // that are listened to
  std::string runner_, pet_;  // who runs; empty for none
};

}  // namespace Vantor::Criteria
