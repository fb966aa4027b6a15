/*
 * Turns the server's gacha list into pages, one for each group that has gachas. The group's first
 * gacha creates the page and the rest are appended to it.
 */
#include "game/gacha/GachaLayoutData.h"

#include <algorithm>

namespace {

std::string dayAndTime(Orvane::DateTime date) { return Orvane::formatDate(date, "M/d H:mm"); }

}  // namespace

std::vector<GachaLayoutData> GachaLayoutData::of(const Orvane::Net::Api::GetGachaList::Response& list) {
  std::vector<GachaLayoutData> pages;
  for (const auto& [group, gachas] : list.gachas) {
    // A page reads its first gacha without a check, so an empty group must not become one.
    if (gachas.empty()) continue;
    const GachaRates* rates = list.gacha_rates.get(gachas.front().category_group);
    GachaLayoutData& page = pages.emplace_back(gachas.front(), rates ? *rates : GachaRates());
    // Starts at 1 because the constructor took the first. A gacha with a different category_group
    // is left out.
    for (std::size_t i = 1; i < gachas.size(); ++i) page.CompareCategoryID(gachas[i]);
  }
  // Highest `display` first; equal values keep the order of the reply: 1, 3, 3 becomes 3, 3, 1.
  std::ranges::stable_sort(pages, std::greater(), [](const auto& page) { return page.first().display; });
  return pages;
}

bool GachaLayoutData::CompareCategoryID(const GachaInfo& gacha) {
  if (gacha.category_group != first().category_group) return false;
  gachaInfoDatas.push_back(gacha);
  return true;
}

std::string GachaLayoutData::term_date() const {
  if (!first().date_flg) return "";
  return "開催期間：" + dayAndTime(first().start_date) + " 〜 " + dayAndTime(first().end_date);
}
