/*
 * Fills a draw button from a gacha's record, with pictures from a cache that all buttons share. A
 * picture has to be loaded before SetGachaInfo is called, as its arrival does not update buttons
 * already filled.
 */
#include "game/gacha/GachaButton.h"

#include <map>

#include "game/gacha/GachaDraw.h"
#include "game/gacha/GachaSteps.h"

COMPONENT(GachaButton)

namespace {

std::map<int, Sprite> m_buttonSprites;

}  // namespace

void GachaButton::LoadGachaButtonImage(int buttonID, std::function<void()> done) {
  loadGachaPicture(std::to_string(buttonID), [buttonID, done = std::move(done)](const Sprite& picture) {
    // A failed load leaves an earlier picture in place.
    if (picture) m_buttonSprites[buttonID] = picture;
    done();
  });
}

void GachaButton::SetGachaInfo(const Orvane::GachaInfo& gacha) {
  m_rollNum->text = std::to_string(gacha.roll) + "回まわす";
  m_needCost->text = std::to_string(gacha.value);
  showCostIcon(*m_costIcon, gacha);
  if (const auto picture = m_buttonSprites.find(gacha.button_id); picture != m_buttonSprites.end())
    object().get<Image>().sprite = picture->second;
}
