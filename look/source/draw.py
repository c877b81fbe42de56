"""Renders all sprites: python3 draw.py [part of a name] [--svg]

Writes the pictures and the borders in each atlas to content/bundles/UI; with --svg the vector files as well.
Needs rsvg-convert (librsvg2-bin) and convert (imagemagick); pngquant and optipng make the files smaller where they exist.
"""
import os, shutil, subprocess, sys
from concurrent.futures import ProcessPoolExecutor

HERE = os.path.dirname(os.path.abspath(__file__))
UI = os.path.join(HERE, "..", "..", "content", "bundles", "UI")
sys.path.insert(0, HERE)
import kit, plates, icons, hints, digits, things, logo, scenes, shop, phone  # noqa: each adds its sprites

FULL_SCREEN = ("Launch/Wide", "Launch/Tablet", "Launch/AppIcon", "Scene/")  # flat colours, no transparent pixels


def place(path):
    """Launch and Scene are loaded picture by picture, all others as an atlas: Btn/Xbox becomes Btn_Xbox."""
    if path.startswith(("Launch/", "Scene/")): return os.path.join(UI, "Texture", path)
    if path.startswith("Phone/"): return os.path.join(UI, "..", "..", "builtin", "Atlas", path)
    folder, name = path.rsplit("/", 1)
    return os.path.join(UI, "Atlas", folder.replace("/", "_"), name)


def bleed(path, width, height, rings=4):
    """Gives transparent pixels the colour of their neighbours; scaled edges would turn dark without it."""
    raw = bytearray(subprocess.run(["convert", path, "-depth", "8", "rgba:-"], capture_output=True, check=True).stdout)
    known = bytearray(1 if a else 0 for a in raw[3::4])
    edge = [i for i in range(width * height) if known[i] and not all(known[n] for n in around(i, width, height))]
    for _ in range(rings):
        outer = []
        for i in edge:
            for n in around(i, width, height):
                if not known[n]:
                    known[n] = 1
                    raw[n * 4:n * 4 + 3] = raw[i * 4:i * 4 + 3]
                    outer.append(n)
        edge = outer
    subprocess.run(["convert", "-size", f"{width}x{height}", "-depth", "8", "rgba:-", "PNG32:" + path], input=bytes(raw), check=True)


def around(i, width, height):
    x, y = i % width, i // width
    if x: yield i - 1
    if x < width - 1: yield i + 1
    if y: yield i - width
    if y < height - 1: yield i + width


def render(s):
    target = place(s.path) + ".png"
    os.makedirs(os.path.dirname(target), exist_ok=True)
    if "--svg" in sys.argv:
        with open(target[:-4] + ".svg", "w") as f:
            f.write(s.svg())
    subprocess.run(["rsvg-convert", "--zoom", str(s.density), "-o", target], input=s.svg().encode(), check=True)
    if not s.path.startswith(FULL_SCREEN):
        bleed(target, round(s.width * s.density), round(s.height * s.density))
    elif shutil.which("pngquant"):
        subprocess.run(["pngquant", "--force", "--speed", "1", "--quality", "85-99", "--output", target, target])
    if shutil.which("optipng"):
        subprocess.run(["optipng", "-quiet", "-o2", "-strip", "all", target])


def write_atlases():
    folders = {}
    for s in kit.SPRITES:
        folder, name = s.path.rsplit("/", 1)
        if folder in ("Launch", "Scene"): continue  # large pictures, loaded one by one
        folders.setdefault(folder, []).append((name, s))
    for folder, sprites in folders.items():
        density = sprites[0][1].density
        lines = ["# border: left,bottom,right,top in pixels of the picture", f"pixelsPerUnit={density * 100:g}"]
        for name, s in sprites:
            line = name
            if s.border: line += "  border=" + ",".join(f"{v * s.density:g}" for v in s.border)
            if s.pivot: line += "  pivot=" + ",".join(f"{v:g}" for v in s.pivot)
            if line != name: lines.append(line)
        with open(place(folder + "/atlas"), "w") as f:
            f.write("\n".join(lines) + "\n")


wanted = [a for a in sys.argv[1:] if not a.startswith("--")]
chosen = [s for s in kit.SPRITES if not wanted or any(w in s.path for w in wanted)]
with ProcessPoolExecutor() as pool:
    list(pool.map(render, chosen))
write_atlases()
print(len(chosen), "sprites")
