#pragma once
#include <memory>
#include <vector>

#include "services/backend/waiting_request.h"

namespace services {

struct BackendError;

// Decides when a request may leave the outbox, and which refusals are final. `waiting` are all requests in the outbox,
// oldest first.
class SendingOrder {
 public:
  using Requests = std::vector<WaitingRequest>;
  static std::unique_ptr<SendingOrder> For(const Connection& connection, const Requests& waiting);
  explicit SendingOrder(const Requests& waiting) : waiting_(waiting) {}
  virtual ~SendingOrder() = default;

  virtual bool MayGo(const WaitingRequest& request) const = 0;
  // The same for a change of this player that is sent without the outbox.
  virtual bool MayGo(const std::string& user, const Json& arguments) const = 0;
  virtual bool IsFinal(const BackendError& refused, const WaitingRequest& request) const;

 protected:
  const Requests& waiting_;
};

}  // namespace services
