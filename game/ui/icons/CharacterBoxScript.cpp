/*
 * Binds a cell to a monster and fetches its picture on demand. The functions that bind all end in
 * CharcterImageLoad, which sets the frame, element, marks and number at once and leaves the
 * picture to loadPicture, run either there or from switchedOn. The fields graphic_, binding_ and
 * asked_ link the two halves, so that a rebound cell asks again only for a different picture and
 * drops late replies. setColor_ keeps the current darkness for a picture that arrives after it was
 * set.
 */
#include "game/ui/icons/CharacterBoxScript.h"

#include <cmath>

#include "game/core/GameManager.h"
#include "game/core/LoadManager.h"
#include "game/data/SortObject.h"
#include "game/ui/icons/UITexutreSet.h"

using namespace Orvane;

namespace {

constexpr engine::Color atLastLevel{1, 0.7529412f, 0, 1};

const UITexutreSet& pictures() { return game().GetTextureSet(); }

// False when there is no sort object, so the number then shows the level.
bool sortedByRarity() {
  const SortObject* sort = game().GetSortObject();
  return sort && (sort->GetSortMode() == SortState::Rarity || sort->nowMode() == NowMode::Book);
}

// The selection frames of all selected cells pulse in step; only visible ones need time.
class SelectPulse : public Component {
  void frame() override {
    // The remainder is taken in double before the cast, so the pulse stays smooth when the time is
    // large. The scale runs from 1 to 1.03 and back each second: phase 0.25 gives 0.5 before and
    // after easing, so 1.015, and phase 0.5 gives 1.03.
    const auto phase = static_cast<float>(std::fmod(world().time(), 1.0));
    object().setScale(1 + 0.03f * eased(Ease::inOutQuad, 1 - std::abs(2 * phase - 1)));
  }
};

}  // namespace

COMPONENT(CharacterBoxScript)
COMPONENT(SelectPulse)

CharacterBoxScript& CharacterBoxScript::Create(Object* parent) {
  return Template("Prefabs/Monster/CharacterBox").instantiate<CharacterBoxScript>(parent);
}

CharacterBoxScript& CharacterBoxScript::CreateIcon(Object* parent, const MonsterInfo& info) {
  CharacterBoxScript& cell = Create(parent);
  cell.SetInit("", info, true, MonsterBoxManager::None, false);
  // Has to follow SetInit, which writes the level into the number. Binding the cell again later
  // would show the number again.
  cell.TextSet("", false);
  cell.takeNoTouches();
  return cell;
}

// --- binding

void CharacterBoxScript::SetInit(std::string id, Monster info, bool Get, State state, bool DeckIn) {
  // _state and _Get are stored first, because SetUpDate refreshes the cell at once and the unknown
  // mark depends on _Get.
  _state = state;
  _Get = Get;
  SetUpDate(std::move(id), std::move(info), DeckIn);
}

void CharacterBoxScript::SetInit(std::string id, const MonsterInfo& info, bool Get, State state,
                                 bool DeckIn) {
  SetInit(std::move(id), std::make_shared<MonsterInfo>(info), Get, state, DeckIn);
}

void CharacterBoxScript::SetUpDate(std::string id, Monster info, bool DeckIn) {
  _MyId = std::move(id);
  // Read before `info` is moved away in the next line. `info` must not be null.
  _MyIntId = info->id;
  _Info = std::move(info);
  _DeckIn = DeckIn;
  CharcterImageLoad();
}

void CharacterBoxScript::SetUpDate(std::string id, const MonsterInfo& info, bool DeckIn) {
  SetUpDate(std::move(id), std::make_shared<MonsterInfo>(info), DeckIn);
}

void CharacterBoxScript::BookSetUpdate(std::string id, Monster info, bool Get) {
  _Get = Get;
  // Passes the present _DeckIn back in, so the team mark survives the update.
  SetUpDate(std::move(id), std::move(info), _DeckIn);
}

void CharacterBoxScript::SetBookInit(std::string id, Monster info, bool get, State state) {
  SetInit(std::move(id), std::move(info), get, state, false);
  button->setEnabled(get);
}

void CharacterBoxScript::CharcterImageLoad() {
  const UITexutreSet::Pair box = pictures().GetCharBoxImg(_Info->rare);
  _BackImg->sprite = box[0];
  _FrameImg->sprite = box[1];
  setElementImage(_Info->attribute);
  _fBrack->setActive(_DeckIn);
  unknown_image->setActive(!_Get);
  NewBadgeSet(false);
  TextSet(std::to_string(sortedByRarity() ? _Info->rare : _Info->level), false);

  // A monster with the same picture id keeps the picture, or the request still under way.
  // Everything above this line is refreshed even so.
  if (graphic_ == _Info->objid) return;
  graphic_ = _Info->objid;
  // Makes replies to earlier requests stale before the old picture is removed. With asked_ reset,
  // an inactive cell makes its request later, from switchedOn.
  ++binding_;
  asked_ = false;
  thumDelete();
  if (active()) loadPicture();
}

void CharacterBoxScript::thumDelete() {
  // The reference is emptied before the object is destroyed, so charImageObject_ does not point to
  // the old picture.
  if (const Ref<Object> old = std::exchange(charImageObject_, {})) old->destroy();
}

void CharacterBoxScript::loadPicture() {
  // Marks the request as made and stops if it already was. asked_ starts as true, so a cell that
  // is switched on before it is bound requests nothing.
  if (std::exchange(asked_, true)) return;
  const MonsterObjectInfo* art = game().master.getMonsterObject(graphic_);
  if (!art) return;
  // The reply carries the count from the time of the request. If the request was made at count 1
  // and another picture has been bound since, binding_ is 2 and the reply is ignored.
  LoadManager::loadAsync(art->thumAssetBundleName, art->thumSAssetName(), art->thumSPathName(),
                         AssetType::Prefab, whileAlive([this, binding = binding_](LoadState& state) {
                           if (binding != binding_ || !state.m_prefab) return;
                           charImageObject_ = state.m_prefab.instantiate(_CharImageBox.get());
                           charImageObject_->setSize(_CharImageBox->size());
                           tintPicture();
                         }));
}

// --- marks

void CharacterBoxScript::TextSet(const std::string& param, bool ForcLevel) {
  // With `ForcLevel` the box appears even for an empty text. When it is hidden, the icon, text and
  // colour stay as they were.
  _TextBox->setActive(ForcLevel || !param.empty());
  if (!_TextBox->activeSelf()) return;
  const bool rarity = !ForcLevel && sortedByRarity();
  _TextImage->sprite = pictures().GetStatusZoneIcon(rarity ? SortState::Rarity : SortState::Level);
  text1->text = param;
  // A level of 50 with a maximum of 50 gets the special colour, 49 does not, and a rarity never
  // does. _Info is tested because a cell can be given a number before it is bound.
  text1->color = !rarity && _Info && _Info->level >= _Info->levelMax ? atLastLevel : engine::Color();
}

void CharacterBoxScript::SetBlackEffect(bool enable, BRIGHTNESS_MODE mode) {
  // `mode` matters only while darkening: BOOK leaves a quarter of the light, the other modes half.
  const float light = !enable ? 1 : mode == BOOK ? 0.25f : 0.5f;
  setColor_ = {light, light, light, 1};
  _BackImg->color = _FrameImg->color = _Element->color = setColor_;
  tintPicture();
}

// Does nothing while there is no picture; loadPicture calls it again once the picture exists.
void CharacterBoxScript::tintPicture() {
  if (Drawable* image = charImageObject_ ? charImageObject_->find<Drawable>() : nullptr)
    image->color = setColor_;
}

void CharacterBoxScript::setElementImage(ACTOR_ATTRIBUTE element) {
  _Element->sprite = pictures().GetCharAtrrImg(static_cast<int>(element));
  _Element->object().setActive(true);
}

void CharacterBoxScript::SetRarity(int rare) {
  const Sprite stars = pictures().GetRarityImg(rare);
  // Without a sprite for this rarity, the stars stay as they are.
  if (!stars) return;
  _Rare->sprite = stars;
  _Rare->setNativeSize();
  _Rare->object().setActive(true);
}

void CharacterBoxScript::setSellCount(int count) {
  sellCount = count;
  _SellCount->text = std::to_string(count);
  _SellObjPoint->setActive(count > 0);
}

Image& CharacterBoxScript::selectIcon() {
  if (!selectIconObject_) {
    selectIconObject_ = object().addChild("SelectIcon").add<Image>();
    selectIconObject_->raycastTarget = false;
    // Starts hidden, so that the first toggle in SelectIcon shows the mark.
    selectIconObject_->object().setActive(false);
  }
  return *selectIconObject_;
}

void CharacterBoxScript::SelectIcon() {
  Image& mark = selectIcon();
  mark.sprite = pictures().GetCharBoxSelectIcon();
  mark.setNativeSize();
  mark.object().setActive(!mark.object().activeSelf());
}

void CharacterBoxScript::SelectIconClear() {
  // Tests the field instead of calling selectIcon(), which would create the mark just to hide it.
  if (selectIconObject_) selectIconObject_->object().setActive(false);
}

// --- taps

void CharacterBoxScript::takeNoTouches() {
  _BackImg->raycastTarget = false;
  button->setEnabled(false);
}

// Called on a copy, because the callback may replace touchCallBack_.
void CharacterBoxScript::onPress() {
  // A cell in a team ignores taps here, although its button may still be enabled.
  if (_DeckIn || blockingGroup(object())) return;
  if (const TouchCallBack callback = touchCallBack_) callback(*this);
}
