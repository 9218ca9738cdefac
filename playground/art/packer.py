"""Arranges rectangles on a page."""

GAP = 2


def pack(sizes, page_width, page_height):
    """{name: (width, height)} -> ({name: (x, y)}, names that didn't fit, height used).

    Rows as high as their first rectangle, the highest first; the rest of a row's end goes to what still fits.
    """
    rows, places, left_over = [], {}, []
    used = 0
    for name, (width, height) in sorted(sizes.items(), key=lambda item: (-item[1][1], -item[1][0], item[0])):
        row = next((row for row in rows if row[1] + width <= page_width), None)
        if row is None:
            if used + height > page_height or width > page_width:
                left_over.append(name)
                continue
            row = [used, 0]
            rows.append(row)
            used += height + GAP
        places[name] = (row[1], row[0])
        row[1] += width + GAP
    return places, left_over, max(used - GAP, 0)
