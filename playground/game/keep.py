"""What lasts: plain data in named tables, all of it in one file when the server is started with --keep.

A subject asks for its table once, and simply uses it: lots = keep.table("lots"). Keys are texts, as JSON has no others.
"""
import json
import os
import sys
import threading
import time

tables = {}
makers = {}
changed = threading.Event()  # since the last time that it was written


def table(name, make=None):
    """The dict of this name. make(data) builds what isn't plain data again; vars() of it has to be."""
    makers[name] = make or (lambda data: data)
    return tables.setdefault(name, {})


def read(path):
    """Fills the tables. Answers whether there was anything; a file that can't be read is set aside."""
    if not path.exists():
        return False
    try:
        saved = json.loads(path.read_text())
        made = {name: {key: makers[name](value) for key, value in rows.items()} for name, rows in saved.items() if name in tables}
    except (ValueError, TypeError, AttributeError, KeyError) as error:
        aside = path.with_name(f"{path.name}.{int(time.time())}.unreadable")
        print(f"{path} can't be read ({error}); it is now {aside.name}", file=sys.stderr)
        path.rename(aside)
        return False
    for name, rows in made.items():
        tables[name].update(rows)
    return True


def write(path, text):
    """Beside the old file, then in its place: whoever stops the server finds one of them whole."""
    beside = path.with_name(path.name + ".new")
    with open(beside, "w") as file:
        file.write(text)
        file.flush()
        os.fsync(file.fileno())
    os.replace(beside, path)


def go_on_writing(path, lock):
    """Within a second of each change. The lock keeps a moment together."""
    def work():
        while True:
            changed.wait()
            changed.clear()
            with lock:
                text = json.dumps(tables, default=vars)
            write(path, text)
            time.sleep(0.4)
    path.parent.mkdir(parents=True, exist_ok=True)
    changed.set()
    threading.Thread(target=work, daemon=True).start()
