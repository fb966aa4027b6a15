/*
 * Turns a player's stored text, or a kind and an id, into an icon object and hands it to the
 * callback. Monsters become a CharacterBoxScript cell, while accounts get a framed prefab whose
 * picture is requested from ProfileIconTextureManager. Initialize sets up that manager, and has to
 * run before account pictures are wanted, since requests without a manager are dropped.
 */
#include "game/ui/icons/ProfileIconFactory.h"

#include <algorithm>

#include "game/core/GameManager.h"
#include "game/ui/icons/CharacterBoxScript.h"
#include "game/ui/icons/ProfileIconTextureManager.h"

namespace Orvane {
namespace {

// The picture of a linked account, in its frame.
class AccountIcon : public Component {
 public:
  Ref<Image> picture;
  FIELDS(picture)
};

// An id that belongs to no monster gives an empty frame.
Object& CreateMonsterIcon(const std::string& id) {
  const MonsterInfo* monster = game().master.getMonsterInfo(id);
  CharacterBoxScript& cell =
      monster ? CharacterBoxScript::CreateIcon(nullptr, *monster) : CharacterBoxScript::Create(nullptr);
  // Needed for the empty cell from Create; a cell from CreateIcon already ignores touches.
  cell.takeNoTouches();
  cell.object().name = "ProfileMonsterIcon";
  return cell.object();
}

Object& CreateAccountIcon(ProfileIconFactory::PROFILE_ICON_TYPE type, const std::string& id) {
  auto& icon = Template(type == ProfileIconFactory::FACEBOOK ? "Prefabs/UI/MainMenu/Profile/FacebookIcon"
                                                             : "Prefabs/UI/MainMenu/Profile/TwitterIcon")
                   .instantiate<AccountIcon>();
  // The answer may come at once from the cache or much later, so the image is tested again before
  // use. Without a picture the frame stays as the prefab made it.
  ProfileIconTextureManager::GetIconSprite(type, id, [image = icon.picture](const Sprite& picture) {
    if (!image || !picture) return;
    image->sprite = picture;
    image->setEnabled(true);
  });
  return icon.object();
}

}  // namespace

COMPONENT(AccountIcon)

std::optional<ProfileIconFactory::ProfileImage> ProfileIconFactory::split(const std::string& profileImage) {
  // "monster:101000010" gives the kind "monster" and the id "101000010", while "a:b:c" gives
  // nothing. Either part may be empty.
  if (std::ranges::count(profileImage, ':') != 1) return {};
  const std::size_t colon = profileImage.find(':');
  return ProfileImage{profileImage.substr(0, colon), profileImage.substr(colon + 1)};
}

bool ProfileIconFactory::Initialize() {
  // The object's name marks that the manager exists, so a second call in the same scene adds
  // nothing.
  if (world().find("ProfileIconFactory")) return false;
  world().create("ProfileIconFactory").add<ProfileIconTextureManager>();
  return true;
}

void ProfileIconFactory::Create(const std::string& profileImage, const OnComplete& callback) {
  // Any kind other than the two accounts counts as a monster, so an unknown kind usually ends as
  // an empty frame.
  if (const auto image = split(profileImage))
    Create(image->kind == "facebook"  ? FACEBOOK
           : image->kind == "twitter" ? TWITTER
                                      : MONSTER,
           image->id, callback);
}

void ProfileIconFactory::Create(PROFILE_ICON_TYPE type, const std::string& id, const OnComplete& callback) {
  // Without a callback no icon is created, as nobody would own it.
  if (callback) callback(type == MONSTER ? CreateMonsterIcon(id) : CreateAccountIcon(type, id));
}

}  // namespace Orvane
