/*
 * Declares the dialog that announces a new rank. Callers use the static `create`; the filling and
 * the fade stay private. The close operation and the back key both end in `onClose`, so they share
 * one guard against closing twice.
 */
#pragma once
#include <vector>

#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "engine/ui/Pointers.h"
#include "game/base/Engine.h"
#include "game/net/api/BeforeAfter.h"

namespace Orvane {

// Shows the player's new rank and the limits that rise with it.
class PlayerRankUpDialog : public Component, public BackListener {
 public:
  static void create(Object& parent, const Net::Api::BeforeAfter& rank);

  Ref<CanvasGroup> group;
  Ref<Skeleton> m_skelton;
  Ref<Text> m_beforeRank, m_afterRank, m_maxHaveMon, m_maxHaveMonDiff, m_maxFriend, m_maxFriendDiff,
      m_maxDeck, m_maxDeckDiff;
  FIELDS(group, m_skelton, m_beforeRank, m_afterRank, m_maxHaveMon, m_maxHaveMonDiff, m_maxFriend,
         m_maxFriendDiff, m_maxDeck, m_maxDeckDiff)

  void onClose();
  void operations(Operations& list) override { OPERATION(onClose) }
  // The back key counts as handled even when the dialog is already closing, so it is not offered
  // further while the fade runs.
  bool backPressed() override { return onClose(), true; }

 private:
  void setParameter(const Net::Api::BeforeAfter& rank);
  Tween fade(float to);

  bool closing_ = false;
};

}  // namespace Orvane
