/*
 * Starts the real server as a separate process and talks to it as the game does, over an encrypted
 * connection. Each test runs a `Program` of its own, which it may kill, restart, give another time
 * or other files. A `Game` is one client with its token, uuid and a sequence number that moves on
 * with its calls; `ask` hands back the content of a reply, `call` the whole reply and `status`
 * just its number. Tests take the sequence number back to send a call again, as a client does that
 * got no reply.
 */
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <openssl/evp.h>
#include <sys/socket.h>
#include <unistd.h>
#include <zlib.h>

#include <atomic>
#include <chrono>
#include <csignal>
#include <fstream>
#include <thread>

#include "server/world/Files.h"
#include "tests/server_api/Program.h"

namespace {

// Apart from the members these values are ones the server accepts, so a test can change a single
// field and know that a refusal is due to that field.
Json teamOf(const Json& members) {
  return {{"deck_no", 0},      {"deck_name", "火の組"},    {"members", members},     {"autoskill", true},
          {"autoheal", false}, {"autoheal_threshold", 20}, {"heal_item_id", nullptr}};
}

// The numbers are positions in the list of teams. With one team saved, `selection(0)` is valid and
// `selection(1)` points past the end.
Json selection(int team) { return {{"mapbattle_deck", team}, {"nest_deck", 0}, {"portal_boss_deck", 0}}; }

// Undoes base64 and then zlib. Four characters of base64 become three bytes, so a buffer as long
// as the text is large enough. `EVP_DecodeBlock` counts padding as zero bytes, which does no harm
// because the zlib stream marks its own end. A table of more than 1 MiB does not fit and fails the
// `Z_OK` check.
std::string unpacked(const std::string& text) {
  std::string packed(text.size(), '\0'), table(1 << 20, '\0');
  const int length =
      EVP_DecodeBlock(reinterpret_cast<unsigned char*>(packed.data()),
                      reinterpret_cast<const unsigned char*>(text.data()), static_cast<int>(text.size()));
  uLongf size = table.size();
  EXPECT_EQ(Z_OK, uncompress(reinterpret_cast<Bytef*>(table.data()), &size,
                             reinterpret_cast<const Bytef*>(packed.data()), static_cast<uLong>(length)));
  // `uncompress` has replaced `size` by the real length, so this cuts off the unused rest of the
  // buffer.
  table.resize(size);
  return table;
}

}  // namespace

TEST(Server, NewcomerCanStartAndFindsEverythingAfterTheServerWasKilled) {
  Program program;
  Game game = Game::newcomer(program);
  const Json start = game.ask("GET", "users");
  const std::string monster = start.at("monsters").at(0).at("monster_uuid");
  EXPECT_EQ(Json({monster, nullptr, nullptr, nullptr, nullptr}), start.at("decks").at(0).at("members"));
  EXPECT_GT(start.at("user_info").at("money"), 0);

  game.ask("PUT", "profils",
           {{"name", "たろう"},
            {"faviorMonster", "10101"},
            {"profilImage", "monster:10101"},
            {"profilComment", "ソラネがすき"}});
  game.ask("PUT", "users/steps", {{"steps", {{"Tutorial", 2}, {"FstMap", 1}}}});
  game.ask("PUT", "options",
           {{"se_volume", 50},
            {"se_state", true},
            {"bg_volume", 12},
            {"bg_state", false},
            {"push_onoff", true},
            {"push_token", ""},
            {"share_auto", false}});
  // Empty places are sent as empty strings and come back as null. The monster stands in the third
  // place and must stay there instead of moving up to the first.
  const Json saved = game.ask(
      "PUT", "decks", {{"decks", {teamOf({"", "", monster, "", ""})}}, {"selected_decks", selection(0)}});
  EXPECT_EQ(Json({nullptr, nullptr, monster, nullptr, nullptr}), saved.at("decks").at(0).at("members"));

  program.kill();
  program.start();
  // Asked before the new login, so the token from before the kill must still be valid after the
  // restart.
  EXPECT_EQ(2, game.ask("GET", "users/steps").at("user_steps").at("Tutorial"));
  game.login();
  const Json found = game.ask("GET", "users");
  EXPECT_EQ("たろう", found.at("profil").at("name"));
  EXPECT_EQ(saved.at("decks"), found.at("decks"));
  // An empty name is a choice and is kept, while null means that no name was given and brings the
  // default one.
  for (const auto& [name, shown] : {std::pair{Json(""), ""}, {Json(), "チーム1"}}) {
    Json team = teamOf({monster, "", "", "", ""});
    team["deck_name"] = name;
    EXPECT_EQ(shown, game.ask("PUT", "decks", {{"decks", {team}}, {"selected_decks", selection(0)}})
                         .at("decks")
                         .at(0)
                         .at("deck_name"));
  }
  EXPECT_EQ(12, game.ask("GET", "options").at("bg_volume"));
}

TEST(Server, IsTrustedByEveryNameItGoesBy) {
  const Program program({"--address", "0.0.0.0", "--names", "127.0.0.3,game.example"});
  const auto answers = [&](const std::string& host) {
    return bool(Game(program).connection(host)->Get("/assets/Android/assets.crc"));
  };
  EXPECT_TRUE(answers("127.0.0.1"));
  EXPECT_TRUE(answers("localhost"));
  EXPECT_TRUE(answers("127.0.0.3"));
  EXPECT_FALSE(answers("127.0.0.4")) << "somebody else may be there";
}

// Who makes his world while the machine's clock is wrong can still play it when the clock has been put right.
TEST(Server, IsTrustedWhateverTheClockSays) {
  const Program program;
  for (const std::int64_t time : {0LL, 4102444800LL}) {  // 1970 and 2100
    const auto game = Game(program).connection();
    // Changes the time that this client uses to check the certificate, not the clock of the
    // machine or the server. It has to be set before the first request, which is when the
    // connection is made and the check takes place.
    X509_VERIFY_PARAM_set_time(SSL_CTX_get0_param(game->ssl_context()), time);
    EXPECT_TRUE(game->Get("/assets/Android/assets.crc")) << time;
  }
  EXPECT_EQ(1, program.number("SELECT count(*) FROM settings WHERE name = 'certificate'"))
      << "an earlier version of the server would give this world a new key";
}

TEST(Server, SaysWhyItDoesNotStart) {
  const std::pair<std::vector<std::string>, const char*> cases[] = {
      {{"--port", "x"}, "--port takes a number up to 65535, not \"x\""},
      {{"--trust-file", "/nowhere/trust.pem"}, "cannot write /nowhere/trust.pem"},
  };
  for (const auto& [options, reason] : cases) {
    try {
      const Program program(options);
      // The constructor throws when the server does not come up, and its message carries the
      // reason the server gave. Getting past this line is therefore the failure.
      ADD_FAILURE() << "it started: " << options[0];
    } catch (const std::runtime_error& error) {
      EXPECT_NE(std::string(error.what()).find(reason), std::string::npos) << error.what();
    }
  }
}

TEST(Server, RepeatedCallHappensOnce) {
  Program program;
  Game game = Game::newcomer(program);
  Json profil = {{"name", "はじめ"}, {"faviorMonster", ""}, {"profilImage", ""}, {"profilComment", ""}};
  game.ask("PUT", "profils", profil);
  profil["name"] = "つぎ";
  // The next call now carries the number of the one before. The server takes it for a repetition
  // and does not carry it out, so the name stays はじめ although つぎ was sent. The same call under a
  // fresh number is then obeyed.
  --game.sequence;
  game.ask("PUT", "profils", profil);
  EXPECT_EQ("はじめ", game.ask("GET", "profils").at("profil").at("name"));
  game.ask("PUT", "profils", profil);
  EXPECT_EQ("つぎ", game.ask("GET", "profils").at("profil").at("name"));

  // An account is found again when the reply to its creation was lost, and the game can log in with the
  // second reply.
  Game other(program);
  const Json device = {{"UUID", nullptr}, {"TRID", "NOTRID-lost"}};
  const Json first = other.ask("POST", "users", device);
  --other.sequence;
  const Json second = other.ask("POST", "users", device);
  EXPECT_EQ(first.at("user_id"), second.at("user_id"));
  // Logs in with the uuid of the first reply although a second has been given since, so a
  // repetition must not make the earlier uuid useless.
  other.uuid = first.at("uuid");
  EXPECT_EQ(first.at("user_id"), other.login().at("user_id")) << "the repetition may also be the late one";
  // The repeated creation and the login have each used one number since, so two steps back lead to
  // the number of the creation once more. This time the account is in use, and the call is
  // refused.
  other.sequence -= 2;
  EXPECT_EQ(200000, other.status("POST", "users", device)) << "who has the login by now repeats nothing";

  // A phone that slept may repeat its last call days later.
  const int asleep = game.sequence - 1;
  program.setTime(1900000000);
  profil["name"] = "あとで";
  game.ask("PUT", "profils", profil);
  // Sends the old PUT again under its own number, after a newer call and a long jump of the clock.
  // If the server had forgotten that number, つぎ would overwrite あとで.
  game.sequence = asleep - 1;
  profil["name"] = "つぎ";
  game.ask("PUT", "profils", profil);
  EXPECT_EQ("あとで", game.ask("GET", "profils").at("profil").at("name"));
}

TEST(Server, TransferMayBeRepeatedButNotGuessed) {
  Program program;
  // The clock is set by the test, so that the waiting time after wrong passwords can pass without
  // waiting.
  program.setTime(1800000000);
  Game owner = Game::newcomer(program), phone(program);
  const Json id = owner.login().at("user_id");
  owner.ask("PUT", "users/passwd", {{"password", "himitsu88"}});
  const std::string path = "users/" + id.dump() + "/switch";
  const auto with = [&id](const char* password) {
    return Json{{"uuid", ""}, {"switch_user_id", id}, {"password", password}, {"TRID", "phone"}};
  };
  // Five wrong passwords are each answered as wrong. They use up the tries, so the sixth call is
  // put off whatever its password is.
  for (int i = 0; i < 5; ++i) EXPECT_EQ(702, phone.status("PUT", path, with("himitsu00")));
  EXPECT_EQ("しばらく待ってから、\nもういちどためしてください",
            phone.call("PUT", path, with("himitsu88")).at("ApiResponse").at("message"))
      << "the right password is not even looked at";
  // Ten seconds later the password is looked at again.
  program.setTime(1800000010);
  const Json moved = phone.ask("PUT", path, with("himitsu88"));
  // The second switch repeats the first under the same number. The token and uuid used below come
  // from the first reply, so the repetition must leave them valid.
  --phone.sequence;
  phone.ask("PUT", path, with("himitsu88"));
  phone.token = moved.at("token");
  phone.uuid = moved.at("uuid");
  EXPECT_EQ(0, phone.status("GET", "users"));
  EXPECT_EQ(id, phone.login().at("user_id"));
  // The account has moved, so the token of the device it came from no longer opens it.
  EXPECT_NE(0, owner.status("GET", "users"));
}

TEST(Server, RefusesWhatIsWrongOrNotThePlayersOwn) {
  Program program;
  Game game = Game::newcomer(program), other = Game::newcomer(program);
  const std::string own = game.ask("GET", "users").at("monsters").at(0).at("monster_uuid");
  const std::string foreign = other.ask("GET", "users").at("monsters").at(0).at("monster_uuid");
  const Json before = game.ask("GET", "decks");
  const auto team = [](const Json& members) {
    return Json{{"decks", {teamOf(members)}}, {"selected_decks", selection(0)}};
  };
  const auto healingBelow = [&](int threshold) {
    Json save = team({own, "", "", "", ""});
    save["decks"][0]["autoheal_threshold"] = threshold;
    return save;
  };
  // `turnedName` is copied before the second team is added to `twoTeams`, so each of the two
  // differs from a valid save in one point. The name contains U+202E, which turns the direction of
  // the text after it.
  Json twoTeams = healingBelow(20), turnedName = twoTeams;
  turnedName["decks"][0]["deck_name"] = "火の\u202e組";
  twoTeams["decks"].push_back(teamOf({own, "", "", "", ""}));
  // Each row is a call and the status it must get. The teams fail for a foreign monster, a monster
  // used twice, one place instead of five and no monster at all. Passwords of 7 and 13 characters
  // are too short and too long, and so is a name of 13. Forbidden names are found in spite of
  // capitals, full-width letters or an invisible space between the letters, yet Badminton passes
  // although it contains one of them.
  const struct {
    const char *method, *path;
    Json parameter;
    int status;
  } cases[] = {
      {"PUT", "decks", team({foreign, "", "", "", ""}), 200000},
      {"PUT", "decks", team({own, own, "", "", ""}), 200000},
      {"PUT", "decks", team({own}), 200000},
      {"PUT", "decks", team({"", "", "", "", ""}), 200000},
      {"PUT", "decks", healingBelow(0), 200000},
      {"PUT", "decks", healingBelow(50), 200000},
      {"PUT", "decks", healingBelow(100), 200000},
      {"PUT", "decks", twoTeams, 200000},
      {"PUT", "decks", turnedName, 200000},
      {"PUT",
       "decks",
       {{"decks", {teamOf({own, "", "", "", ""})}}, {"selected_decks", selection(1)}},
       200000},
      {"PUT", "decks", {{"decks", Json::array()}, {"selected_decks", selection(0)}}, 200000},
      {"PUT", "users/steps", {{"steps", {{"Tutorial", "2"}}}}, 200000},
      {"PUT", "users/steps", {{"steps", {{"Tutorial", 18446744073709551615u}}}}, 200000},
      {"PUT", "options", "loud", 200000},
      {"PUT", "users/passwd", {{"password", "1234567"}}, 601},
      {"PUT", "users/passwd", {{"password", "1234567890123"}}, 602},
      {"PUT", "profils", {{"name", ""}}, 2201},
      {"PUT", "profils", {{"name", "あいうえおかきくけこさしす"}}, 2201},
      {"PUT", "profils", {{"name", "おばかさん"}}, 2201},
      {"PUT", "profils", {{"name", "ソラネ"}}, 2201},
      {"PUT", "profils", {{"name", "AdMiN"}}, 2201},
      {"PUT", "profils", {{"name", "ＡＤｍｉｎ"}}, 2201},
      {"PUT", "profils", {{"name", "おば\u200bかさん"}}, 2201},
      {"PUT", "profils", {{"name", "\u3164"}}, 2201},
      {"PUT", "profils", {{"name", "あ\nい"}}, 2201},
      {"PUT", "profils", {{"name", "Badminton"}}, 0},
      {"GET", "users/999999", "", 2101},
      {"GET", "masters/client/x", "", 200000},
      {"GET", "no/such/call", "", 200000},
      {"POST", "tokens", {{"UUID", ""}}, 501},
      {"POST", "tokens", {{"UUID", "' OR 1=1 --"}}, 502},
  };
  for (const auto& test : cases) {
    EXPECT_EQ(test.status, game.status(test.method, test.path, test.parameter))
        << test.method << ' ' << test.path << ' ' << test.parameter;
  }
  // None of the refused saves may have changed a part of the teams before it was refused.
  EXPECT_EQ(before, game.ask("GET", "decks"));
  EXPECT_EQ("画面をひらきなおして、\nためしてください",
            game.call("PUT", "users/steps", {{"steps", {{"歩く", "2"}}}}).at("ApiResponse").at("message"));

  // No token and an unknown token have different status numbers.
  game.token = "";
  EXPECT_EQ(209920, game.status("GET", "users"));
  game.token = "00000000000000000000000000000000";
  EXPECT_EQ(209921, game.status("GET", "users"));
}

TEST(Server, AccountMovesToAnotherDevice) {
  Program program;
  Game before = Game::newcomer(program), device = Game::newcomer(program);
  // Eight characters but 22 bytes in UTF-8. It is accepted although 13 plain letters are too many,
  // so the length counts characters and not bytes.
  before.ask("PUT", "users/passwd", {{"password", "ひみつのことば9"}});
  const std::int64_t id = before.login().at("user_id");
  const std::string path = "users/" + std::to_string(id) + "/switch";
  const auto with = [&](const std::string& password) {
    return Json{{"uuid", device.uuid}, {"switch_user_id", id}, {"password", password}, {"TRID", "NOTRID-9"}};
  };
  EXPECT_EQ(702, device.status("PUT", path, with("wrongwrong")));
  const Json moved = device.ask("PUT", path, with("ひみつのことば9"));
  EXPECT_EQ(id, moved.at("profil").at("user_id"));
  device.token = moved.at("token");
  EXPECT_EQ(id, device.ask("GET", "profils").at("profil").at("user_id"));

  // Both ways back are closed to the old device: its token is no longer known, and its uuid does
  // not get a new one.
  EXPECT_EQ(209921, before.status("GET", "users"));
  EXPECT_EQ(502, before.status("POST", "tokens", {{"UUID", before.uuid}}));
}

TEST(Server, GivesTheMasterTablesThatChanged) {
  Program program;
  Game game = Game::newcomer(program);
  const Json all = game.ask("GET", "masters/client/0");
  EXPECT_TRUE(all.at("master_list").contains("user_level"));
  const auto file = program.own("server") / "masters/item_compose.tsv";
  EXPECT_EQ(readFile(file), unpacked(all.at("master_list").at("item_compose").at("text")));

  // The time from the first reply goes back as the last part of the path and asks for what has
  // changed since, which is nothing yet.
  const std::string known = "masters/client/" + all.at("last_check_time").dump();
  EXPECT_TRUE(game.ask("GET", known).at("master_list").empty());

  program.kill();
  // Changed while the server is down, so that it meets the new content when it starts. `known`
  // still holds the time from before, and just this one table has to come back.
  std::ofstream(file, std::ios::app) << "302\t5\n";
  program.start();
  const Json changed = game.ask("GET", known);
  ASSERT_EQ(1u, changed.at("master_list").size());
  EXPECT_EQ(readFile(file), unpacked(changed.at("master_list").at("item_compose").at("text")));
  EXPECT_GT(changed.at("last_check_time"), all.at("last_check_time"));
}

TEST(Server, NothingAcknowledgedIsLostWhenKilledUnderLoad) {
  Program program;
  constexpr int players = 6;
  std::vector<Game> games;
  for (int i = 0; i < players; ++i) games.push_back(Game::newcomer(program));
  // Each thread writes its own element only, and the test reads them after joining the threads, so
  // they need no lock. `writes` is shared by all of them and therefore atomic.
  std::vector<int> acknowledged(players, 0);
  std::vector<std::thread> threads;
  std::atomic<int> writes = 0;
  for (int i = 0; i < players; ++i) {
    threads.emplace_back([&, i] {
      try {
        // The loop has no end of its own. It is left by the exception that `ask` throws once the
        // server is gone.
        for (int value = 1;; ++value) {
          games[i].ask("PUT", "users/steps", {{"steps", {{"Tutorial", value}}}});
          // Noted only after the reply has arrived, since only then has the server promised
          // anything.
          acknowledged[i] = value;
          ++writes;
        }
      } catch (const std::exception&) {
        // the server was killed
      }
    });
  }
  while (writes < 300) std::this_thread::yield();
  program.kill();
  for (auto& thread : threads) thread.join();
  program.start();
  for (int i = 0; i < players; ++i) {
    // Greater is allowed: the server may have stored value 51 and been killed before its reply
    // went out, while the client still counts 50. Less would be a lost write.
    EXPECT_GE(games[i].ask("GET", "users/steps").at("user_steps").at("Tutorial"), acknowledged[i]);
  }
}

TEST(Server, GoesOnServingWhileOthersAreSilentOrSendRubbish) {
  // Writing to a connection that the server has closed raises this signal, which would end the
  // whole test program.
  std::signal(SIGPIPE, SIG_IGN);
  Program program;
  Game game = Game::newcomer(program);
  std::vector<int> silent;
  // More than the server has threads, all from another computer.
  for (int i = 0; i < 700; ++i) {
    silent.push_back(connectTo(program.port, INADDR_LOOPBACK + 1));
    ASSERT_GE(silent.back(), 0);
    if (i % 8 == 0) send(silent.back(), "rubbish", 7, 0);
  }
  // The silent connections are still open here. The limit of three seconds is half of what they
  // are given, so the game cannot have been served merely because they had been dropped.
  const auto before = std::chrono::steady_clock::now();
  game.ask("GET", "badge");
  EXPECT_LT(std::chrono::steady_clock::now() - before, std::chrono::seconds(3)) << "they are given six";
  for (const int socket : silent) close(socket);

  httplib::SSLClient client("127.0.0.1", program.port);
  client.enable_server_certificate_verification(false);
  // Broken JSON still gets a regular reply with a status, not a closed connection.
  EXPECT_EQ(
      200000,
      Json::parse(client.Post("/api/tokens?seq=1", "{\"ApiParam\":", "application/json")->body)["Status"]);
  // At 8 MiB the body is too large. The server may say so or hang up while the client is still
  // sending, in which case there is no reply to look at.
  const auto oversized = client.Post("/api/tokens?seq=2", std::string(8 << 20, ' '), "application/json");
  EXPECT_TRUE(!oversized || oversized->status == 413);
  // This is valid JSON and not very large, but 200000 arrays deep, which could exhaust the stack
  // of a parser that calls itself for each level.
  const std::string deep = "{\"ApiParam\":" + std::string(200000, '[') + std::string(200000, ']') + "}";
  EXPECT_EQ(200000, Json::parse(client.Post("/api/tokens?seq=3", deep, "application/json")->body)["Status"]);
  std::size_t sent = 0;
  const std::string piece(1 << 16, ' ');
  client.Post(
      "/api/tokens?seq=4",
      [&](std::size_t, httplib::DataSink& sink) {
        // No length is announced here, so the server can only notice the size while reading. The
        // client would go on to 300 MiB in pieces of 64 KiB and stops early when a write fails;
        // `sent` must then be below 50 MiB.
        return (sent += piece.size()) < (300 << 20) && sink.write(piece.data(), piece.size());
      },
      "application/json");
  EXPECT_LT(sent, 50u << 20) << "a body in pieces is cut off as well";
  game.ask("GET", "badge");
}

TEST(Server, ThoseWhoTrickleKeepNobodyOutAndAreSentAway) {
  std::signal(SIGPIPE, SIG_IGN);
  Program program;
  Game game = Game::newcomer(program);
  constexpr int slowOnes = 80, pieces = 600;  // `pieces` last for a minute
  // These counters stand before `senders` and so outlive the threads that use them, also when the
  // test is left early.
  std::atomic<int> begun = 0, gone = 0, finished = 0;
  std::vector<std::jthread> senders;
  for (int i = 0; i < slowOnes; ++i) {
    senders.emplace_back([&] {
      // Called for each piece with the number of bytes already sent. Zero marks a sender that has
      // begun, and 599 one that is about to send its last byte.
      const auto trickle = [&](std::size_t sent, std::size_t, httplib::DataSink& sink) {
        begun += sent == 0;
        finished += sent + 1 == pieces;
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        return sink.write(" ", 1);
      };
      game.connection()->Post("/api/tokens", pieces, trickle, "application/json");
      // Counted also for a sender that was turned away before its first piece. Without this the
      // loop below could wait for it without end.
      ++gone;
    });
  }
  while (begun + gone < slowOnes) std::this_thread::sleep_for(std::chrono::milliseconds(10));
  // Asked while the slow senders are at work, so it fails if they have taken up what the server
  // needs for others.
  game.ask("GET", "badge");
  // Destroying the threads joins them, so `finished` has its final value when it is checked. Zero
  // means that the server ended each of the bodies before its last byte.
  senders.clear();
  EXPECT_EQ(0, finished);
}

TEST(Server, SendsTheRestOfAFileAndNeverPromisesMoreThanItHas) {
  Program program;
  // The file has 21 bytes: 18 letters, a tab, the 7 at position 19 and the line break at 20. A
  // start at 19 thus yields two bytes, and 21 is already past the end. A range that reaches beyond
  // the file and a list of ranges are both answered with the whole file and 200.
  const struct {
    const char* range;
    int status;
    const char* body;
  } cases[] = {{"bytes=19-", 206, "7\n"},
               {"bytes=21-", 416, ""},
               {"bytes=5-999", 200, "AssetBundleVersion\t7\n"},
               {"bytes=0-1,0-1", 200, "AssetBundleVersion\t7\n"}};
  for (const auto& test : cases) {
    const auto reply = Game(program).connection()->Get("/assets/Android/assets.crc", {{"Range", test.range}});
    ASSERT_TRUE(reply) << test.range;
    EXPECT_EQ(test.status, reply->status) << test.range;
    EXPECT_EQ(test.body, reply->body) << test.range;
  }
}

TEST(Server, ServesFilesOfItsFoldersAndTheMap) {
  Program program;
  const Game game(program);
  EXPECT_EQ("AssetBundleVersion\t7\n", game.fetch("/assets/Android/assets.crc")->body);
  EXPECT_EQ("AssetBundleVersion\t7\n", game.fetch("/assets/Android/assets.crc.7")->body);
  EXPECT_EQ("\x89PNG", game.fetch("/map/58210,25804")->body.substr(0, 4));
  const auto reply = game.connection()->Get("/api/servers", {{"Accept-Encoding", "gzip"}});
  EXPECT_EQ("gzip", reply->get_header_value("Content-Encoding")) << "calls get packed replies";
  // These try to climb out of the folder in plain and in encoded form, start at the root, name a
  // missing file or give map numbers that are too large, negative or followed by a letter. All get
  // the same plain 404.
  for (const char* path : {"/assets/../../state", "/assets/%2e%2e/%2e%2e/state", "/assets//etc/passwd",
                           "/assets/none", "/map/65536,0", "/map/1,-1", "/map/1,2x"}) {
    EXPECT_EQ(404, game.fetch(path)->status) << path;
  }
  // Linux file systems usually allow 255 bytes for a name, so looking this one up fails with
  // another error than a missing file does. The reply has to be the same.
  EXPECT_EQ(404, game.fetch("/assets/" + std::string(300, 'a'))->status) << "no file has so long a name";
}

TEST(Server, AnnouncedMaintenanceStopsThePlayAndSaysWhy) {
  Program program;
  Game game = Game::newcomer(program);
  const auto file = program.folder / "announcements";
  // Written while the server runs, so it must take effect without a restart. The three columns are
  // a name, its value and a text, and the text comes back under the same name with `_INFO` added.
  std::ofstream(file) << "NOTICE_SERVER_IN_MAINTENANCE\t1\t6時まで\n";
  // This call is still answered during maintenance, because it is how the game learns of it. Other
  // calls such as `users` get 209901 until the file is gone.
  const Json check = game.call("GET", "servers/u", {{"UUID", game.uuid}});
  EXPECT_EQ(0, check.at("Status"));
  EXPECT_EQ("7", check.at("ApiResponse").at("asset_bundle_version"));
  EXPECT_EQ("1", check.at("AdditionalInfo").at("NOTICE_SERVER_IN_MAINTENANCE"));
  EXPECT_EQ("6時まで", check.at("AdditionalInfo").at("NOTICE_SERVER_IN_MAINTENANCE_INFO"));
  EXPECT_EQ(209901, game.status("GET", "users"));
  std::filesystem::remove(file);
  EXPECT_EQ(0, game.status("GET", "users"));
}

TEST(Server, LogsNoSecrets) {
  Program program;
  Game game = Game::newcomer(program);
  game.status("GET", "no/such/call", {{"UUID", game.uuid}});
  game.status("POST", "tokens", {{"UUID", game.uuid + "x"}});
  // `%0a` stands for a line break. Written to the log as it is, it would start a new line with
  // text that the caller chose.
  game.fetch("/api/a%0aforged");
  kill(program.id(), SIGTERM);  // the last lines may still be on their way
  siginfo_t end{};
  // Waits until the server has ended and its log is complete. `WNOWAIT` leaves the process to be
  // collected later, so that `Program` can still wait for it.
  waitid(P_PID, static_cast<id_t>(program.id()), &end, WEXITED | WNOWAIT);
  EXPECT_EQ(std::string::npos, program.log().find("\nforged"));
  // Shows that the log has been written and read. With an empty log the other three checks would
  // pass without proving anything.
  EXPECT_NE(std::string::npos, program.log().find("no/such/call"));
  EXPECT_EQ(std::string::npos, program.log().find(game.uuid));
  EXPECT_EQ(std::string::npos, program.log().find(game.token));
}
