"""The web pages that the game links to: a text, and whatever the world has to say about it, in the players' language."""
import html

from game import clans, game, spoils
from words import say

PAGE = """<!DOCTYPE html>
<html><head><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>{title}</title>
<style>body {{ background: #e2cb9a; color: #49331a; font: 16px sans-serif; margin: 16px }} h1 {{ color: #7e1e1a }} dt {{ font-weight: bold }}</style>
</head><body><h1>{title}</h1><p>{text}</p>{list}</body></html>
"""
NUMBERS = {
    "level": lambda number: say("level {number}", number=number),
    "exp": lambda number: say("{number} experience", number=number),
    "honor": lambda number: say("{number} honour", number=number),
}


def find(name):
    """The page of this name, or None."""
    world, (kind, _, key) = game.world, name.partition("/")
    if name in world["pages"]:
        page = world["pages"][name]
        rows = world.get(page.get("lists"), {}).values()
        return write(page["title"], page["text"], [(row.get("title") or NUMBERS["level"](row["level"]), describe(row)) for row in rows])
    if kind in MADE:
        return MADE[kind](key)
    row = world.get(world["pages"].get(f"{kind}/%s", {}).get("lists"), {}).get(key)
    return write(row["title"], describe(row)) if row else None


def write(title, text, lines=()):
    """lines: (what is told of, what is told)."""
    listed = "".join(f"<dt>{html.escape(about)}<dd>{html.escape(told)}" for about, told in lines)
    return PAGE.format(title=html.escape(title), text=html.escape(text), list=f"<dl>{listed}</dl>" if listed else "").encode()


def describe(row):
    """What the row itself says, or its numbers."""
    text = row.get("description") or row.get("medalDescription")
    return text or ", ".join(tell(row[name]) for name, tell in NUMBERS.items() if name in row)


# What isn't in the tables

def of_clan(title):
    clan = next((clan for clan in clans.clans.values() if clan["title"] == title), None)
    return clan and write(title, NUMBERS["level"](clan["level"]),
                          [(hero.nick, NUMBERS["level"](hero.level)) for hero in clans.members(clan)])


def of_fight(key):
    report = spoils.reports.get(key)
    return report and write(report["title"], "", [(who, say("{damage} damage, {killed} beaten", **did)) for who, did in report["fighters"]])


def of_share(key):
    return write(game.world["settings"]["gameInfo"], "")


MADE = {"clan": of_clan, "fight": of_fight, "shared": of_share}
