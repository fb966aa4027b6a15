#pragma once
#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/net/api/RuzarovodeGenerateItem.h"

// The bodies of the summon's two dialogs.

// Shows the summoned prize.
class MonPSummonResult : public Component {
 public:
  using Response = Orvane::Net::Api::RuzarovodeGenerateItem::Response;
  // Creates the prize's icon below `parent`. False when the reply has no prize.
  static bool createIcon(Object& parent, const Response& data);

  Ref<Object> m_IconParent, m_presentText;
  Ref<Text> m_detailText;
  FIELDS(m_IconParent, m_detailText, m_presentText)

  void SetSummonResultData(const Response& data);
};

// Shows prizes that may be summoned, as shadows.
class LookReward : public Component {
 public:
  std::vector<Ref<Object>> m_iconParents;  // the parent of each is its frame
  std::vector<Ref<Text>> m_rewardNames;
  FIELDS(m_iconParents, m_rewardNames)

  void showLookRewardSample(const std::vector<Orvane::UserItemInfo::Stack>& sampleRewards);
};
