#pragma once
#include <string>

#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "game/battle_view/productions/PopUpPlate.h"
#include "game/data/EnemyInfo.h"

// The texts around the enemy in scout time.
namespace Orvane {

// The enemy's stars and name, and whether it is friendly.
class EnemyNamePlate : public Component {
 public:
  Ref<Image> _RareImage;
  Ref<Text> _NameText;
  Ref<Object> _FriendlyIcon, _UnFriendlyIcon;
  FIELDS(_RareImage, _NameText, _FriendlyIcon, _UnFriendlyIcon)

  void SetInit(const EnemyInfo& info);
  void ChangeFriendIcon(bool friendly);
};

// A line of text about what the enemy does.
class ScoutEnemyReaction : public PopUpPlate {
 public:
  Ref<Text> _Text;
  FIELDS_OF(PopUpPlate, _Text)

  void SetInit(const EnemyInfo& info) { enemyName_ = info.name; }
  void tell(std::string text);
  void ViewReaction(int result);  // of an offer: below 0 escaped, 0 refused, above 0 joined

 private:
  std::string enemyName_;
};

// What the enemy says when it has joined the player.
class EnemyComment : public Component {
 public:
  Ref<Text> _NameText, _CommentText;
  FIELDS(_NameText, _CommentText)

  void SetInit(const EnemyInfo& info);
};

// The body of a dialog that asks for diamonds.
class ScoutUseDiaDialog : public Component {
 public:
  Ref<Text> _MainText, _DiaCount;
  FIELDS(_MainText, _DiaCount)

  void SetInit(std::string main, int count);
};

}  // namespace Orvane
