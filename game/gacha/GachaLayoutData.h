#pragma once
#include <string>
#include <vector>

#include "game/net/api/GetGachaList.h"

// One machine of the gacha list: the gachas of one group, which share a page. Period, poster and category of
// the page are those of the first gacha.
class GachaLayoutData {
 public:
  using GachaInfo = Orvane::GachaInfo;
  using GachaRates = Orvane::Net::Api::GachaData::GachaRates;

  // All machines of a reply, in the order in which players see them.
  static std::vector<GachaLayoutData> of(const Orvane::Net::Api::GetGachaList::Response& list);

  GachaLayoutData(const GachaInfo& first, GachaRates rates)
      : gachaInfoDatas{first}, gachaRate(std::move(rates)) {}
  bool CompareCategoryID(const GachaInfo& gacha);  // adds the gacha if it belongs to this group

  const GachaInfo& first() const { return gachaInfoDatas.front(); }
  int category() const { return first().category; }
  std::string term_date() const;  // empty for a machine without a time limit

  std::vector<GachaInfo> gachaInfoDatas;  // for the single button, then for the multi button
  GachaRates gachaRate;
};
