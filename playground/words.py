"""What players read of the world. It is written in English, in world/*.json and in the server's code; words.json beside this file
has it in Russian and German.

Run it to see what has no translation yet, as lines for words.json.
"""
import ast
import json
import pathlib
import re

from tables import TABLES

HERE = pathlib.Path(__file__).parent
LANGUAGES = ["ru", "de"]  # the columns of words.json
translations = {}  # English text -> the one that is read


def say(text, **values):
    """In the players' language, with its {places} filled. What nobody has translated stays English."""
    text = translations.get(text, text)
    return text.format(**values) if values else text


def speak(language, world):
    """From now on the server and this world speak it."""
    if language in LANGUAGES:
        column = LANGUAGES.index(language)
        translations.update({text: others[column] for text, others in json.loads((HERE / "words.json").read_text()).items()})
        put_through(world, say)


def put_through(world, say):
    """Replaces each text of the world that players read by what say() makes of it."""
    for table in TABLES.values():
        names = [field.name for field in table.fields.values() if field.type == "words"]
        for row in [world[table.name]] if table.form == "one" else world[table.name].values():
            for name in [name for name in names if name in row]:
                row[name] = [say(text) for text in row[name]] if isinstance(row[name], list) else say(row[name])
    for task in world["tasks"].values():
        for name in ("impactDescription", "additionalImpactDescription"):
            if name in task:
                task[name] = re.sub("^text=(.+)$", lambda line: "text=" + say(line[1]), task[name], flags=re.M)
    for goal in world["taskGoals"].values():
        if "additionalParams" in goal:
            goal["additionalParams"] = re.sub("(?<=caption:)[^,}]+", lambda caption: say(caption[0]), goal["additionalParams"])
    for page in world["pages"].values():
        page.update(title=say(page["title"]), text=say(page["text"]))
    life = world["life"]
    for steps in [steps for moments in life["talks"].values() for steps in moments.values()]:
        for step in steps.values():
            step.update(says=say(step["says"]), answers={say(text): following for text, following in step["answers"].items()})
    for record, name in [*((clan, "title") for clan in life["clans"].values()), *((beast, "award") for beast in life["beasts"].values())]:
        if name in record:
            record[name] = say(record[name])
    life["asks"] = {key: say(text) for key, text in life["asks"].items()}
    for goal in [goal for goal in life["goals"].values() if "thanks" in goal]:
        goal["thanks"] = say(goal["thanks"])
    life["timetable"]["news"] = [say(text) for text in life["timetable"]["news"]]


SPOKEN = {"say": 0, "Refused": 0, "note": 1, "declined": 3}  # function -> which of its arguments is a text


def of_code():
    """What the server itself says."""
    for path in [*sorted((HERE / "game").glob("*.py")), HERE / "pages.py"]:
        for call in [node for node in ast.walk(ast.parse(path.read_text())) if isinstance(node, ast.Call)]:
            place = SPOKEN.get(getattr(call.func, "id", getattr(call.func, "attr", "")))
            if place is not None and len(call.args) > place:
                yield from (part.value for part in ast.walk(call.args[place]) if isinstance(part, ast.Constant) and isinstance(part.value, str))


def untranslated(world):
    """In the order in which they stand."""
    texts, known = [], json.loads((HERE / "words.json").read_text())
    put_through(world, lambda text: texts.append(text) or text)
    return [text for text in dict.fromkeys([*texts, *of_code()]) if text and text not in known]


if __name__ == "__main__":
    from tables import load
    for text in untranslated(load()):
        print(f' {json.dumps(text, ensure_ascii=False)}: ["", ""],')
