"""What happens in the world without anybody's doing."""


def on_enter(player):
    player.hear("eventsInfo", events={})
