"""What is read before anybody has logged in: translations and the lists of servers.

Run it to see which of the client's texts have no translation yet, as lines for texts.json.
"""
import hashlib
import json
import pathlib
import re

import amf3

TEXTS = pathlib.Path(__file__).parent / "texts.json"  # Russian text -> its English and German ones
# Of each server: its name, what it is, and more about it.
MAIN = {"ru": ("Утренняя звезда", "главный сервер", "Здесь начинает большинство героев. Всегда найдется, с кем пойти в бой."),
        "en": ("Morning Star", "main server", "Most heroes begin here. There is always somebody to fight beside you."),
        "de": ("Morgenstern", "Hauptserver", "Hier beginnen die meisten Helden. Mitstreiter finden sich immer.")}
QUIET = {"ru": ("Тихая вода", "тихий сервер", "Небольшой мир для тех, кто любит простор."),
         "en": ("Still Water", "quiet server", "A small world for those who like room around them."),
         "de": ("Stilles Wasser", "ruhiger Server", "Eine kleine Welt für alle, die gern Platz haben.")}
# What this world calls otherwise than the game does
RUSSIAN = {"Чтобы выучить первые заклинания, поговорите с вашим наставником в Академии Войны.":
           "Первому заклинанию учит Берта в трактире «Рябина»: ей нужен хлеб."}
LANGUAGES = {"ru": 1, "en": 2, "de": 4}
PRECACHED = {"ru": 1362227929, "en": 1365421668, "de": 1365421668}


def translation(language):
    """Keys are digests of the Russian texts."""
    texts = RUSSIAN if language == "ru" else {text: others[["en", "de"].index(language)] for text, others in json.loads(TEXTS.read_text()).items()}
    return {hashlib.md5(text.encode()).hexdigest(): translated for text, translated in texts.items()}


def shards(language, address):
    """address: host and port of the game server, which tells its worlds apart by their folders."""
    def shard(code, folder, spoken, texts):
        nick, title, description = texts[language]
        return {"code": code, "nick": nick, "title": title, "description": description, "langs": sum(LANGUAGES[each] for each in spoken),
                "game_domain": address + folder, "info_domain": address}

    return {shard["code"]: shard for shard in (shard("mobile", "", ("ru", "en", "de"), MAIN), shard("slate", "/slate", ("en", "de"), QUIET))}


def write_shards(assets, address):
    files = []
    for folder in ("shards", "testshards"):
        for language in LANGUAGES:
            files.append(write(assets / f"static/{folder}/shards_{language}.amf", shards(language, address)))
    return files


def write(path, value):
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_bytes(amf3.encode(value))
    return path


def build(out):
    files = [write(out / f"assets/static/precache/shared/mob/{language}/translation.amf?ux={version}", translation(language))
             for language, version in PRECACHED.items()]
    return files + write_shards(out / "assets", "127.0.0.1:8080")


def untranslated(sources):
    """Russian string literals in C++ files that texts.json doesn't know; pieces side by side are one text."""
    known = json.loads(TEXTS.read_text())
    piece = r'"(?:[^"\\\n]|\\.)*"'
    found = set()
    for path in (path for path in sources.rglob("*") if path.suffix in (".cpp", ".h")):
        code = re.sub(r"^\s*//.*", "", path.read_text(), flags=re.M)
        for literal in re.findall(rf"(?<!L){piece}(?:\s*{piece})*", code):
            text = "".join(part[1:-1] for part in re.findall(piece, literal))
            text = text.replace("\\n", "\n").replace('\\"', '"')
            if re.search("[а-яА-Я]", text) and text not in known:
                found.add(text)
    return sorted(found)


if __name__ == "__main__":
    for text in untranslated(pathlib.Path(__file__).parent.parent / "game"):
        print(f' {json.dumps(text, ensure_ascii=False)}: ["", ""],')
