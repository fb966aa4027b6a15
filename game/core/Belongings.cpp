#include "game/core/Belongings.h"

#include "game/net/api/GetItemList.h"
#include "game/net/api/LoadCurrency.h"
#include "game/net/api/LoadUser.h"
#include "game/net/http/OrvHttpManager.h"
#include "game/ui/dialogs/Awaited.h"
#include "game/ui/dialogs/Connecting_Anim.h"

using namespace Orvane;
using Net::Api::LoadUser;

namespace {

// The player's record, when it may differ from the server's. Loading the player creates a new record.
std::weak_ptr<UserGameInfo> inDoubt;
int begun = 0;  // loads so far; each has its number
int taken = 0;  // the load that was taken over last

struct Load {
  int number = ++begun;
  int trades = Net::OrvHttpManager::trades();
  std::weak_ptr<UserGameInfo> user = game().user;
};

// A reply that comes late must not bring back what was before. Another load may have been answered since, the next
// scene may have loaded the player anew, or he has traded. Returns false when the game still has to load him.
bool takeOver(const LoadUser::Response& reply, const Load& load) {
  using Net::Api::UserData;
  if (load.number < taken) return true;
  inDoubt = game().user;
  if (!reply.success || load.user.lock() != game().user || load.trades != Net::OrvHttpManager::trades())
    return false;
  taken = load.number;
  inDoubt.reset();
  UserGameInfo& user = *game().user;
  UserData::takeUserInfo(user, reply.user_info);
  user.userInfo = UserData::convertUserInfoFromAPI(reply.profil);
  user.monsterNestInfo = UserData::convertMonstersNestRecordFromAPI(reply.nest_my_record);
  takeOverBelongings(reply);
  return true;
}

// Before the download the game knows no monsters. The player is loaded after it in any case.
void reload(std::function<void()> done, int tries, bool awaited) {
  if (!game().master.dicMonster.isFilled()) return done();
  const auto call = std::make_shared<LoadUser>(
      [done = std::move(done), tries, awaited, load = Load()](const LoadUser::Response& reply) {
        const bool again = !takeOver(reply, load) && tries > 1 && (reply.success || isUnanswered(reply));
        if (awaited) Net::OrvHttpManager::setCutOff(again);  // tells the player why he waits
        if (!again) return done();
        Net::OrvHttpManager::dispatcher().post([done, tries, awaited] { reload(done, tries - 1, awaited); },
                                               Net::OrvHttpSettings::networkRetryWait / 1000.0);
      });
  call->SetNoRetry();
  call->SetFatalErrorProcess(false);
  call->Request();
}

}  // namespace

void reloadBelongings(std::function<void()> done, bool awaited) { reload(std::move(done), 4, awaited); }

void doubtBelongings() { inDoubt = game().user; }

void whenBelongingsKnown(std::function<void()> next) {
  if (inDoubt.expired()) {
    if (next) next();
    return;
  }
  Net::Api::send<LoadUser>([next = std::move(next), busy = std::make_shared<std::optional<Connecting>>(true),
                            load = Load()](const LoadUser::Response& reply) {
    busy->reset();
    takeOver(reply, load);
    if (next) next();
  });
}

void reloadDoubtedBelongings() {
  if (!inDoubt.expired()) reload([] {}, 1, false);
}

Step<Net::Api::OrvApiBase::APIResponseBase> reloadPurseAndItems() {
  const auto currency = Net::Api::send<Net::Api::LoadCurrency>(nullptr);
  co_await *currency;
  const Net::Api::LoadCurrency::Response& purse = currency->GetResponse();
  if (purse.success) {
    game().user->userInfo.gamePurchase = purse.currency.total;
    game().user->money = purse.money;
    game().user->medal = purse.medal;
    game().updateUIHeader();
  }
  const auto items = Net::Api::send<Net::Api::GetItemList>(nullptr);
  co_await *items;
  if (items->GetResponse().success) game().user->userItemInfo.itemList = items->GetResponse().items;
  if (!purse.success) co_return purse;
  co_return items->GetResponse();
}
