/*
 * Shared steps around a gacha's monsters and pictures: one opens a monster's page and waits for
 * it, one takes back a new mark, one fetches a picture by name.
 */
#include "game/gacha/GachaSteps.h"

#include "game/audio_fx/SoundManager.h"
#include "game/base/Flag.h"
#include "game/base/OrvHttpSettings.h"
#include "game/core/LoadManager.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/MenuBadgeInfo.h"

using namespace Orvane;

Step<> introduceMonster(std::string monsterID, bool viaPresent, UIMonsterDetail::CALLER_TYPE caller) {
  const Ref<UIMonsterDetail> page = UIMonsterDetail::Create(nullptr, 2);
  if (!page) co_return;
  // Raised by the page's close callback. The wait below also ends when the page is destroyed
  // without it.
  const Flag read;
  page->LoadMonster(monsterID, MonsterBoxManager::None);
  page->SetCallType(caller, true, read.raise());
  playSE("JG-1VICTORY2");
  while (page && !read.isRaised()) co_await nextFrame();
  if (viaPresent) unmarkAsNew(monsterID);
}

void unmarkAsNew(const std::string& monsterID) {
  MenuBadgeInfo::removeNewMosnterID(monsterID);
  if (game().footerMenu) game().footerMenu->updateBadge(false);
}

void loadGachaPicture(const std::string& name, std::function<void(const Sprite&)> loaded) {
  const std::string address = Net::OrvHttpSettings::web_ImageSource_url() + "gacha/" + name + ".png";
  LoadManager::LoadServerImage(address, [name, loaded = std::move(loaded)](LoadServerImageState& picture) {
    // The name is captured by value, because this runs after the caller's reference may have gone.
    loaded(picture.m_success ? Sprite::whole(picture.m_texture, name, 2) : Sprite());
  });
}
