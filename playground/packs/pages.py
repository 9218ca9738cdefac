"""The web pages that the tables link to: a text, and whatever a table has to say about it."""
import html

import tables

PAGE = """<!DOCTYPE html>
<html><head><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>{title}</title>
<style>body {{ background: #e2cb9a; color: #49331a; font: 16px sans-serif; margin: 16px }} h1 {{ color: #7e1e1a }} dt {{ font-weight: bold }}</style>
</head><body><h1>{title}</h1><p>{text}</p>{list}</body></html>
"""


def build(out):
    world = tables.load()
    files = []
    for name, page in world["pages"].items():
        rows = world.get(page.get("lists"), {})
        if name.endswith("/%s"):  # one for each row
            files += [write(out, name.replace("%s", key), row["title"], describe(row)) for key, row in rows.items()]
        else:
            files.append(write(out, name, page["title"], page["text"], rows.values()))
    return files


def write(out, name, title, text, rows=()):
    listed = "".join(f"<dt>{html.escape(row['title'])}<dd>{html.escape(describe(row))}" for row in rows)
    path = out / "downloads/pages" / name
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text(PAGE.format(title=html.escape(title), text=html.escape(text), list=f"<dl>{listed}</dl>" if listed else ""))
    return path


def describe(row):
    """What the row itself says, or its numbers."""
    text = row.get("description") or row.get("medalDescription")
    return text or ", ".join(f"{name} {row[name]}" for name in ("level", "exp", "honor", "attrValue") if name in row)
