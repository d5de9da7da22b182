/*
 * Answers the named procedures of the service, such as signing in, belongings, purchases and
 * nests. Two tables map each name to the token it needs and a function that passes the arguments
 * to the accounts, codes, belongings, achievements, sales or nest. Answer looks among the reads
 * first and runs those without opening a transaction; other names go through Write, which checks
 * the offer, the token and the account before it runs the function. All parts work on one
 * database, so the steps of a write are kept together or not at all.
 */
#include "services/local/procedures.h"

#include "engine/text/guid.h"
#include "services/backend/backend_error.h"
#include "services/backend/secret.h"

namespace services {

// The achievements, sales and nest get references to the same belongings and rewards, so both must
// be declared before them in the class: members are built in the order of declaration, not of this
// list. The database must outlive this object, which is why PlayersDatabase::Close drops the
// procedures first.
Procedures::Procedures(Database& database, const Catalogue& catalogue, For whom, std::uint64_t seed)
    : database_(database),
      catalogue_(catalogue),
      whom_(whom),
      accounts_(database),
      codes_(database),
      belongings_(database, catalogue),
      rewards_(catalogue, seed),
      achievements_(database, catalogue, rewards_, belongings_),
      sales_(database, catalogue, rewards_, belongings_),
      nest_(database, catalogue, rewards_, belongings_) {}

// A player keeps the same variant on all devices, as long as the shares are unchanged.
static Json VariantsOf(const Json& experiments, const std::string& user) {
  Json variants = Json::object();
  for (const auto& [name, shares] : experiments.items()) {
    std::int64_t all = 0;
    for (const Json& share : shares) all += share.get<std::int64_t>();
    // An experiment without shares is left out of the answer; the remainder below would otherwise
    // divide by zero.
    if (all <= 0) continue;
    // The name is part of the hashed text, so that a player's place in one experiment does not
    // decide his place in the next. Twelve hexadecimal digits are 48 bits, which fit a signed
    // 64-bit number.
    std::int64_t place = std::stoll(Fingerprint(name + user).substr(0, 12), nullptr, 16) % all;
    // Walks through the shares until the place falls into one. With shares a: 30 and b: 70, all is
    // 100; a place of 45 is not below 30, becomes 15, and is below 70, so the variant is b.
    for (const auto& [variant, share] : shares.items()) {
      // The loop goes on after a match, but the place is negative from then on, and the first
      // condition keeps a later variant from replacing the chosen one.
      if (place >= 0 && place < share.get<std::int64_t>()) variants[name] = variant;
      place -= share.get<std::int64_t>();
    }
  }
  return variants;
}

// What a procedure's function gets to see. The arguments are a reference to those of the caller,
// so a Question must not be kept beyond the call.
struct Procedures::Question {
  const Json& Arguments;
  std::string User;  // empty if the procedure needs no token
  std::int64_t Now;

  // Throws a Json exception if the argument is missing or is no string; Answer turns that into
  // error 400, so the functions in the tables need no checks of their own.
  std::string Text(const char* argument) const { return Arguments.at(argument).get<std::string>(); }
};

// An entry of the tables. The function is a plain pointer, so its lambda can capture nothing and
// reaches the service through `parts`.
struct Procedures::Procedure {
  enum class Token { None, Player, LivePlayer } Needs;
  Json (*Answer)(Procedures& parts, const Question& asked);
  enum class Offer { Always, OnThisDevice, ToDevelopers } Offered = Offer::Always;

  // Gives an empty user for procedures without a token, and Write takes that as a sign that there
  // is no account to lock.
  std::string UserFrom(const Caller& caller) const {
    switch (Needs) {
      case Token::None: return {};
      case Token::Player: return caller.UserFor("auth");
      case Token::LivePlayer: return caller.UserFor("live");
    }
    return {};
  }
};

// Entries here run without a transaction and must not change the database. Answer does not ask
// Offers about them either, so a limit set in Offered would have no effect in this table.
const Procedures::Table& Procedures::Reads() {
  using enum Procedure::Token;
  using Parts = Procedures&;
  using Asked = const Question&;
  static const Table reads = {
      {"platformPlayer",
       {None,
        [](Parts parts, Asked asked) -> Json {
          const std::string player = parts.codes_.PlayerOf(asked.Text("secret"));
          return {{"player", player}, {"devices", parts.codes_.DevicesOf(player)}};
        }}},
      {"lostAccount",
       {None,
        [](Parts parts, Asked asked) -> Json {
          const std::string secret = asked.Text("secret");
          // Checks the kind of service itself, since reads are not filtered by Offers. A shared
          // service says "found": false without searching.
          return {{"found", parts.whom_ == For::ThisDevice && !parts.accounts_.FindLost(secret).empty()}};
        }}},

      {"experiments",
       {LivePlayer, [](Parts parts, Asked asked) { return VariantsOf(parts.catalogue_.Experiments(), asked.User); }}},
      {"liveEvents",
       {LivePlayer, [](Parts parts, Asked asked) { return parts.achievements_.LiveEvents(asked.User, asked.Now); }}},
      {"liveProperties",  // always empty: no flag of this backend depends on them
       {LivePlayer, [](Parts, Asked) { return Json::object(); }}},
      {"flags",
       {LivePlayer,
        [](Parts parts, Asked asked) {
          const Json& flags = parts.catalogue_.Flags();
          Json named = Json::object();
          // Names that the catalogue does not know are left out of the answer instead of failing
          // the whole request.
          for (const Json& name : asked.Arguments.at("names"))
            if (const auto flag = flags.find(name.get<std::string>()); flag != flags.end()) named[flag.key()] = *flag;
          return named;
        }}},

      {"account",
       {Player,
        [](Parts parts, Asked asked) {
          Json account = parts.accounts_.Describe(asked.User);
          if (asked.Arguments.value("owned", false)) {
            account["wallet"] = parts.belongings_.Wallet(asked.User);
            account["all"] = parts.belongings_.Items(asked.User);
          }
          return account;
        }}},
      {"achievements",
       {Player, [](Parts parts, Asked asked) { return parts.achievements_.All(asked.User, asked.Now); }}},
      {"catalogue", {Player, [](Parts parts, Asked) -> Json { return parts.catalogue_.Cards(); }}},
      {"items", {Player, [](Parts parts, Asked asked) { return parts.belongings_.Items(asked.User); }}},
      {"isBooked",  // whether a change or a purchase with that request id is booked
       {Player,
        [](Parts parts, Asked asked) -> Json {
          return {{"booked", parts.belongings_.Knows(asked.User, asked.Text("id"))}};
        }}},
      {"nest", {Player, [](Parts parts, Asked asked) { return parts.nest_.All(asked.User, asked.Now); }}},
      {"placements", {Player, [](Parts parts, Asked) { return parts.catalogue_.Placements(); }}},
      {"stats", {Player, [](Parts parts, Asked asked) { return parts.belongings_.Stats(asked.User); }}},
      {"store", {Player, [](Parts parts, Asked asked) { return parts.sales_.All(asked.User, asked.Now); }}},
      {"wallet",
       {Player,
        [](Parts parts, Asked asked) -> Json {
          return {{"wallet", parts.belongings_.Wallet(asked.User)}};
        }}},
  };
  return reads;
}

// Makes a table entry from a method that takes the user, the arguments and the time.
// Call<&Procedures::nest_, &Nest::Lay>, for example, runs parts.nest_.Lay with these three.
// Methods with other parameters, such as Belongings::Apply, need a lambda.
template <auto Part, auto Method>
Json Procedures::Call(Procedures& parts, const Question& asked) {
  return ((parts.*Part).*Method)(asked.User, asked.Arguments, asked.Now);
}

// Each entry runs inside the transaction that Answer has opened, and if it needs a token, after
// its player was locked. A name that is also among the reads would never be reached here.
const Procedures::Table& Procedures::Writes() {
  using enum Procedure::Token;
  using enum Procedure::Offer;
  using Parts = Procedures&;
  using Asked = const Question&;
  static const Table writes = {
      {"signIn",
       {None,
        [](Parts parts, Asked asked) {
          bool isNew = false;
          const std::string proof = parts.ProofFrom(asked.Arguments);
          const std::string user = parts.accounts_.SignIn(asked.Text("identity"), proof, asked.Now, isNew);
          // Only a new account gets the start, or each sign-in would give it again. Both are
          // written in one transaction, so no account is left without its start if this fails.
          if (isNew) parts.belongings_.GiveStart(user);
          return parts.accounts_.NewSession(user, asked.Now);
        }}},
      {"renew",
       {None, [](Parts parts, Asked asked) { return parts.accounts_.Renew(asked.Text("refresh"), asked.Now); }}},
      {"adoptLostAccount",
       {None,
        [](Parts parts, Asked asked) {
          const std::string secret = asked.Text("secret"), user = parts.accounts_.FindLost(secret);
          // Finding no lost account is not an error: nothing is linked, and the answer is the same
          // empty object.
          if (!user.empty()) parts.accounts_.Link(user, "device", secret);
          return Json::object();
        },
        OnThisDevice}},
      {"liveSignIn",
       {Player,
        [](Parts parts, Asked asked) {
          // The identity sent must be the very id for which the token was issued; a valid token of
          // one player cannot begin a live session for another.
          if (asked.Text("identity") != asked.User)
            throw BackendError(403, "Live operations know each player by his own id alone");
          return parts.accounts_.NewLiveSession(asked.User, asked.Now);
        }}},
      {"link",
       {Player,
        [](Parts parts, Asked asked) {
          parts.accounts_.Link(asked.User, asked.Text("identity"), parts.ProofFrom(asked.Arguments));
          return Json::object();
        }}},
      {"unlink",
       {Player,
        [](Parts parts, Asked asked) {
          parts.accounts_.Unlink(asked.User, asked.Text("identity"), parts.ProofFrom(asked.Arguments));
          return Json::object();
        }}},
      {"deleteAccount",
       {Player,
        [](Parts parts, Asked asked) {
          // Comes before the account is deleted, because the id whose codes are forgotten is read
          // from that account. It is empty if none was linked.
          parts.codes_.Forget(parts.accounts_.Describe(asked.User).value("google", ""));
          parts.accounts_.Delete(asked.User);
          parts.belongings_.DeleteAll(asked.User);
          parts.achievements_.DeleteAll(asked.User);
          parts.sales_.DeleteAll(asked.User);
          parts.nest_.DeleteAll(asked.User);
          return Json::object();
        }}},

      {"showCode",
       {Player,
        [](Parts parts, Asked asked) {
          std::string player = parts.accounts_.Describe(asked.User).value("google", "");
          // A player without such an id gets a random one, which is linked to his account at once,
          // so that the next call finds the same id in Describe instead of making another.
          if (player.empty()) parts.accounts_.Link(asked.User, "google", player = engine::Guid::Random().ToString());
          return parts.codes_.Show(player, asked.Text("secret"), asked.Now);
        }}},
      {"enterCode",
       {Player,
        [](Parts parts, Asked asked) {
          parts.codes_.Enter(asked.Text("code"), asked.Text("secret"), asked.Now);
          return Json::object();
        }}},
      {"giveCodeBack",
       {Player,
        [](Parts parts, Asked asked) {
          parts.codes_.GiveBack(asked.Text("code"), asked.Text("secret"));
          return Json::object();
        }}},

      {"change",
       {Player, [](Parts parts, Asked asked) { return parts.belongings_.Apply(asked.User, asked.Arguments); }}},
      {"updateStats",
       {Player, [](Parts parts, Asked asked) { return parts.belongings_.UpdateStats(asked.User, asked.Arguments); }}},
      {"buy", {Player, Call<&Procedures::sales_, &Sales::Buy>}},

      {"updateAchievements", {Player, Call<&Procedures::achievements_, &Achievements::Update>}},
      {"claimAchievements", {Player, Call<&Procedures::achievements_, &Achievements::Claim>}},
      {"claimFormerAchievements", {Player, Call<&Procedures::achievements_, &Achievements::ClaimFormer>}},

      {"beginUnlockableVideos",
       {Player,
        [](Parts parts, Asked asked) {
          // BeginVideos returns nothing, so the nest is read afterwards, in the same transaction,
          // and the answer already shows the new period.
          parts.nest_.BeginVideos(asked.User, asked.Now);
          return parts.nest_.All(asked.User, asked.Now);
        }}},
      {"custom_rpc_id_unlockables_create", {Player, Call<&Procedures::nest_, &Nest::Lay>}},
      {"custom_rpc_id_unlockables_advance_percent", {Player, Call<&Procedures::nest_, &Nest::Advance>}},
      {"startUnlockable", {Player, Call<&Procedures::nest_, &Nest::Start>}},
      {"finishUnlockable", {Player, Call<&Procedures::nest_, &Nest::Finish>}},
      {"claimUnlockable", {Player, Call<&Procedures::nest_, &Nest::Claim>}},
      {"buyUnlockableSlot", {Player, Call<&Procedures::nest_, &Nest::BuySlot>}},

      {"endPause",
       {Player,
        [](Parts parts, Asked asked) {
          // Like the other developers' procedures for sales, answers with the whole store as it is
          // after the change.
          parts.sales_.EndPause(asked.User, asked.Text("of"));
          return parts.sales_.All(asked.User, asked.Now);
        },
        ToDevelopers}},
      {"forgetPurchases",
       {Player,
        [](Parts parts, Asked asked) {
          parts.sales_.ForgetPurchases(asked.User);
          return parts.sales_.All(asked.User, asked.Now);
        },
        ToDevelopers}},
      {"fillCounter",
       {Player,
        [](Parts parts, Asked asked) {
          parts.sales_.FillCounter(asked.User, asked.Text("name"));
          return parts.sales_.All(asked.User, asked.Now);
        },
        ToDevelopers}},
      {"custom_rpc_id_progression_achievements_reset",
       {Player,
        [](Parts parts, Asked asked) {
          parts.achievements_.Forget(asked.User, asked.Text("category"));
          return Json::object();
        },
        ToDevelopers}},
  };
  return writes;
}

// PlayersDatabase::Answer uses this to decide whether its file needs a new copy. A procedure that
// writes but stands among the reads would not cause one.
bool Procedures::OnlyReads(std::string_view procedure) { return Reads().contains(procedure); }

// Asked at each request and not when the table is built, because ServesDevelopers may change in
// between: PlayersDatabase sets it before each answer.
bool Procedures::Offers(const Procedure& procedure) const {
  switch (procedure.Offered) {
    case Procedure::Offer::Always: return true;
    case Procedure::Offer::OnThisDevice: return whom_ == For::ThisDevice;
    case Procedure::Offer::ToDevelopers: return ServesDevelopers;
  }
  return false;
}

// For a shared service: players may know each other's platform ids, so the device's secret is asked which player it
// belongs to.
std::string Procedures::ProofFrom(const Json& arguments) {
  const std::string identity = arguments.at("identity"), secret = arguments.at("secret");
  if (identity != "device" && identity != "google") throw BackendError(400, "Nobody signs in by \"" + identity + "\"");
  // On this device, and for "device" everywhere, the secret itself is the proof. Only "google" at
  // a shared service is replaced by the player to whom codes_ assigns the secret.
  return identity == "google" && whom_ == For::Everybody ? codes_.PlayerOf(secret) : secret;
}

// Runs outside the try block of Answer, so a missing argument reaches the caller as a Json
// exception and not as error 400.
bool Procedures::HasAccount(const Json& signIn) { return accounts_.Opens(signIn.at("identity"), ProofFrom(signIn)); }

Json Procedures::Answer(const std::string& procedure, const Json& arguments, const Caller& caller, std::int64_t now) {
  // Must come before either table is used: methods such as Belongings::Apply and UpdateStats are
  // not given the time.
  belongings_.SetTime(now);
  try {
    if (const auto read = Reads().find(procedure); read != Reads().end())
      return read->second.Answer(*this, {arguments, read->second.UserFrom(caller), now});
    Transaction transaction(database_);
    Json answer = Write(procedure, arguments, caller, now);
    // Reached only if Write has returned. An exception leaves the block first, and the transaction
    // ends without keeping its changes before the handlers below run.
    transaction.Keep();
    return answer;
  } catch (const Json::exception& error) {
    throw BackendError(400, procedure + ": " + error.what());
  } catch (const engine::FormatError& error) {
    throw BackendError(400, procedure + ": " + error.what());
  }
}

// Expects the open transaction of Answer. A procedure that exists but is not offered gets the same
// 404 as an unknown name, so the answer does not reveal it.
Json Procedures::Write(const std::string& name, const Json& arguments, const Caller& caller, std::int64_t now) {
  const auto found = Writes().find(name);
  if (found == Writes().end() || !Offers(found->second)) {
    caller.UserFor("auth");  // invalid tokens are refused first, as by all procedures that need one
    throw BackendError(404, "The service knows no \"" + name + "\"");
  }
  const std::string user = found->second.UserFrom(caller);
  // A token can outlast its account, for example on a second device after deleteAccount. Without
  // this check the function would write rows for a player who no longer exists.
  if (!user.empty() && !database_.LockPlayer(user)) throw BackendError(401, "The account is gone");
  return found->second.Answer(*this, {arguments, user, now});
}

}  // namespace services
