"""Friends, parties and raids."""


def on_enter(player):
    player.hear("friendList", friends={})
