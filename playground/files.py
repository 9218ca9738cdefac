"""The files that the game downloads: from the package, or made here when the world has been changed."""
import zlib

import amf3
import pages
import tables
import texts


def lay_over(world, rows):
    """Other rows than the tables have: null takes one away, "copies": {"recipes": 300} multiplies them. In the one record of a
    table like "settings", and in what only the server knows, it is the members."""
    for name, changes in rows.items():
        table = tables.TABLES.get(name)
        if name == "copies":
            for copied, count in changes.items():
                multiply(world[copied], count)
            continue
        for key, row in changes.items():
            if row is None:
                world[name].pop(key, None)
            elif isinstance(row, dict) and isinstance(world[name].get(key), dict):
                world[name][key] = {**world[name][key], **row}
            else:
                world[name][key] = row
        if table:
            tables.complete(table, world[name])


def multiply(rows, count):
    """Copies of the rows, one after the other, until there are so many."""
    originals, last = list(rows.values()), max(map(int, rows))
    for number in range(count - len(rows)):
        rows[str(last + 1 + number)] = {**originals[number % len(originals)], "id": last + 1 + number}


class Files:
    def __init__(self, package, language, world, changed=False):
        """changed: the tables of the package aren't those of this world."""
        self.package, self.changes = package, 0
        # Files that aren't in the package. "dataFiles" lists what the game brings up to date when a player logs in.
        self.made = {"tables/translation.amf": amf3.encode(texts.translation(language) or []),
                     "tables/dataFiles.amf": amf3.encode({"files": dict.fromkeys(self.wardrobe(), 1)})}
        if changed:
            from packs.world import with_versions
            self.made.update({f"tables/{table.name}.amf": amf3.encode(with_versions(table, world[table.name], package / "downloads") or [])
                              for table in tables.TABLES.values() if table.name != "translation"})
        self.langs = world["enum"]["langs"]

    def find(self, name):
        """The bytes of a file, or None."""
        if name in self.made:
            return self.made[name]
        folder, _, table = name.partition("/")
        if folder == "pages":
            return pages.find(table)
        if folder == "tables":
            return self.read(self.package / "assets/static/tables", f"{table}?ux=0")
        if name == "config.amf":
            return amf3.encode(self.config())
        return self.read(self.package / "downloads", name)

    def wardrobe(self):
        """What heroes look like and wear: every screen shows some of it."""
        downloads = self.package / "downloads"
        paths = [path for folder in ("looks", "clothes") for path in downloads.glob(f"{folder}/*")]
        return [tables.versioned(str(path.relative_to(downloads)), downloads) for path in sorted(paths)]

    def read(self, folder, name):
        path = (folder / name).resolve()
        return path.read_bytes() if path.is_relative_to(folder.resolve()) and path.is_file() else None

    def config(self):
        """Tables are named with their versions, so that the game keeps what hasn't changed."""
        versions = {name: {"mtime": zlib.crc32(self.find(f"tables/{name}.amf") or b"") & 0x7FFFFFFF} for name in (*tables.TABLES, "dataFiles")}
        return {"settings": {"pathAmfObjects": "tables/", "timezoneOffset": 0, "langs": self.langs}, "templates": versions, "changes": self.changes}

    def config_name(self):
        return f"config.amf?ux={zlib.crc32(amf3.encode(self.config())) & 0x7FFFFFFF}"
