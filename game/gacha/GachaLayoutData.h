#pragma once
#include <string>
#include <vector>

#include "game/net/api/GetGachaList.h"

// One machine: the gachas of a group, which share a page. The first of them speaks for the page.
class GachaLayoutData {
 public:
  using GachaInfo = Orvane::GachaInfo;
  using GachaRates = Orvane::Net::Api::GachaData::GachaRates;

  // All machines of a reply, in the order in which players see them.
  static std::vector<GachaLayoutData> of(const Orvane::Net::Api::GetGachaList::Response& list);

  GachaLayoutData(const GachaInfo& first, GachaRates rates)
      : gachaInfoDatas{first}, gachaRate(std::move(rates)) {}
  bool CompareCategoryID(const GachaInfo& gacha);  // takes it in when it is of this group

  const GachaInfo& first() const { return gachaInfoDatas.front(); }
  int category() const { return first().category; }
  std::string term_date() const;  // empty for one that is always there

  std::vector<GachaInfo> gachaInfoDatas;  // of the single button, and of the multi button
  GachaRates gachaRate;
};
