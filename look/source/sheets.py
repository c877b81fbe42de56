"""Packs the emotes into the sheets and property lists of their package: python3 sheets.py

Frames are trimmed, and turned where they are higher than wide. Needs rsvg-convert and convert, as draw.py does.
"""
import os, plistlib, subprocess
import kit, emotes  # noqa: adds its sprites

PACKAGE = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "content", "packages", "com.vantor.emote")
SHEETS = [*range(1, 15), 900]
SIZE, GAP = 64, 2
EMPTY = bytes(4)


def render(svg, zoom=1):
    return subprocess.run(["rsvg-convert", "--zoom", str(zoom)], input=svg.encode(), capture_output=True, check=True).stdout


def write(path, data):
    os.makedirs(os.path.dirname(os.path.join(PACKAGE, path)), exist_ok=True)
    with open(os.path.join(PACKAGE, path), "wb") as f:
        f.write(data)


def trim(sprite):
    """The rows of what is drawn, from the top, and how far its middle lies from that of the whole."""
    raw = subprocess.run(["convert", "png:-", "-depth", "8", "rgba:-"], input=render(sprite.svg()), capture_output=True, check=True).stdout
    xs, ys = zip(*((i % SIZE, i // SIZE) for i, alpha in enumerate(raw[3::4]) if alpha))
    columns, lines = range(min(xs), max(xs) + 1), range(min(ys), max(ys) + 1)
    rows = [[raw[4 * (y * SIZE + x):][:4] for x in columns] for y in lines]
    return rows, (columns.start + len(columns) // 2 - SIZE // 2, SIZE // 2 - lines.stop + len(lines) // 2)


def pack(number, sprites):
    sheet, frames = [[] for _ in range(SIZE)], {}
    for sprite in sprites:
        rows, offset = trim(sprite)
        width, height = len(rows[0]), len(rows)
        if height > width: rows = [list(row) for row in zip(*reversed(rows))]
        frames[sprite.path.split("/")[1]] = {"textureRect": "{{%d,0},{%d,%d}}" % (len(sheet[0]), width, height), "textureRotated": height > width,
                                             "spriteOffset": "{%d,%d}" % offset, "spriteSourceSize": "{%d,%d}" % (SIZE, SIZE)}
        for y, line in enumerate(sheet):
            line += (rows[y] if y < len(rows) else [EMPTY] * len(rows[0])) + [EMPTY] * GAP

    name, width = f"emote{number}", len(sheet[0])
    pixels = b"".join(b"".join(line) for line in sheet)
    write(f"ani/emote/png/{name}.png", subprocess.run(["convert", "-size", f"{width}x{SIZE}", "-depth", "8", "rgba:-", "-strip", "PNG32:-"],
                                                      input=pixels, capture_output=True, check=True).stdout)
    metadata = {"format": 3, "realTextureFileName": name + ".png", "textureFileName": name + ".png", "size": "{%d,%d}" % (width, SIZE)}
    lines = plistlib.dumps({"frames": frames, "metadata": metadata}).splitlines(keepends=True)
    write(f"ani/emote/plist/{name}.plist", b"".join(line for line in lines if not line.startswith(b"<!DOCTYPE")))


each = -(-len(emotes.EMOTES) // len(SHEETS))
for place, number in enumerate(SHEETS):
    names = tuple(f"Emote/emote{place * each + i + 1:03}" for i in range(each))
    if number == SHEETS[-1]: names += tuple(f"Emote/emote{game}" for game in emotes.CHANCE)
    pack(number, [sprite for sprite in kit.SPRITES if sprite.path.startswith(names)])

# The panels' own pictures
for name, size, body in (("PagePoint", 32, kit.circle(16, 16, 6, "#A9BEB6")), ("PagePointOn", 32, kit.circle(16, 16, 9, kit.COURT)),
                         ("Focus", 80, kit.stroke(kit.plate(2, 2, 76, 76, 12, (24, 20)), kit.INK, 4) + kit.stroke(kit.plate(5.5, 5.5, 69, 69, 9, (21, 17)), kit.SUN, 4)),
                         ("Preview", 88, kit.fill(kit.plate(2, 2, 84, 84, 10, (24, 20)), kit.WHITE, f'stroke="{kit.COURT}" stroke-width="3"'))):
    write(f"image/{name}.png", render(kit.Sprite(name, size, size, body).svg(), 2))
