#pragma once
#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/net/api/RuzarovodeGenerateItem.h"

// The bodies of the summon's two dialogs.

// What has come.
class MonPSummonResult : public Component {
 public:
  using Response = Orvane::Net::Api::RuzarovodeGenerateItem::Response;
  // The prize's icon under that parent. False when the reply has no prize.
  static bool createIcon(Object& parent, const Response& data);

  Ref<Object> m_IconParent, m_presentText;
  Ref<Text> m_detailText;
  FIELDS(m_IconParent, m_detailText, m_presentText)

  void SetSummonResultData(const Response& data);
};

// What may come, as shadows.
class LookReward : public Component {
 public:
  std::vector<Ref<Object>> m_iconParents;  // each stands in a frame
  std::vector<Ref<Text>> m_rewardNames;
  FIELDS(m_iconParents, m_rewardNames)

  void showLookRewardSample(const std::vector<Orvane::UserItemInfo::Stack>& sampleRewards);
};
