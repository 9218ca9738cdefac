"""Runs a step of the generator only when something that it is made of changed."""
import ast
import hashlib
import json
import pathlib
import time


def step(out, name, sources, make):
    """make() writes files and returns their paths; sources are the files that it reads, its own code included.

    Files that the step wrote earlier and no longer writes are deleted.
    """
    out = pathlib.Path(out).resolve()
    note = out / "steps" / f"{name}.json"
    digest = hashlib.sha256()
    for source in sorted(map(pathlib.Path, sources)):
        digest.update(source.name.encode() + b"\0" + source.read_bytes())
    last = json.loads(note.read_text()) if note.exists() else {"sources": "", "files": []}
    if last["sources"] == digest.hexdigest() and all((out / file).exists() for file in last["files"]):
        return
    started = time.monotonic()
    note.unlink(missing_ok=True)
    files = [file.resolve() for file in make()]
    for file in {(out / file).resolve() for file in last["files"]} - set(files):
        file.unlink(missing_ok=True)
    note.parent.mkdir(parents=True, exist_ok=True)
    note.write_text(json.dumps({"sources": digest.hexdigest(),
                                "files": [str(file.relative_to(out)) for file in files]}))
    print(f"{name}: {len(files)} files in {time.monotonic() - started:.1f} s", flush=True)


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
