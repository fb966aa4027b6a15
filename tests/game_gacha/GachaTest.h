#pragma once
#include <map>

#include "game/gacha/production/GachaProductionEffect.h"
#include "game/monster/detail/UIMonsterDetail.h"
#include "game/net/api/LoadUser.h"
#include "tests/PreparedWorld.h"
#include "tests/WithDialogs.h"

// Common steps for the tests of all gachas, on top of a scene's fixture.
template <class Scene>
class WithGachas : public WithDialogs<Scene> {
 protected:
  using Scene::player;

  WithGachas() { this->pictures = "gacha/"; }

  static Object* monsterPage() {
    const auto* page = world().findType<Orvane::UIMonsterDetail>();
    return page ? &page->object() : nullptr;
  }
  // Reads all pages of new monsters and returns their number.
  int meetNewMonsters(const std::string& picture = {}) {
    for (int met = 0;; ++met) {
      player.wait(20);
      const Ref<Object> page = monsterPage();
      if (!page) return met;
      if (met == 0 && !picture.empty()) this->shot("gacha/" + picture);
      player.tapAt(ScriptedPlayer::reach(page->child("UIPageFooter(Clone)/Extra1")));
      player.waitFor("the page's end", [page] { return !page; });
    }
  }

  void expectServerAgrees() {
    const auto describe = [] {
      const Orvane::UserGameInfo& user = *game().user;
      std::map<std::string, int> numbers = {
          {"coins", user.money}, {"medals", user.medal}, {"diamonds", user.userInfo.gamePurchase}};
      for (const auto& [key, monster] : user.userMonsterInfo.monsterDic)
        numbers[key] = monster->level * 1000000 + monster->exp;
      for (const auto& stack : user.userItemInfo.itemList)
        if (stack->value > 0) numbers["item " + stack->itemInfo->itemID] = stack->value;
      for (const auto& entry : user.userMonsterBookInfo.monsterBookList)
        numbers["book " + entry.monsterID] = entry.highestLevel;
      return numbers;
    };
    const auto load = this->template ask<Orvane::Net::Api::LoadUser>();
    const auto kept = describe();
    const auto own = std::exchange(game().user, std::make_shared<Orvane::UserGameInfo>(*game().user));
    game().ResponseParse(load);
    EXPECT_EQ(kept, describe());
    game().user = own;
  }

  // Gives the player every monster of the tables, at its first or last level.
  void ownAll(bool grownUp) {
    PreparedWorld prepared(this->server);
    prepared.sql("UPDATE monsters SET level = ?2 WHERE player = ?1", grownUp ? 30 : 1);
    for (const auto& [id, monster] : *game().master.dicMonster)
      if (id != "101000010") prepared.monster(id, grownUp ? monster.levelMax : 1);
  }
};
