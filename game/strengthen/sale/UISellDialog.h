#pragma once
#include "game/net/api/OrvApiBase.h"
#include "game/strengthen/sale/UIMonsterSell.h"

// The confirmation of a sale: shows the monsters and what the player gets for them. "Yes" sells the monsters,
// adds coins and medals, loads box and teams again, and opens the result.
class UISellDialog : public MonsterMenuBase, public BackListener {
 public:
  static UISellDialog& Create(UIMonsterSell& screen);

  Ref<Text> coinText, medalText, sellCountText, messageText;
  FIELDS_OF(MonsterMenuBase, coinText, medalText, sellCountText, messageText)

  void setSellDataList(const Orvane::MonsterDic& sellMonsterInfoList);
  void RequestMonsterSell();
  void onButtonNo();
  bool backPressed() override { return onButtonNo(), true; }
  void operations(Operations& list) override {
    OPERATION(RequestMonsterSell)
    OPERATION(onButtonNo)
  }

 private:
  using Reply = Orvane::Net::Api::OrvApiBase::APIResponseBase;

  bool waitsForAnswer() const;
  Step<> StartMonsterSellAPI();
  void refused(const Reply& reply);
  Step<> loadDeck();
  void onError(const Reply& reply, std::function<void()> then);

  Ref<UIMonsterSell> screen_;
  SalePrice had_, gained_;
  bool selling_ = false, soldAny_ = false;
  bool unsure_ = false;  // the server may have sold monsters that the game still has
};
