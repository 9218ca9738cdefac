"""Whatever bytes come in: only commands as commands.txt describes them reach the game."""
from words import say


class Refused(Exception):
    """What the player asked for can't be done; the text is for him. Values stand for its {places}."""

    def __init__(self, text="", **values):
        super().__init__(say(text, **values))


class Late(Refused):
    """It could have been done a moment ago. Not worth a window."""


LIMIT = 1 << 31
fields = {}  # command -> {member: kind}


def read(text):
    for line in text.splitlines():
        if line.strip() and not line.startswith("#"):
            name, *members = line.split()
            fields[name] = {member.partition(":")[0]: member.partition(":")[2] or "long" for member in members}


def command(sent):
    """A copy with every member that the command has, each of its kind."""
    name = sent.get("cmd")
    if not isinstance(name, str) or name not in fields:
        raise Refused("The server doesn't know this command")
    return {"cmd": name, **{member: KINDS[kind](sent.get(member)) for member, kind in fields[name].items()}}


def nothing(value):
    return value is None or type(value).__name__ == "Undefined"


def long(value):
    if nothing(value):
        return 0
    if isinstance(value, bool) or not isinstance(value, (int, float)) or value != value or not -LIMIT <= value < LIMIT or value != int(value):
        raise Refused("This isn't a number that the game knows")
    return int(value)


def num(value):
    if nothing(value):
        return 0
    if isinstance(value, bool) or not isinstance(value, (int, float)):
        raise Refused("This isn't a number")
    return value


def flag(value):
    if not nothing(value) and not isinstance(value, bool):
        raise Refused("This is neither yes nor no")
    return value is True


def choice(value):
    return value if isinstance(value, bool) else long(value)


def text(value):
    if nothing(value):
        return ""
    if not isinstance(value, str):
        raise Refused("This isn't a text")
    return str(value)


def id(value):
    return str(value) if isinstance(value, int) and not isinstance(value, bool) else text(value)


def each(kind):
    def check(value):
        if nothing(value) or value == {}:
            return []
        if not isinstance(value, list) or len(value) > 100:
            raise Refused("This isn't a list that the game knows")
        return [kind(entry) for entry in value]
    return check


def line(value):
    if not isinstance(value, dict):
        raise Refused("This can't be bought")
    return {"npcItemId": long(value.get("npcItemId")), "key": text(value.get("key")), "cnt": long(value.get("cnt"))}


KINDS = {"long": long, "num": num, "flag": flag, "choice": choice, "text": text, "id": id, "longs": each(long), "texts": each(text),
         "lines": each(line)}
