// The content of the dialog in which the player chooses his picture: his favourite monster, or the picture of
// a linked account.
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/social/profile/ProfileChange.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/icons/ProfileIconFactory.h"

using namespace Orvane;

namespace {

// The choice of one kind of picture.
class ProfileIconSelector : public Component {
 public:
  std::string kind;  // the beginning of the profile's image text
  Ref<Object> icon;
  FIELDS(kind, icon)
  void operations(Operations& list) override { OPERATION(OnTapSelectProfile) }

 protected:
  void started() override {
    const std::string id = kind == "monster" ? game().user->userInfo.faviorMonster : linkedAccount(kind);
    image_ = kind + ":" + id;
    object().setActive(!id.empty());
    if (!id.empty()) ProfileIconFactory::Create(image_, [this](Object& made) { made.setParent(icon.get()); });
  }

 private:
  void OnTapSelectProfile() { run(choose()); }

  Step<> choose() {
    UIDialog& dialog = *object().findInParents<UIDialog>();
    const CanvasGroup::Lock lock = dialog.object().get<CanvasGroup>().lock("the profile is saved");
    if (image_ != game().user->userInfo.profilImage) {
      const ProfileSave call = co_await changeProfile(&UserInfo::profilImage, image_);
      if (!call->GetResponse().success) AppManager::getInstance().checkError({}, {}, &call->GetResponse());
    }
    dialog.setOKButtonSE("SE-29BUTTON_TAP2");
    dialog.onCloseEventClick(0);
  }

  std::string image_;
};

}  // namespace

COMPONENT(ProfileIconSelector)
