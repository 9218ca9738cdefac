"""Runs a step of the generator only when something that it is made of changed."""
import ast
import contextlib
import hashlib
import json
import os
import pathlib
import shutil
import tempfile
import time

# What was drawn once is shared by all work trees. What nobody has taken for a week goes.
DRAWN = pathlib.Path(os.environ.get("XDG_CACHE_HOME") or pathlib.Path.home() / ".cache") / "vesko-package"
WEEK = 7 * 24 * 3600


def step(out, name, sources, make):
    """make() writes files and returns their paths; sources are the files that it reads, its own code included.

    Files that the step wrote earlier and no longer writes are deleted.
    """
    out = pathlib.Path(out).resolve()
    note = out / "steps" / f"{name}.json"
    digest = hashlib.sha256(name.encode())
    for source in sorted(map(pathlib.Path, sources)):
        digest.update(source.name.encode() + b"\0" + source.read_bytes())
    last = json.loads(note.read_text()) if note.exists() else {"sources": "", "files": []}
    if last["sources"] == digest.hexdigest() and all((out / file).exists() for file in last["files"]):
        return
    started = time.monotonic()
    note.unlink(missing_ok=True)
    kept = DRAWN / digest.hexdigest()
    files = take(out, kept)
    if files is None:
        files = [file.resolve() for file in make()]
        keep(out, kept, files)
    for file in {(out / file).resolve() for file in last["files"]} - set(files):
        file.unlink(missing_ok=True)
    note.parent.mkdir(parents=True, exist_ok=True)
    note.write_text(json.dumps({"sources": digest.hexdigest(),
                                "files": [str(file.relative_to(out)) for file in files]}))
    print(f"{name}: {len(files)} files in {time.monotonic() - started:.1f} s", flush=True)


def take(out, kept):
    """The files of a step that another work tree has run; None when there are none."""
    if not kept.is_dir():
        return None
    os.utime(kept)
    files = [file.relative_to(kept) for file in kept.rglob("*") if file.is_file()]
    for file in files:
        (out / file).parent.mkdir(parents=True, exist_ok=True)
        shutil.copy(kept / file, out / file)
    return [out / file for file in files]


def keep(out, kept, files):
    with contextlib.suppress(OSError):  # a full disk, or somebody else was quicker
        DRAWN.mkdir(parents=True, exist_ok=True)
        for old in DRAWN.iterdir():
            if old.stat().st_mtime < time.time() - WEEK:
                shutil.rmtree(old, ignore_errors=True)
        with tempfile.TemporaryDirectory(dir=DRAWN) as fresh:
            for file in files:
                copy = pathlib.Path(fresh, "files", file.relative_to(out))
                copy.parent.mkdir(parents=True, exist_ok=True)
                shutil.copy(file, copy)
            pathlib.Path(fresh, "files").rename(kept)


def code(*modules):
    """The files of these modules and of everything of ours that they import: code("art.icons")."""
    found, waiting = set(), list(modules)
    while waiting:
        path = file_of(waiting.pop())
        if not path or path in found:
            continue
        found.add(path)
        for node in ast.walk(ast.parse(path.read_text())):
            if isinstance(node, ast.Import):
                waiting += [name.name for name in node.names]
            elif isinstance(node, ast.ImportFrom):
                parts = [f"{node.module}.{name.name}" for name in node.names]
                waiting += [part if file_of(part) else node.module for part in parts]
    return found


def file_of(module):
    path = pathlib.Path(__file__).parent / module.replace(".", "/")
    return next((file for file in (path.with_suffix(".py"), path / "__init__.py") if file.exists()), None)
