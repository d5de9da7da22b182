#pragma once
#include <nlohmann/json_fwd.hpp>
#include <optional>

#include "engine/data/event.h"
#include "engine/routines/task.h"
#include "game/account/records/saved_records.h"
#include "services/backend/change.h"

namespace Vantor::CustomMetaData {

// The shop's record. Purchases and watched videos say which record they are based on, so that they never undo what
// another device of the player has changed: the backend refuses them if it holds a newer one.
class ShopRecord final : public Object, public CustomMetaDataInfo<ShopPersistentData> {
 public:
  const std::string& Name() const override;

  // Lets a purchase change the record, too: both are booked or neither.
  void BeginPurchase(Change& purchase, const std::function<void()>& mark);  // `mark` changes the record
  enum class PurchaseEnd { Booked, Refused, Unanswered };
  void EndPurchase(PurchaseEnd end);  // undoes the marks of a purchase that is not booked
  bool IsBuying() const { return beforePurchase_.has_value(); }
  // After a purchase without an answer, until the backend has told what it holds.
  bool IsInDoubt() const { return isInDoubt_; }
  double LastDoubtEnded() const { return lastDoubtEnded_; }  // real time
  Event<> DoubtChanged;

  // Counts a watched video for the ware, and returns the request that the outbox is to send.
  nlohmann::ordered_json CountVideo(const std::string& ware);
  // The record `held` with the videos that such a request counts between `was` and `written`.
  static nlohmann::ordered_json CountVideosAnew(const nlohmann::ordered_json& was,
                                                const nlohmann::ordered_json& written,
                                                const nlohmann::ordered_json& held);

 private:
  struct State {
    ShopPersistentData Data;
    ItemProperties Known;
  };
  Task<> FindOut();

  std::optional<State> beforePurchase_;  // null: no purchase is being asked
  bool isInDoubt_ = false;
  double lastDoubtEnded_ = 0;
};

}  // namespace Vantor::CustomMetaData
