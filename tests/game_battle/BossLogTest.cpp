/*
 * Checks the log of a boss battle by itself, with handmade entries and without a server. Entries
 * come in as an initial batch and then as later batches, which may repeat or skip numbers. From
 * there they go two ways: as actions, asked for once a frame, and as text for the player.
 */
#include "game/battle/PortalBossBattleLog_Manager.h"

#include <gtest/gtest.h>

using namespace Orvane;

namespace {

using Log = PortalBossBattleLog_Manager::Log;
using Kind = PortalBossBattleLog_Manager::ActionType;

TEST(BossLog, ReplaysTheOthersBlowsAtItsOwnPace) {
  const auto blow = [](int number, std::int64_t time, bool own = false) {
    return Log{.log_seq = number, .action_time = time, .self_log = own, .action_type = Kind::NormalAttack};
  };
  PortalBossBattleLog_Manager log;
  log.add_initial_logs({blow(1, 90)});
  // Number 1 is known from the initial batch and yields no action, and 3 comes twice but yields
  // one. Blows 2 and 3 share a time and come six frames apart, 4 is one later and follows after
  // twelve, and the player's own blow 5 comes on the very next frame.
  log.add_logs({blow(1, 90), blow(2, 100), blow(3, 100), blow(4, 101), blow(5, 103, true), blow(3, 100)});
  std::vector<std::pair<int, int>> released;  // frame and log number
  for (int frame = 0; frame < 60; ++frame)
    if (const auto entry = log.getAction()) released.emplace_back(frame, entry->rawlog.log_seq);
  EXPECT_EQ(released, (decltype(released){{0, 2}, {6, 3}, {18, 4}, {19, 5}}));

  log.add_logs({blow(2'000'000'000, 110), {.log_seq = 6, .action_type = Kind::FinishBlow}});
  // The highest number counts, not the last one in the batch, which is 6.
  EXPECT_EQ(log.last_log_seq(), 2'000'000'000);
  EXPECT_EQ(log.getAllAttackLogs().size(), 1u);
  EXPECT_EQ(log.getAction()->rawlog.action_type, Kind::FinishBlow) << "the blow is not shown twice";
}

TEST(BossLog, KeepsWhatHasBeenTold) {
  const auto entry = [](int number, Kind kind, const char* words, bool own = false) {
    return Log{.log_seq = number,
               .user_id = 5,
               .user_name = "<b>ハル",
               .self_log = own,
               .action_type = kind,
               .damage = 7,
               .message = words};
  };
  using Manager = PortalBossBattleLog_Manager;
  Manager log;
  log.add_initial_logs({entry(1, Kind::JoinBattle, ""), entry(2, Kind::NormalAttack, "")});
  // The echo stands in until the server's copy arrives as number 4. The texts below then show it
  // once.
  log.add_local_echo(Kind::SendMessage, "やあ");
  log.add_logs({entry(4, Kind::SendMessage, "やあ", true), entry(6, Kind::SendMessage, "うん"),
                entry(7, Kind::NormalAttack, ""), entry(8, Kind::PowerAttack, "")});
  EXPECT_FALSE(log.getUserAttackLog(9));
  // Two blows of 7 make 14. The messages carry a damage of 7 too, but add nothing.
  EXPECT_EQ(log.getUserAttackLog(5)->damage, 14);
  while (log.getAction()) continue;

  EXPECT_EQ(log.get_log_message(Manager::Log_All, 1, 0, false),
            "<b>ハルさんが救援に駆けつけました！\n(あなた) やあ\n<b>ハルさん: うん");
  // The range includes its upper end, and 0 leaves it open. With the last argument true, a "<" in
  // a name becomes a wide one, so it cannot act as markup.
  EXPECT_EQ(log.get_log_message(Manager::Log_Chat, 1, 4, true), "<color=orange>(あなた) やあ</color>");
  EXPECT_EQ(log.get_log_message(Manager::Log_Chat, 6, 0, true), "＜b>ハルさん: うん");
  EXPECT_EQ(log.getLog(6)->rawlog.message, "うん");
  EXPECT_EQ(log.getLog(5), nullptr);
  EXPECT_EQ(log.empty_log_sequences(), (std::vector{3, 5}));
}

TEST(BossLog, TellsWhatHappened) {
  // For a call for help, the damage is the number of people called. An empty line means that there
  // is nothing to tell.
  const std::tuple<Kind, bool, int, const char*> cases[] = {
      {Kind::NormalAttack, false, 99, "ハルさんが99ダメージをあたえた"},
      {Kind::PowerAttack, true, 100, "(あなた) 100ダメージをあたえた！！！"},
      {Kind::NormalAttack, false, 0, ""},
      {Kind::FinishBlow, true, 0, "ゴロを倒した！！！"},
      {Kind::CallHelp, false, 0, "ハルさんが救援を呼んだが誰もいなかった！"},
      {Kind::CallHelp, true, 3, "(あなた) 3人に救援を頼んだ！"},
      {Kind::SendMessage, false, 0, "ハルさん: やあ"},
      {Kind::SysMessage, false, 0, "やあ"},
      {Kind::AttackStart, false, 5, ""},
  };
  for (const auto& [kind, own, damage, line] : cases) {
    const Log log{
        .user_name = "ハル", .self_log = own, .action_type = kind, .damage = damage, .message = "やあ"};
    EXPECT_EQ(PortalBossBattleLog_Manager::makeLogMessage(log, "ゴロ").second, line);
  }
}

}  // namespace
