/*
 * Checks that records with declared fields turn into JSON and back without loss, that faults name
 * the place where they lie, and that single fields can be set from text. Deck extends Card, and
 * together they cover numbers, texts, optional values, enums, lists, maps, pointers and raw JSON.
 */
#include "engine/fields/Json.h"

#include <gtest/gtest.h>

namespace {
using namespace engine;

enum class Element { none, fire, cold };
struct Card {
  int id = 7;
  std::string name;
  std::optional<std::string> note;
  Element element = Element::none;
  FIELDS(id, name, note, element)
};
struct Deck : Card {
  std::vector<Card> cards;
  // Keys are numbers here but texts in JSON, so reading has to convert them.
  OrderedMap<int, std::vector<float>> rates;
  std::shared_ptr<Card> leader;
  Json raw;
  FIELDS_OF(Card, cards, rates, leader, raw)
};

TEST(Json, RecordsComeBackAsTheyWere) {
  const std::string text =
      R"({"id":9007199254740993,"name":"火の\"玉\"","note":null,"element":1,"cards":[{"id":1,"name":"a","note":"","element":2}],)"
      R"("rates":{"30":[0.5],"4":[]},"leader":null,"raw":{"z":1,"a":[true,null,1.5]}})";
  const Json json = Json::parse(text);
  // The id is 2^53 + 1, which a double cannot hold. It would come out changed if numbers were kept
  // as doubles.
  EXPECT_EQ(json.dump(), text);
  EXPECT_THROW(fromJson<Deck>(json), JsonError) << "an id of 64 bits does not fit";
  Json small = json;
  small.set("id", 3);
  const Deck deck = fromJson<Deck>(small);
  EXPECT_EQ(deck.rates.begin()->first, 30) << "maps keep the order of the text";
  EXPECT_FALSE(deck.note);
  EXPECT_TRUE(deck.cards.at(0).note) << "an empty text is not an absent one";
  EXPECT_EQ(toJson(deck), small);
}

TEST(Json, FaultsNameThePlace) {
  const std::pair<const char*, const char*> cases[] = {
      {R"({"cards":[{"id":"x"}]})", "cards[0].id: not a whole number"},
      {R"({"rates":{"x":[]}})", "rates.x: a key that is no number"},
      {R"({"cards":3})", "cards: not a list"},
  };
  // Each text must throw. If one does not, FAIL ends the test at once.
  for (const auto& [text, message] : cases) try {
      fromJson<Deck>(Json::parse(text));
      FAIL() << text;
    } catch (const JsonError& error) {
      EXPECT_STREQ(error.what(), message);
    }
  for (const char* text : {"", "{", "{\"a\":1", "[1,]", "\xff"})
    EXPECT_THROW(Json::parse(text), JsonError) << text;
}

TEST(Fields, TextSetsMembers) {
  Deck deck;
  const Slots slots = fieldsOf(deck);
  // The slots refer to the deck itself, and the fields of its base come first, so slot 0 is Card's
  // id.
  EXPECT_TRUE(setFromText(slots.at(0), "12"));
  EXPECT_EQ(deck.id, 12);
  // The whole text must be a number that fits an int. A refusal is a false result, not an
  // exception.
  EXPECT_FALSE(setFromText(slots.at(0), "1x8"));
  EXPECT_FALSE(setFromText(slots.at(0), "99999999999"));
}

}  // namespace
