#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Pointers.h"
#include "game/base/Engine.h"
#include "game/data/player/UserData.h"
#include "game/social/profile/ProfileFriendButton.h"

// A player's page: name, words, picture and favourite monster. On the own one all of them can be changed; the
// dialogs for that save by themselves, and the page shows what the player's record says.
class UIProfileMenu : public Component, public BackListener {
 public:
  using Profile = Orvane::Net::Api::UserData::UserProfilData;
  using OnReturnEvent = std::function<void(const Profile&)>;
  enum ProfilePattern {
    MY_PROFILE,
    OTHER_PROFILE,         // from the friend list, and back there
    OTHER_PROFILE_SIMPLE,  // over any screen
  };

  static UIProfileMenu* create();  // for the last pattern; the others open through the menu table

  Ref<Text> m_name_text, m_id_text, m_comment, m_monsterName;
  Ref<Object> m_profileIconParent, m_leaderIconParent, m_noComment;
  Ref<Object> m_myProfile, m_otherProfile, m_popupProfile, m_titleHeader;
  Ref<ProfileFriendButton> m_friend;
  FIELDS(m_name_text, m_id_text, m_comment, m_monsterName, m_profileIconParent, m_leaderIconParent,
         m_noComment, m_myProfile, m_otherProfile, m_popupProfile, m_titleHeader, m_friend)

  // Before its first frame. Without it the page is the player's own.
  void SetProfilePattern(ProfilePattern pattern, Profile frienddata);
  void SetSimpleProfileCallback(OnReturnEvent callback) {
    m_returnSimpleProfileCallback = std::move(callback);
  }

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

  ProfilePattern m_pattern = MY_PROFILE;
  Profile m_profileData;  // another player's
  OnReturnEvent m_returnSimpleProfileCallback;
  std::string shownImage_, shownFavourite_;
};
