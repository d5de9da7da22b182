/*
 * Carries out changes to what a player owns: balances, items and statistics, each change once per
 * request id. Apply is the centre: it looks the request up, checks, consumes, alters and grants in
 * a fixed order, remembers the request, and answers with the rows that changed. Give wraps it for
 * changes with gifts that are decided on the way. During one Apply, bag_ mirrors the player's rows
 * while changed_ and gone_ collect instance ids for the answer, so they must be cleared before
 * each change. Errors are thrown after earlier statements may have written, and nothing is undone
 * here: that is up to the transaction around the call.
 */
#include "services/local/belongings.h"

#include <tuple>

#include "engine/data/json_parser.h"
#include "engine/log/log.h"
#include "engine/text/date_time.h"
#include "engine/text/numbers.h"
#include "services/backend/backend_error.h"
#include "services/backend/secret.h"

namespace services {

// Far above what play can earn, and far below the overflow of 64-bit sums.
static constexpr std::int64_t MostOfAnything = 1'000'000'000'000'000, MostPiecesAtOnce = 1000;
// Bytes on the disk for the requests of each player; enough for 20,000 usual ones, or hundreds of days of play.
static constexpr std::int64_t LongestMemory = 8'000'000;
// Limits of one account, so that all of it fits into one answer. Years of play stay far below.
static constexpr std::int64_t MostSideBySide = 300;  // pieces of each item id
static constexpr std::int64_t MostPieces = 3000;  // of all item ids; above it each id still gets a first piece
static constexpr std::int64_t LongestProperties = 200'000;  // bytes, of all items of an account together
static constexpr std::size_t MostStatistics = 1000, LongestStatistic = 100;  // bytes of its name
static constexpr std::size_t MostNames = 500;  // on one item; reading them takes time by the square of their number

Belongings::Belongings(Database& database, const Catalogue& catalogue) : database_(database), catalogue_(catalogue) {
  // In items, strings and numbers hold JSON objects with what differs from the catalogue's card,
  // and owned is the time of the grant, or 0 if it is not known.
  database_.MakeTables({
      "wallet (user TEXT, code TEXT, amount INTEGER NOT NULL CHECK (amount >= 0), PRIMARY KEY (user, code))",
      // AUTOINCREMENT never uses an instance id twice, even after the item is gone.
      "items (instance INTEGER PRIMARY KEY AUTOINCREMENT, user TEXT, id TEXT, count INTEGER NOT NULL "
      "CHECK (count > 0), strings TEXT, numbers TEXT, owned INTEGER NOT NULL DEFAULT 0)",
      "stats (user TEXT, public INTEGER, name TEXT, value INTEGER, PRIMARY KEY (user, public, name))",
      "requests (number INTEGER PRIMARY KEY AUTOINCREMENT, user TEXT, id TEXT, granted TEXT, UNIQUE (user, id))",
  });
  database_.MakeIndexes({"items_of_user ON items (user)"});
}

void Belongings::GiveStart(const std::string& user) {
  // Zero amounts need no row, since Wallet and ChangeBalance both read a lacking row as 0.
  for (const auto& [code, amount] : catalogue_.StartWallet().items())
    if (amount > 0) ChangeBalance(user, code, amount);
  // The bag is left empty instead of being read, because the account is expected to own nothing
  // yet. Pieces that it already had would not count towards the limits in Grant.
  bag_.clear();
  Json granted;
  for (const auto& [id, count] : catalogue_.StartItems().items()) Grant(user, id, count, granted);
}

void Belongings::DeleteAll(const std::string& user) {
  database_.DeleteRowsOf(user, {"wallet", "items", "stats", "requests"});
}

std::int64_t InstanceNumber(const std::string& instance) {
  const std::int64_t number = engine::ParseNumber<std::int64_t>(instance).value_or(0);
  // Text that is no number, or is not written in the plain form, becomes 0. Instance ids begin at
  // 1, so 0 finds no item and the callers answer with 404.
  return std::to_string(number) == instance ? number : 0;  // "012" would let a request update item 12 many times
}

// ItemFrom reads these columns by their place, 0 to 5, so the order must stay the same in both.
// The text ends in FROM so that a caller can add the table or a subquery.
static constexpr const char* Columns = "SELECT instance, id, count, strings, numbers, owned FROM ";

bool Belongings::Has(const std::string& user, const std::string& id) {
  // Goes through ItemFrom, so that an expired piece, or one whose id has left the catalogue, does
  // not count as owned.
  for (Rows row = database_.Ask(std::string(Columns) + "items WHERE user = ? AND id = ?", user, id); row.Next();)
    if (!ItemFrom(row).is_null()) return true;
  return false;
}

Json Belongings::Wallet(const std::string& user) {
  Json wallet = Json::object();
  // Only the codes matter here: the starting amounts were written as rows by GiveStart. This way
  // the answer lists each currency, even one without a row.
  for (const auto& [code, amount] : catalogue_.StartWallet().items()) wallet[code] = 0;
  for (Rows row = database_.Ask("SELECT code, amount FROM wallet WHERE user = ?", user); row.Next();)
    if (catalogue_.HasCurrency(row.Text(0))) wallet[row.Text(0)] = row.Int(1);
  return wallet;
}

// Reads the properties of an item. An unreadable cell loses all of its properties, a property of the wrong type only
// itself.
static Json PropertiesFrom(const std::string& cell, const std::string& instance, bool (Json::*fits)() const noexcept) {
  Json fitting = Json::object();
  try {
    const Json properties = engine::ParseMessage(cell);
    if (properties.is_object()) {
      for (const auto& [name, value] : properties.items())
        if ((value.*fits)()) fitting[name] = value;
      // Equal sizes mean that nothing was left out. An unreadable cell, one that is no object, and
      // one with a property of the wrong type all go on to the log line.
      if (fitting.size() == properties.size()) return fitting;
    }
  } catch (const engine::FormatError&) {
  }
  engine::LogError("The properties of item " + instance + " cannot be read: " + cell.substr(0, 100));
  return fitting;
}

Json Belongings::ItemFrom(const Rows& row) const {
  const Catalogue::Item* kind = catalogue_.Find(row.Text(1));
  if (!kind) return nullptr;
  // The duration comes from the card before the stored strings are laid over it, so nothing
  // written on a piece can change how long it lasts.
  const double days = engine::ParseNumber<double>(kind->Card["strings"].value("duration_days", "")).value_or(0);
  const std::int64_t owned = row.Int(5);
  // With a duration of "7", the piece disappears as soon as exactly 7 * Day has passed since
  // `owned`. Its row stays in the table. Without a known time of the grant it does not expire.
  if (days > 0 && owned > 0 && static_cast<double>(now_ - owned) >= days * Day) return nullptr;
  Json item = kind->Card;
  item["instance"] = row.Text(0);
  // A row of pieces that do not stack may count more than 300, see Grant. With 450 it shows 300,
  // and after 200 are used it shows the remaining 250.
  item["count"] = std::min(row.Int(2), kind->Stackable ? MostOfAnything : MostSideBySide);
  // Stored properties replace those of the card with the same name; the others keep the card's
  // values.
  item["strings"].update(PropertiesFrom(row.Text(3), row.Text(0), &Json::is_string));
  item["numbers"].update(PropertiesFrom(row.Text(4), row.Text(0), &Json::is_number));
  if (days > 0) item["numbers"]["owned_since"] = owned;
  return item;
}

Json Belongings::Items(const std::string& user) {
  if (!MayReadBags) throw MustWait();
  Json items = Json::array();
  // Accounts from before the limit may have more pieces: the first ones of each id are shown, the others as those are
  // used.
  Rows row = database_.Ask(
      std::string(Columns) +
          "(SELECT *, ROW_NUMBER() OVER (PARTITION BY id ORDER BY instance) AS place FROM items WHERE user = ?) AS "
          "pieces WHERE place <= ? ORDER BY instance",
      user, MostSideBySide);
  while (row.Next())
    if (Json item = ItemFrom(row); !item.is_null()) items.push_back(std::move(item));
  return items;
}

Json Belongings::Stats(const std::string& user) {
  Json stats = catalogue_.StartStats();
  for (Rows row = database_.Ask("SELECT public, name, value FROM stats WHERE user = ?", user); row.Next();)
    stats[row.Int(0) ? "public" : "private"][row.Text(1)] = row.Int(2);
  return stats;
}

// ---- changes ----

static void CheckAmount(const std::string& what, std::int64_t amount, std::int64_t least, std::int64_t most) {
  // Both bounds are allowed. Since each amount stays within 10^15, adding one to a stored value
  // cannot overflow 64 bits.
  if (amount < least || amount > most) throw BackendError(400, what + ": " + std::to_string(amount) + " is no amount");
}

void Belongings::ChangeBalance(const std::string& user, const std::string& code, std::int64_t by) {
  if (!catalogue_.HasCurrency(code)) throw BackendError(404, "There is no currency " + code);
  CheckAmount(code, by, -MostOfAnything, MostOfAnything);
  std::int64_t balance = 0;
  if (Rows row = database_.Ask("SELECT amount FROM wallet WHERE user = ? AND code = ?", user, code); row.Next())
    balance = row.Int(0);
  // A balance above the maximum is cut without an error, but one below zero fails: 30 with a
  // change of -50 gives -20, so the change is refused.
  balance = std::min(balance + by, MostOfAnything);
  if (balance < 0) throw BackendError(409, "Not enough " + code);
  database_.Do(
      "INSERT INTO wallet (user, code, amount) VALUES (?, ?, ?) ON CONFLICT (user, code) DO UPDATE SET amount = "
      "excluded.amount",
      user, code, balance);
}

void Belongings::ReadBag(const std::string& user) {
  // This only adds to bag_, which must be empty before. Afterwards Take and Grant keep it in step
  // with the table, so that the steps of one change see each other's effects without asking again.
  for (Rows row = database_.Ask("SELECT id, instance, count FROM items WHERE user = ?", user); row.Next();)
    bag_[row.Text(0)][row.Int(1)] = row.Int(2);
}

void Belongings::Grant(const std::string& user, const std::string& id, std::int64_t count, Json& granted) {
  const Catalogue::Item* kind = catalogue_.Find(id);
  if (!kind) throw BackendError(404, "services/items.json has no item " + id);
  CheckAmount(id, count, 1, kind->Stackable ? MostOfAnything : MostPiecesAtOnce);
  const auto tell = [&](std::int64_t instance) {
    granted.push_back(std::to_string(instance));
    changed_.insert(std::to_string(instance));
  };
  // Pieces beyond the limit are added to the count of the last one.
  Pieces& own = bag_[id];
  // After the loop, `places` is the number of free places, and `last` and `onLast` are the piece
  // that takes the surplus. The loop stops at the 300th piece even if there are more, because
  // Items shows no later ones. If `last` is still 0, the player has no piece of this id.
  std::int64_t places = kind->Stackable ? 1 : MostSideBySide, last = 0, onLast = 0;
  for (auto piece = own.begin(); places > 0 && piece != own.end(); ++piece, --places) std::tie(last, onLast) = *piece;
  if (!kind->Stackable) {
    std::int64_t all = 0;
    for (const auto& [other, pieces] : bag_) all += std::ssize(pieces);
    // The comparison counts as 1 if there is no piece yet. So an id that is new to the player gets
    // a row even when the account is full, and there is always a row to put the surplus on.
    places = std::min(places, std::max<std::int64_t>(MostPieces - all, last == 0));
  }
  // Limits the new rows of a whole change, not of one id, since `granted` collects the pieces of
  // all grants.
  const std::int64_t room = std::max<std::int64_t>(MostPiecesAtOnce - std::ssize(granted), last == 0);
  // With 298 pieces of an id and a grant of 5, two places are free: two rows are made, the surplus
  // is 3, and the last row ends with a count of 4. A stack that exists has no free place, so 10
  // and a grant of 5 become 15 on the same row.
  if (const std::int64_t pieces = std::min({kind->Stackable ? 1 : count, places, room}); pieces > 0) {
    onLast = kind->Stackable ? count : 1;
    count -= pieces * onLast;
    // The recursive query yields the numbers 1 to `pieces` and so inserts one row for each. Its
    // first number always comes, which is why the condition above must rule out 0.
    Rows made = database_.Ask(
        "WITH RECURSIVE pieces(piece) AS (SELECT 1 UNION ALL SELECT piece + 1 FROM pieces WHERE piece < ?) INSERT INTO "
        "items (user, id, count, strings, numbers, owned) SELECT ?, ?, ?, '{}', ?, ? FROM pieces RETURNING instance",
        pieces, user, id, onLast, kind->Granted.dump(), now_);
    while (made.Next()) {
      tell(last = made.Int(0));
      own[last] = onLast;
    }
  }
  if (count == 0) return;
  database_.Do("UPDATE items SET count = ? WHERE instance = ?", std::min(onLast + count, MostOfAnything), last);
  // If the last row was made just now, its id is listed a second time in `granted`; changed_ keeps
  // it once.
  tell(last);
}

// Pieces that are used up stay in the table until DeleteGone.
void Belongings::Take(Pieces& from, Pieces::iterator piece, std::int64_t count) {
  // Copied first, because erasing the piece ends the iterator. The callers make sure that `count`
  // is not more than the piece holds. A piece that is used up cannot be written as 0, since the
  // table demands a count above 0.
  const std::int64_t instance = piece->first;
  if (piece->second > count) {
    piece->second -= count;
    database_.Do("UPDATE items SET count = ? WHERE instance = ?", piece->second, instance);
    changed_.insert(std::to_string(instance));
  } else {
    from.erase(piece);
    gone_.push_back(std::to_string(instance));
  }
}

void Belongings::Consume(const std::string& instance, std::int64_t count) {
  CheckAmount("Item " + instance, count, 1, MostOfAnything);
  // The request names only the instance, so each id is searched. The bag holds this player's rows
  // alone, so an item of somebody else is not found.
  for (auto& [id, pieces] : bag_) {
    const auto piece = pieces.find(InstanceNumber(instance));
    if (piece == pieces.end()) continue;
    if (piece->second < count) throw BackendError(409, "The player has fewer of item " + instance);
    return Take(pieces, piece, count);
  }
  throw BackendError(404, "The player has no item " + instance);
}

void Belongings::ConsumeKind(const std::string& id, std::int64_t count) {
  CheckAmount(id, count, 1, MostOfAnything);
  Pieces& pieces = bag_[id];
  // Uses up the pieces from the lowest instance on: with pieces of 3 and 5 and a count of 4, the
  // first is gone and the second keeps 4. Whether there was enough is known only at the end, when
  // some may already be taken.
  while (count > 0 && !pieces.empty()) {
    const std::int64_t taken = std::min(pieces.begin()->second, count);
    Take(pieces, pieces.begin(), taken);
    count -= taken;
  }
  if (count > 0) throw BackendError(409, "Not enough " + id);
}

// Names many items in one statement, whose SQL is the same for all databases.
static constexpr const char* Listed = "user = ? AND instance IN (SELECT CAST(key AS INTEGER) FROM json_each(?))";
// json_each takes the ids from the keys, as in {"12":1,"7":1}; the value 1 has no meaning. The map
// also removes duplicates.
static std::string List(const auto& instances) {
  std::map<std::string, int> listed;
  for (const std::string instance : instances) listed[instance] = 1;
  return Json(listed).dump();
}

void Belongings::DeleteGone(const std::string& user) {
  if (!gone_.empty()) database_.Do(std::string("DELETE FROM items WHERE ") + Listed, user, List(gone_));
}

void Belongings::CheckUnaltered(const std::string& user, const std::string& instance, const Json& properties) {
  Rows row =
      database_.Ask(std::string(Columns) + "items WHERE user = ? AND instance = ?", user, InstanceNumber(instance));
  // Compares with the item as the game sees it, card included. If the request saw level 3 and the
  // item now has 4, the change was based on an old state and is refused. A property that does not
  // exist equals "" or 0.
  const Json item = row.Next() ? ItemFrom(row) : Json();
  if (item.is_null()) throw BackendError(404, "The player has no item " + instance);
  const auto check = [&](const char* kind, const Json& missing) {
    for (const auto& [name, was] : properties.at(kind).items())
      if (item[kind].value(name, missing) != was)
        throw BackendError(BackendError::Outdated, name + " of item " + instance + " has changed");
  };
  check("strings", "");
  check("numbers", 0);
}

void Belongings::Alter(const std::string& user, const std::string& instance, const Json& properties) {
  Rows row = database_.Ask("SELECT strings, numbers FROM items WHERE user = ? AND instance = ?", user,
                           InstanceNumber(instance));
  if (!row.Next()) throw BackendError(404, "The player has no item " + instance);
  const auto altered = [&](const std::string& cell, const Json& changes, bool (Json::*fits)() const noexcept) {
    // Starts from the row alone, without the card, so that the card's values are not copied into
    // it and later changes to the catalogue still reach the item. Changes are merged by name: they
    // add or replace properties, but remove none.
    Json all = PropertiesFrom(cell, instance, fits);
    for (const auto& [name, value] : changes.items())
      if (!(value.*fits)()) throw BackendError(400, name + " of item " + instance + " has the wrong type");
    all.update(changes);
    return all;
  };
  const Json strings = altered(row.Text(0), properties.at("strings"), &Json::is_string);
  const Json numbers = altered(row.Text(1), properties.at("numbers"), &Json::is_number);
  if (strings.size() + numbers.size() > MostNames) throw BackendError(413, "Too much is written on item " + instance);
  database_.Do("UPDATE items SET strings = ?, numbers = ? WHERE instance = ?", strings.dump(), numbers.dump(),
               InstanceNumber(instance));
  changed_.insert(instance);
}

void Belongings::CheckProperties(const std::string& user) {
  Rows row = database_.Ask(
      "SELECT SUM(LENGTH(strings) + LENGTH(numbers)) FROM items WHERE user = ? AND LENGTH(strings) + LENGTH(numbers) > "
      "200",  // properties that play writes are shorter
      user);
  if (row.Next() && row.Int(0) > LongestProperties) throw BackendError(413, "Too much is written on the items");
}

// Long ids would fill the disk.
static std::string Shortened(const std::string& request) {
  constexpr std::size_t Long = 100;
  return request.size() > Long ? Fingerprint(request) : request;
}
bool Belongings::Knows(const std::string& user, const std::string& request) { return !Recall(user, request).empty(); }
std::string Belongings::Recall(const std::string& user, const std::string& request) {
  // An empty result means that the request is unknown, so Remember must never get an empty text.
  // Requests without grants store "[]".
  Rows row = database_.Ask("SELECT granted FROM requests WHERE user = ? AND id IN (?, ?)", user, Shortened(request),
                           request);  // earlier versions kept long ones whole
  return row.Next() ? row.Text(0) : std::string();
}
// Old requests are dropped by size, counted from the newest. If each takes 400 bytes, the newest
// 20,000 fill the 8,000,000 exactly and stay; the next one exceeds them and goes, with all older
// ones. A request that is forgotten would be carried out again if it were repeated.
void Belongings::Remember(const std::string& user, const std::string& request, const std::string& granted) {
  const std::int64_t number = database_.Insert(
      "INSERT INTO requests (user, id, granted) VALUES (?, ?, ?) RETURNING number", user, Shortened(request), granted);
  // The number runs across all players, so the clean-up is for whoever happens to make each
  // hundredth request.
  if (number % 100 != 0) return;  // looking for old requests at every change would be slow
  // The table and its index each have the id, and 240 bytes more.
  database_.Do(
      "DELETE FROM requests WHERE user = ? AND number <= (SELECT MAX(number) FROM (SELECT number, SUM(240 + 2 * "
      "LENGTH(id) + LENGTH(granted)) OVER (ORDER BY number DESC) AS size FROM requests WHERE user = ?) AS remembered "
      "WHERE size > ?)",
      user, user, LongestMemory);
}

Json Belongings::Apply(const std::string& user, const Json& change) {
  const std::string request = change.at("request");
  if (const std::string granted = Recall(user, request); !granted.empty())
    return {{"granted", engine::ParseMessage(granted)}, {"wallet", Wallet(user)}, {"all", Items(user)}};

  // These still hold what the previous change left behind.
  changed_.clear();
  gone_ = Json::array();
  bag_.clear();
  Json granted = Json::array();
  const Json was = change.value("was", Json::object());  // changes stored by older games lack it
  // Comes before the first write, as the change itself would alter the values that are compared.
  for (const auto& [instance, properties] : was.items()) CheckUnaltered(user, instance, properties);
  for (const auto& [code, amount] : change.at("currencies").items()) ChangeBalance(user, code, amount);
  // A change of currencies or properties alone does not need the bag, and saves the query.
  if (!change.at("consumeInstances").empty() || !change.at("consume").empty() || !change.at("grant").empty())
    ReadBag(user);
  // Items are consumed first: then an update cannot name them, and the same ids may be granted again.
  for (const auto& [instance, count] : change.at("consumeInstances").items()) Consume(instance, count);
  // Named instances go before kinds. If a change consumes instance 7 and one more of its id, and
  // the player has 7 and 8, the other order would take 7 here and then not find it by its name.
  for (const auto& [id, count] : change.at("consume").items()) ConsumeKind(id, count);
  DeleteGone(user);
  for (const auto& [instance, properties] : change.at("updates").items()) Alter(user, instance, properties);
  for (const auto& [id, count] : change.at("grant").items()) Grant(user, id, count, granted);
  // Writes the id of the first granted piece onto other items: with ["12", "slot"] and a first
  // piece 40, item 12 gets the string "slot" = "40". Grouped by instance, so that each item is
  // altered once. This must follow the grants, and fails if nothing was granted.
  std::map<std::string, Json> named;
  for (const Json& name : change.value("nameGranted", Json::array()))
    named[name.at(0).get<std::string>()][name.at(1).get<std::string>()] = granted.at(0);
  for (const auto& [instance, strings] : named)
    Alter(user, instance, {{"strings", strings}, {"numbers", Json::object()}});

  if (!change.at("updates").empty() || change.contains("nameGranted")) CheckProperties(user);
  Remember(user, request, granted.dump());

  Json items = Json::array();
  // The rows are read after all steps, so each item appears once in its final state. A piece that
  // was first reduced and then used up is in changed_ as well as gone_, but no longer in the
  // table.
  if (!changed_.empty()) {
    Rows row =
        database_.Ask(std::string(Columns) + "items WHERE " + Listed + " ORDER BY instance", user, List(changed_));
    while (row.Next())
      if (Json item = ItemFrom(row); !item.is_null()) items.push_back(std::move(item));
  }
  Json answer = {{"granted", std::move(granted)}, {"items", std::move(items)}, {"gone", gone_}};
  if (!change.at("currencies").empty()) answer["wallet"] = Wallet(user);
  return answer;
}

static void Increase(Json& amounts, const Json& by) {
  // Adds to an amount that the change already has, so 2 of an item and a gift of 3 become 5.
  for (const auto& [id, amount] : by.items())
    amounts[id] = amounts.value(id, std::int64_t{0}) + amount.get<std::int64_t>();
}

void Belongings::Charge(const std::string& user, const Json& price, Json& change) {
  // Only enters the price into the change; ChangeBalance takes it later, during Apply. The price
  // must be covered by what the player has now: an income of 20 in the same change lowers a price
  // of 50 to -30, but the wallet still needs 50.
  const Json wallet = Wallet(user);
  for (const auto& [code, amount] : price.items()) {
    const std::int64_t owned = wallet.value(code, std::int64_t{0});
    if (owned < amount) throw BackendError(402, "Not enough " + code);
    Json& paid = change.at("currencies")[code];
    paid = (paid.is_null() ? 0 : paid.get<std::int64_t>()) - amount.get<std::int64_t>();
  }
}

Json Belongings::Give(const std::string& user, Json change, const std::function<Json(Json& change)>& decide) {
  // The gift is remembered under an id of its own, apart from the request, whose entry holds only
  // the granted instances. So a repeated request gets the same gift instead of a new draw.
  const std::string gifted = change.at("request").get<std::string>() + " gifts";
  Json gift;
  if (const std::string before = Recall(user, gifted); !before.empty()) {
    gift = engine::ParseMessage(before);
  } else {
    // `decide` may alter the change too, so it runs before the gifts are added. On a repeat they
    // are not added, because Apply then answers from its memory and ignores the change.
    gift = decide(change);
    Remember(user, gifted, gift.dump());
    Increase(change.at("currencies"), gift.at("currencies"));
    Increase(change.at("grant"), gift.at("grant"));
  }
  Json answer = Apply(user, change);
  answer["reward"] = std::move(gift);
  return answer;
}

Json Belongings::UpdateStats(const std::string& user, const Json& arguments) {
  Json stats = Stats(user);
  const std::string request = arguments.at("request");
  // A repeated request gets the current values, which may include later updates.
  if (Knows(user, request)) return stats;
  Remember(user, request, "[]");
  for (const Json& update : arguments.at("updates")) {
    const bool isPublic = update.at("public");
    const std::string name = update.at("name"), how = update.at("operator");
    const std::int64_t value = update.at("value");
    if (name.size() > LongestStatistic) throw BackendError(400, "The name of a statistic is too long");
    CheckAmount(name, value, -MostOfAnything, MostOfAnything);
    Json& kind = stats[isPublic ? "public" : "private"];
    // Public and private statistics are counted apart, and a full list still accepts updates of
    // the names that it has.
    if (kind.size() >= MostStatistics && !kind.contains(name)) throw BackendError(413, "There are too many statistics");
    const std::int64_t old = kind.value(name, std::int64_t{0});
    // Any operator but "set" and "max" adds. A new statistic starts from 0, so "max" with -5
    // leaves it at 0. Later updates in the list build on earlier ones, since `stats` is kept
    // current.
    const std::int64_t now = how == "set" ? value : how == "max" ? std::max(old, value) : old + value;
    kind[name] = std::clamp(now, -MostOfAnything, MostOfAnything);
    database_.Do(
        "INSERT INTO stats (user, public, name, value) VALUES (?, ?, ?, ?) ON CONFLICT (user, public, name) DO UPDATE "
        "SET value = excluded.value",
        user, std::int64_t{isPublic}, name, kind[name].get<std::int64_t>());
  }
  return stats;
}

}  // namespace services
