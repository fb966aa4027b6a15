/*
 * Lists the presents in a player's box and hands them out. Rows of the table are read into a
 * Present and leave as JSON through recordOf. A present is open while "received_at" is null and
 * its expiry lies ahead; receiving it sets that time, which moves it from the open list to the
 * received one. Listing and receiving both ask roomFor, the first to put presents that fit in
 * front, the second to decide whether to give them.
 */
#include <algorithm>
#include <map>

#include "server/rules/Grants.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

// newFor is in seconds and equals one day.
constexpr std::int64_t mostOnPage = 100, mostAtOnce = 1000, newFor = 86400;

// The store keeps null as the time of receipt of an open present; receivePresents takes a value
// above 0 to mean that it was received.
struct Present {
  std::int64_t id;
  Item item;
  std::int64_t count;
  std::string message;
  std::int64_t presentedAt, expireAt, receivedAt;
};

// Reads a complete row of the table "presents".
Present presentIn(const Query& row) {
  // The numbers are positions in the table, because the callers select all columns with "*".
  // Changing the order of the columns in the table would mix up the members. Column 1 isn't needed
  // here.
  return {.id = row.number(0),
          .item = {row.number(2), row.text(3)},
          .count = row.number(4),
          .message = row.text(5),
          .presentedAt = row.number(6),
          .expireAt = row.number(7),
          .receivedAt = row.number(8)};
}

// A present counts as new up to an age of 86399 seconds, and no longer at 86400.
Json recordOf(const Present& present, std::int64_t now) {
  return {{"present_id", present.id},
          {"item",
           {{"itemInfo", {{"itemCategory", present.item.category}, {"itemID", present.item.id}}},
            {"itemUUID", nullptr},
            {"value", present.count}}},
          {"item_count", present.count},
          {"presenter_user_id", 0},
          {"presenter_name", "運営"},
          {"message", present.message},
          {"presented_at", present.presentedAt},
          {"received_at", present.receivedAt},
          {"expire_at", present.expireAt},
          {"is_new", now - present.presentedAt < newFor}};
}

// The page of a list that the path names.
struct Page {
  std::int64_t size, number;
  // Pages are numbered from 1: with 20 presents to a page, page 3 begins at 20 * (3 - 1) = 40.
  std::int64_t begin() const { return size * (number - 1); }
};

Page pageIn(Call& call) {
  const Page page{.size = call.idInPath(0), .number = call.idInPath(1)};
  // Besides refusing senseless pages, these limits keep the product in begin() far within 64 bits.
  if (page.size < 1 || page.size > mostOnPage || page.number < 1 || page.number > INT32_MAX)
    throw Refusal(Code::refused, "no such page");
  return page;
}

// "total_presents" is the length of the whole list, and "count_in_page" repeats the requested
// size, even if the page holds fewer.
Json replyWith(const Page& page, std::int64_t total, const Json& presents) {
  return {
      {"total_presents", total}, {"page", page.number}, {"count_in_page", page.size}, {"presents", presents}};
}

// Whether the tables still know the item of a present: an update may have taken it out of them.
bool isKnown(Call& call, const Item& item) {
  if (item.category == ItemCategory::monster) return call.world.growth.isSpecies(item.id);
  const Masters& masters = call.world.masters;
  return item.category == ItemCategory::coupon
             ? masters.table("item_coupon").findRow("itemId", item.id).has_value()
             : masters.table("item").findRow("itemID", item.id).has_value();
}

// How many of the present's items the player has room for.
std::int64_t roomFor(Call& call, const Present& present) {
  // An item that the tables don't know has no room, so its present stays in the box instead of
  // being given.
  if (!isKnown(call, present.item)) return 0;
  if (present.item.category != ItemCategory::monster) return roomFor(call, present.item);
  // For monsters the answer is yes or no: INT64_MAX lets a present of whatever count fit.
  return hasRoomFor(call, present.item.id) ? INT64_MAX : 0;
}

// The ids are gathered completely before receivePresents begins to write, so no query is still
// running over the rows that it changes.
std::vector<std::int64_t> wanted(Call& call) {
  std::vector<std::int64_t> ids;
  if (!call.param.is_object()) {  // without a parameter: all presents
    for (Query row(call.store,
                   "SELECT id FROM presents WHERE player = ? AND received_at IS NULL AND expire_at > ?",
                   call.player, call.now);
         row.next();)
      ids.push_back(row.number(0));
  } else if (const std::int64_t one = call.number("present_id", 0, INT64_MAX)) {
    ids.push_back(one);
  } else {
    // Also reached when "present_id" is 0. An id that is listed twice stays in the list twice; the
    // second time, receivePresents finds it already received.
    for (const Json& id : call.list("present_ids", mostAtOnce)) {
      if (!id.is_number_integer()) throw Refusal(Code::refused, "present_ids holds something else than ids");
      ids.push_back(id.get<std::int64_t>());
    }
  }
  return ids;
}

}  // namespace

// The game shows the first page only. Presents for which the player has no room come last, so that they don't
// hide the others until those have run out.
Json listPresents(Call& call) {
  const Page page = pageIn(call);
  std::vector<Present> open;
  for (Query row(call.store,
                 "SELECT * FROM presents WHERE player = ? AND received_at IS NULL AND expire_at > ?"
                 " ORDER BY id DESC",
                 call.player, call.now);
       row.next();)
    open.push_back(presentIn(row));
  // Remembers the room for each item, so that roomFor is asked once per item and not once per
  // present.
  std::map<Item, std::int64_t> rooms;
  // Both groups keep their order, the newest first. Each present is judged by itself: with room
  // for 5, two presents of 3 both stand in front, although after receiving one there is room for
  // just 2.
  std::ranges::stable_partition(open, [&](const Present& present) {
    const auto [room, isFirst] = rooms.try_emplace(present.item);
    if (isFirst) room->second = roomFor(call, present);
    return present.count <= room->second;
  });
  Json presents = Json::array();
  // A page past the end is empty: with 30 open presents, page 3 of 20 would run from 40 to min(60,
  // 30) = 30.
  for (std::int64_t i = page.begin(); i < std::min(page.begin() + page.size, std::ssize(open)); ++i)
    presents.push_back(recordOf(open[static_cast<std::size_t>(i)], call.now));
  return replyWith(page, std::ssize(open), presents);
}

Json listReceivedPresents(Call& call) {
  const Page page = pageIn(call);
  Json presents = Json::array();
  // Open presents drop out because a comparison with null is never true. Presents received in one
  // call share the same time, so the id decides among them and keeps the pages from overlapping.
  // The total below has to use the same condition.
  for (Query row(call.store,
                 "SELECT * FROM presents WHERE player = ? AND received_at <= ?"
                 " ORDER BY received_at DESC, id DESC LIMIT ? OFFSET ?",
                 call.player, call.now, page.size, page.begin());
       row.next();)
    presents.push_back(recordOf(presentIn(row), call.now));
  return replyWith(page,
                   call.store.number(0, "SELECT count(*) FROM presents WHERE player = ? AND received_at <= ?",
                                     call.player, call.now),
                   presents);
}

// Presents for which the player has no room stay in the present box; presents that have run out are not
// given.
Json receivePresents(Call& call) {
  std::int64_t failed = 0, expired = 0, already = 0;
  Json received = Json::array(), monsters = Json::array(), summary = Json::array();
  std::map<std::int64_t, std::int64_t> counts;
  for (const std::int64_t id : wanted(call)) {
    Present present;
    {
      // An id that isn't the player's refuses the call as a whole, unlike a present that has
      // expired or doesn't fit, which is merely counted.
      Query row(call.store, "SELECT * FROM presents WHERE id = ? AND player = ?", id, call.player);
      if (!row.next()) throw Refusal(Code::presentNotFound, "this present is not the player's");
      present = presentIn(row);
    }
    if (present.receivedAt > 0) {
      ++already;
      continue;
    }
    // Asked anew for each present, since the ones given earlier in this loop may have used up the
    // room.
    const bool fits = present.count <= roomFor(call, present);
    // A present that expires exactly now is too late, just as in the list of open ones. One that
    // is both too late and too large counts as expired.
    if (present.expireAt <= call.now || !fits) {
      ++(present.expireAt <= call.now ? expired : failed);
      continue;
    }
    // Monsters are given one by one, because the reply lists each of them; other items are given
    // in one go.
    if (present.item.category == ItemCategory::monster)
      for (std::int64_t i = 0; i < present.count; ++i) monsters.push_back(giveMonster(call, present.item.id));
    else
      giveItem(call, present.item, present.count);
    // Adds up by category: presents of 3 and 2 items in the same category give a single summary
    // entry of 5.
    counts[present.item.category] += present.count;
    // Set before recordOf is called, so that the reply shows the time of receipt.
    present.receivedAt = call.now;
    call.store.run("UPDATE presents SET received_at = ? WHERE id = ?", call.now, id);
    received.push_back(recordOf(present, call.now));
  }
  // Refusals are for calls that gave nothing. If at least one present was received, the others
  // just appear in the counts. A mixture of failed and already received ones gets this first
  // refusal, and a call that names no presents succeeds with empty lists.
  if (received.empty() && failed + expired > 0)
    throw Refusal(Code::presentsAllFailed, "for none of them is there room, or it is too late");
  if (received.empty() && already > 0)
    throw Refusal(Code::presentAlreadyReceived, "they were received before");
  for (const auto& [category, count] : counts)
    summary.push_back({{"summary_category_id", category}, {"item_count", count}});
  return {{"received_counts", received.size()}, {"failed_counts", failed},
          {"expired_counts", expired},          {"received_presents", received},
          {"received_monsters", monsters},      {"received_summary", summary},
          {"updated_info", updatesOf(call)}};
}
