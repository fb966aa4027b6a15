/*
 * Holds the SQL script that turns an empty database into a world, and the version number that
 * belongs to it. The script ends by writing 3, the same number as `baseVersion`, into
 * user_version. Tables and number are made in one transaction, so a file has either both or
 * neither. Most tables belong to a player through a foreign key, and composite primary keys limit
 * how many rows a player can have for one thing. SQLite by default doesn't enforce foreign keys;
 * Store switches them on after the schema is up to date.
 */
#pragma once

// The first version of every world's tables. Existing worlds were made from this text, so it must never
// change, not even its comments: to change a table, add a step in Upgrades.cpp.
// Times are Unix seconds. A player's secrets (the account's login, a session's token, the transfer password)
// are stored only as hashes.
inline constexpr int baseVersion = 3;
// Run this outside a transaction, since SQLite doesn't nest BEGIN. The row in sqlite_sequence can
// only be written once a table with AUTOINCREMENT exists. It makes new players start at 100001,
// which leaves lower ids for rows inserted with an id of their own. Deleting a session deletes its
// replies, and deleting a monster or a team empties the slots; references to players have no
// cascade, so a player with such rows can't simply be deleted. The key of box_prizes leaves out
// the gacha, so a prize's number must be unique across all gachas.
inline constexpr const char* baseSchema = R"(
BEGIN;

CREATE TABLE settings(name TEXT PRIMARY KEY, value TEXT NOT NULL) STRICT, WITHOUT ROWID;

CREATE TABLE players(
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  login TEXT NOT NULL UNIQUE,
  made_by TEXT UNIQUE,
  password TEXT,
  created_at INTEGER NOT NULL,
  last_access INTEGER NOT NULL,
  name TEXT NOT NULL DEFAULT '',
  comment TEXT NOT NULL DEFAULT '',
  image TEXT NOT NULL DEFAULT '',
  favourite TEXT NOT NULL DEFAULT '',
  level INTEGER NOT NULL DEFAULT 1,
  exp INTEGER NOT NULL DEFAULT 0,
  money INTEGER NOT NULL DEFAULT 0,
  medal INTEGER NOT NULL DEFAULT 0,
  diamonds_charged INTEGER NOT NULL DEFAULT 0,
  diamonds_free INTEGER NOT NULL DEFAULT 0,
  monster_points INTEGER NOT NULL DEFAULT 0,
  max_monsters INTEGER NOT NULL DEFAULT 50,
  friends_max INTEGER NOT NULL DEFAULT 30,
  monster_level INTEGER NOT NULL DEFAULT 1,
  portal_access_level INTEGER NOT NULL DEFAULT 1,
  portal_access_level_exp INTEGER NOT NULL DEFAULT 0,
  last_rare_attacked INTEGER NOT NULL DEFAULT 0,
  last_nest_attacked INTEGER NOT NULL DEFAULT 0,
  mapbattle_deck INTEGER NOT NULL DEFAULT 0,
  nest_deck INTEGER NOT NULL DEFAULT 0,
  portal_boss_deck INTEGER NOT NULL DEFAULT 0,
  options TEXT
) STRICT;
INSERT INTO sqlite_sequence(name, seq) VALUES('players', 100000);

CREATE TABLE sessions(
  token TEXT PRIMARY KEY,
  player INTEGER NOT NULL REFERENCES players(id),
  opened_at INTEGER NOT NULL
) STRICT, WITHOUT ROWID;
CREATE INDEX sessions_of ON sessions(player);

-- What a session's changing calls were answered, so that a repeated call does not happen twice.
CREATE TABLE replies(
  session TEXT NOT NULL REFERENCES sessions(token) ON DELETE CASCADE,
  call TEXT NOT NULL,
  made_at INTEGER NOT NULL,
  response TEXT NOT NULL,
  PRIMARY KEY(session, call)
) STRICT, WITHOUT ROWID;
CREATE INDEX replies_by_age ON replies(session, made_at);

CREATE TABLE relations(
  player INTEGER NOT NULL REFERENCES players(id),
  kind TEXT NOT NULL,
  account TEXT NOT NULL,
  PRIMARY KEY(player, kind),
  UNIQUE(kind, account)
) STRICT, WITHOUT ROWID;

CREATE TABLE steps(
  player INTEGER NOT NULL REFERENCES players(id),
  name TEXT NOT NULL,
  value INTEGER NOT NULL,
  PRIMARY KEY(player, name)
) STRICT, WITHOUT ROWID;

CREATE TABLE monsters(
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  player INTEGER NOT NULL REFERENCES players(id),
  uuid TEXT NOT NULL UNIQUE,
  type TEXT NOT NULL,
  level INTEGER NOT NULL DEFAULT 1,
  exp INTEGER NOT NULL DEFAULT 0,
  askill_level INTEGER NOT NULL DEFAULT 1,
  askill_exp INTEGER NOT NULL DEFAULT 0,
  favorite INTEGER NOT NULL DEFAULT 0,
  created_at INTEGER NOT NULL
) STRICT;
CREATE INDEX monsters_of ON monsters(player);

CREATE TABLE teams(
  player INTEGER NOT NULL REFERENCES players(id),
  number INTEGER NOT NULL,
  name TEXT NOT NULL,
  autoskill INTEGER NOT NULL DEFAULT 0,
  autoheal INTEGER NOT NULL DEFAULT 0,
  autoheal_threshold INTEGER NOT NULL DEFAULT 0,
  heal_item TEXT,
  PRIMARY KEY(player, number)
) STRICT, WITHOUT ROWID;

-- The filled slots of the teams; a monster that leaves the box leaves its teams with it.
CREATE TABLE members(
  player INTEGER NOT NULL,
  team INTEGER NOT NULL,
  slot INTEGER NOT NULL,
  monster INTEGER NOT NULL REFERENCES monsters(id) ON DELETE CASCADE,
  PRIMARY KEY(player, team, slot),
  FOREIGN KEY(player, team) REFERENCES teams(player, number) ON DELETE CASCADE
) STRICT, WITHOUT ROWID;
CREATE INDEX members_by_monster ON members(monster);

CREATE TABLE book(
  player INTEGER NOT NULL REFERENCES players(id),
  monster TEXT NOT NULL,
  owned INTEGER NOT NULL DEFAULT 0,
  viewed INTEGER NOT NULL DEFAULT 0,
  owned_at INTEGER NOT NULL DEFAULT 0,
  highest_level INTEGER NOT NULL DEFAULT 0,
  PRIMARY KEY(player, monster)
) STRICT, WITHOUT ROWID;

CREATE TABLE items(
  player INTEGER NOT NULL REFERENCES players(id),
  category INTEGER NOT NULL,
  item TEXT NOT NULL,
  count INTEGER NOT NULL,
  PRIMARY KEY(player, category, item)
) STRICT, WITHOUT ROWID;

CREATE TABLE trophies(
  player INTEGER NOT NULL REFERENCES players(id),
  trophy INTEGER NOT NULL,
  received INTEGER NOT NULL DEFAULT 0,
  seen INTEGER NOT NULL DEFAULT 0,
  PRIMARY KEY(player, trophy)
) STRICT, WITHOUT ROWID;

CREATE TABLE nest_records(
  player INTEGER NOT NULL REFERENCES players(id),
  level INTEGER NOT NULL,
  minutes INTEGER NOT NULL,
  score INTEGER NOT NULL,
  PRIMARY KEY(player, level, minutes)
) STRICT, WITHOUT ROWID;

-- The answer to each battle's report, for the report that comes again.
CREATE TABLE battles(
  player INTEGER NOT NULL REFERENCES players(id),
  start_time INTEGER NOT NULL,
  kind INTEGER NOT NULL,
  answer TEXT NOT NULL,
  PRIMARY KEY(player, start_time, kind)
) STRICT;

CREATE TABLE presents(
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  player INTEGER NOT NULL REFERENCES players(id),
  category INTEGER NOT NULL,
  item TEXT NOT NULL,
  count INTEGER NOT NULL,
  message TEXT NOT NULL,
  presented_at INTEGER NOT NULL,
  expire_at INTEGER NOT NULL,
  received_at INTEGER
) STRICT;
CREATE INDEX presents_of ON presents(player, received_at);

CREATE TABLE login_bonuses(
  player INTEGER NOT NULL REFERENCES players(id),
  bonus INTEGER NOT NULL,
  count INTEGER NOT NULL,
  day INTEGER NOT NULL,
  PRIMARY KEY(player, bonus)
) STRICT, WITHOUT ROWID;

CREATE TABLE counters(
  player INTEGER NOT NULL REFERENCES players(id),
  name TEXT NOT NULL,
  value INTEGER NOT NULL,
  PRIMARY KEY(player, name)
) STRICT, WITHOUT ROWID;

-- The enemy that a player may recruit at the moment, and what the last offer came to.
CREATE TABLE offers(
  player INTEGER PRIMARY KEY REFERENCES players(id),
  enemy TEXT NOT NULL,
  escape_rate INTEGER NOT NULL,
  open INTEGER NOT NULL DEFAULT 1,
  result TEXT
) STRICT;

-- Friends stand here twice, once from each side.
CREATE TABLE friends(
  player INTEGER NOT NULL REFERENCES players(id),
  other INTEGER NOT NULL REFERENCES players(id),
  since INTEGER NOT NULL,
  seen INTEGER NOT NULL,
  PRIMARY KEY(player, other)
) STRICT, WITHOUT ROWID;

CREATE TABLE requests(
  player INTEGER NOT NULL REFERENCES players(id),
  other INTEGER NOT NULL REFERENCES players(id),
  time INTEGER NOT NULL,
  PRIMARY KEY(player, other)
) STRICT, WITHOUT ROWID;
CREATE INDEX requests_to ON requests(other);

CREATE TABLE blocks(
  player INTEGER NOT NULL REFERENCES players(id),
  other INTEGER NOT NULL REFERENCES players(id),
  PRIMARY KEY(player, other)
) STRICT, WITHOUT ROWID;

-- What a player has done at a portal.
CREATE TABLE visits(
  player INTEGER NOT NULL REFERENCES players(id),
  portal INTEGER NOT NULL,
  last_at INTEGER NOT NULL,
  cooldown_to INTEGER NOT NULL,
  shared_until INTEGER NOT NULL DEFAULT 0,
  times INTEGER NOT NULL DEFAULT 1,
  PRIMARY KEY(player, portal)
) STRICT, WITHOUT ROWID;
CREATE INDEX visits_at ON visits(portal, last_at);

-- A portal that a player has shown to a friend.
CREATE TABLE shares(
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  portal INTEGER NOT NULL,
  player INTEGER NOT NULL REFERENCES players(id),
  other INTEGER NOT NULL REFERENCES players(id),
  time INTEGER NOT NULL,
  visited_at INTEGER NOT NULL DEFAULT 0,
  cooldown_to INTEGER NOT NULL DEFAULT 0
) STRICT;
CREATE INDEX shares_with ON shares(other, time);
CREATE INDEX shares_by ON shares(player, visited_at);

CREATE TABLE fights(
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  portal INTEGER NOT NULL,
  type INTEGER NOT NULL,
  level INTEGER NOT NULL,
  enemy TEXT NOT NULL,
  finder INTEGER NOT NULL REFERENCES players(id),
  max_hp INTEGER NOT NULL,
  remain_hp INTEGER NOT NULL,
  start_at INTEGER NOT NULL,
  end_at INTEGER NOT NULL,
  finished_at INTEGER NOT NULL DEFAULT 0,
  help_called INTEGER NOT NULL DEFAULT 0
) STRICT;
CREATE INDEX fights_at ON fights(portal, finished_at);

-- Who fights, or was called to.
CREATE TABLE fighters(
  fight INTEGER NOT NULL REFERENCES fights(id),
  player INTEGER NOT NULL REFERENCES players(id),
  joined_at INTEGER NOT NULL DEFAULT 0,
  present INTEGER NOT NULL DEFAULT 0,
  called INTEGER NOT NULL DEFAULT 0,
  damage INTEGER NOT NULL DEFAULT 0,
  challenges INTEGER NOT NULL DEFAULT 0,  -- how often he has come in
  paid INTEGER NOT NULL DEFAULT 0,        -- retries
  seen_at INTEGER NOT NULL DEFAULT 0,     -- his last call; 0 once he has left of his own will
  told_at INTEGER NOT NULL DEFAULT 0,     -- the stamp of the last status that he got
  acts_at INTEGER NOT NULL DEFAULT 0,     -- of the server's own players: when they next do something
  leaves_at INTEGER NOT NULL DEFAULT 0,
  rewarded INTEGER NOT NULL DEFAULT 0,
  PRIMARY KEY(fight, player)
) STRICT, WITHOUT ROWID;
CREATE INDEX fights_of ON fighters(player);

CREATE TABLE fight_logs(
  fight INTEGER NOT NULL REFERENCES fights(id),
  seq INTEGER NOT NULL,
  time INTEGER NOT NULL,
  player INTEGER NOT NULL REFERENCES players(id),
  action INTEGER NOT NULL,
  before_hp INTEGER NOT NULL,
  damage INTEGER NOT NULL,
  after_hp INTEGER NOT NULL,
  message TEXT NOT NULL,
  PRIMARY KEY(fight, seq)
) STRICT, WITHOUT ROWID;

CREATE TABLE coupons(
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  player INTEGER NOT NULL REFERENCES players(id),
  item TEXT NOT NULL,
  portal INTEGER NOT NULL DEFAULT 0,
  got_at INTEGER NOT NULL DEFAULT 0,
  used_at INTEGER NOT NULL DEFAULT 0,
  deleted INTEGER NOT NULL DEFAULT 0
) STRICT;
CREATE INDEX coupons_of ON coupons(player);

-- Who is linked with the point service, and the badges that were sent there.
CREATE TABLE loyalty_links(player INTEGER PRIMARY KEY REFERENCES players(id)) STRICT;
CREATE TABLE exchanges(
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  player INTEGER NOT NULL REFERENCES players(id),
  points INTEGER NOT NULL,
  time INTEGER NOT NULL
) STRICT;
CREATE INDEX exchanges_of ON exchanges(player);

-- The steps of each day, and up to which of them the player has seen the rewards.
CREATE TABLE walks(
  player INTEGER NOT NULL REFERENCES players(id),
  day INTEGER NOT NULL,
  steps INTEGER NOT NULL,
  rewarded INTEGER NOT NULL DEFAULT 0,
  PRIMARY KEY(player, day)
) STRICT, WITHOUT ROWID;

-- How many of each prize a player has taken out of a gacha's box.
CREATE TABLE box_prizes(
  player INTEGER NOT NULL REFERENCES players(id),
  gacha TEXT NOT NULL,
  prize INTEGER NOT NULL,
  taken INTEGER NOT NULL,
  PRIMARY KEY(player, prize)
) STRICT, WITHOUT ROWID;

CREATE TABLE draws(
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  player INTEGER NOT NULL REFERENCES players(id),
  gacha TEXT NOT NULL,
  time INTEGER NOT NULL,
  monsters TEXT NOT NULL
) STRICT;
CREATE INDEX draws_of ON draws(player);

CREATE TABLE purchases(
  player INTEGER NOT NULL REFERENCES players(id),
  article TEXT NOT NULL,
  day INTEGER NOT NULL,
  count INTEGER NOT NULL,
  PRIMARY KEY(player, article, day)
) STRICT, WITHOUT ROWID;

CREATE TABLE logs(
  time INTEGER NOT NULL,
  player INTEGER,
  kind TEXT NOT NULL,
  message TEXT,
  info1 TEXT,
  info2 TEXT
) STRICT;

-- Since which version of the master data a table is as it is now.
CREATE TABLE masters(name TEXT PRIMARY KEY, hash TEXT NOT NULL, version INTEGER NOT NULL) STRICT, WITHOUT ROWID;

PRAGMA user_version = 3;
COMMIT;
)";
