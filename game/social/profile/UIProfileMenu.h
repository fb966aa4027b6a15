#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Pointers.h"
#include "game/base/Engine.h"
#include "game/data/player/UserData.h"
#include "game/social/profile/ProfileFriendButton.h"

// The profile of a player: name, comment, picture and favourite monster. On his own profile the player can
// change all of them. The dialogs for that save the changes themselves; this screen always shows the
// player's current data.
class UIProfileMenu : public Component, public BackListener {
 public:
  using Profile = Orvane::Net::Api::UserData::UserProfilData;
  using OnComplate = std::function<void(Object& screen)>;
  using OnReturnEvent = std::function<void(const Profile&)>;
  enum ProfilePattern {
    MY_PROFILE,
    OTHER_PROFILE,         // opened from the friend list, leads back there
    OTHER_PROFILE_SIMPLE,  // a popup over any screen
  };

  // For OTHER_PROFILE_SIMPLE; the others open through the menu table. Creates the screen below the last object
  // with this tag and name.
  static UIProfileMenu* create(const std::string& targetTagName, const std::string& targetObjName,
                               const OnComplate& callback = {});

  Ref<Text> m_name_text, m_id_text, m_comment, m_monsterName;
  Ref<Object> m_profileIconParent, m_leaderIconParent, m_noComment;
  Ref<Object> m_myProfile, m_otherProfile, m_popupProfile, m_titleHeader;
  Ref<ProfileFriendButton> m_friend;
  FIELDS(m_name_text, m_id_text, m_comment, m_monsterName, m_profileIconParent, m_leaderIconParent,
         m_noComment, m_myProfile, m_otherProfile, m_popupProfile, m_titleHeader, m_friend)

  // Call it before the screen's first frame. Without it the screen shows the player's own profile.
  void SetProfilePattern(ProfilePattern pattern, Profile frienddata);
  void SetSimpleProfileCallback(OnReturnEvent callback) { onReturn_ = std::move(callback); }

  void operations(Operations& list) override;
  bool backPressed() override;

 protected:
  void started() override { run(LoadProfile()); }
  void frame() override;

 private:
  Step<> LoadProfile();
  void show(const std::string& name, const std::string& comment, const std::string& image,
            const std::string& favourite);
  CanvasGroup* screen() const;
  void BackButtonEvent();
  void edit(const char* head, const char* body, const std::string& text);
  void EditNameButtonEvent();
  void EditCommentButtonEvent();
  void ProfileIconSettingButtonEvent();
  void LeaderMonsterSelectButtonEvent();
  void CopyIDToClipboard();
  void ShowDiamondBreakDown() { run(LoadDiamndCurrency()); }
  Step<> LoadDiamndCurrency();

  ProfilePattern pattern_ = MY_PROFILE;
  Profile profileData_;  // the data of another player
  OnReturnEvent onReturn_;
  std::string shownImage_, shownFavourite_;
};
