"""The world's tables and zones, as the game loads them."""
import amf3
import tables
import texts


def write_zones(out):
    """One file for each area, with its zones packed one by one."""
    return [texts.write(out / f"downloads/zones/{area}.amf", {"masks": [zone_mask(zone) for zone in zones]})
            for area, zones in tables.load()["zones"].items()]


def zone_mask(zone):
    return amf3.encode({**zone, "subdivs": len(zone["fills"]), "fills": "".join(zone["fills"])})


def write_tables(out):
    """Every table, with the version of each file that it names."""
    world = tables.load()
    files = []
    for table in tables.TABLES.values():
        rows = with_versions(table, world[table.name], out / "downloads")
        files.append(texts.write(out / f"assets/static/tables/{table.name}.amf?ux=0", rows or []))
    return files


def with_versions(table, rows, downloads):
    names = {name for field in table.fields.values() if field.type == "file" for name in (field.name, field.retina)}

    def complete(row):
        return {name: tables.versioned(value, downloads) if name in names else value for name, value in row.items()}

    return complete(rows) if table.form == "one" else {key: complete(row) for key, row in rows.items()}
