/*
 * Goes to the home scene and takes a picture of it.
 */
#include "tests/home_menus/HomeTest.h"

namespace {

using namespace Orvane;

TEST_F(HomeTest, Shows) {
  goHome();
  player.wait(10);
  shot("home");
}

}  // namespace
