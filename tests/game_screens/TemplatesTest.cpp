#include "tests/GameTest.h"

namespace {

using namespace engine;

class TemplatesTest : public GameTest {};

// Every template can be created, so all its components, fields, references and pictures exist.
TEST_F(TemplatesTest, AllCanBeMade) {
  loadContent();
  for (const std::string& path : resources().below("Prefabs", ".xml")) {
    try {
      Template(path).instantiate(nullptr, false).destroy();
    } catch (const std::exception& error) {
      ADD_FAILURE() << error.what();
    }
  }
  player.wait(1);
}

}  // namespace
