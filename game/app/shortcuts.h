#pragma once

class MainGUI;
class UserVO;
class World;

// The game's own things, for sources that speak of them often. Include the headers of what you ask them for.

World& world();
/// The player.
UserVO& user();
/// Of the game. Where there may be none yet, ask world().gui().
MainGUI& screen();
