"""Makes all models, then the previews from the files just written: python3 build.py [--no-previews]

Needs python3-numpy and python3-pil; the previews also python3-moderngl and an EGL driver.
"""
import sys
from pathlib import Path

sys.dont_write_bytecode = True

import numpy as np

import athletes
import birds
import court
import gear
import posing
from clips import CLIPS
from glb import MIRROR, Writer
from maths import quaternion
from skeleton import NAMES, PARENT, REST, SOCKET_TURN, offset

ROOT = Path(__file__).resolve().parents[2]
OUT, PREVIEWS = ROOT / "content" / "bundles" / "Model", ROOT / "build" / "pictures"


def add_skeleton(file):
    nodes, rest = {}, []
    for name in NAMES:
        turned = name == "racket_socket"
        nodes[name] = file.node(name, parent=nodes.get(PARENT[name]), at=offset(name), rotation=quaternion(SOCKET_TURN) if turned else None)
        rest.append(np.vstack([np.column_stack([SOCKET_TURN if turned else np.eye(3), REST[name]]), (0, 0, 0, 1)]))
    return nodes, rest


def athlete(look):
    file = Writer()
    nodes, rest = add_skeleton(file)
    skin = file.skin(list(nodes.values()), rest)
    for name, make in athletes.PARTS.items():
        mesh, texture = make(look)
        file.node(name, (mesh, file.material(name, texture.image())), skin=skin)
    return file


def animations():
    file = Writer()
    nodes, _ = add_skeleton(file)
    for name, clip in CLIPS.items():
        hips, rotations = posing.bake(clip.keys, clip.loop)
        extras = {"loop": clip.loop}
        if clip.contact:
            point = posing.on_racket(gear.SWEET_SPOT, hips, rotations, clip.contact)
            extras |= {"contactTime": round(clip.contact / posing.RATE, 4), "contactPoint": (point * MIRROR).round(2).tolist()}
        tracks = [(nodes["hips"], "translation", hips)] + [(nodes[bone], "rotation", values) for bone, values in rotations.items()]
        times = np.arange(len(hips)) / posing.RATE
        if clip.speed:
            tracks.append((nodes["root"], "translation", np.outer(times, (0, 0, clip.speed))))
        file.animation(name, times, tracks, **extras)
    return file


def racket():
    file = Writer()
    frame, strings, picture = gear.racket()
    file.node("Racket", (frame, file.material("Toon")), (strings, file.material("Strings", picture, repeat=True, veil=True)))
    return file


def shuttle():
    file = Writer()
    file.node("Shuttle", (gear.shuttle(), file.material("Toon")))
    return file


def grounds():
    file = Writer()
    court.build(file)
    return file


def doves():
    file = Writer()
    mesh, pictures = birds.build()
    file.node("Doves", (mesh, file.material("Baked", unlit=True, baked=True)))
    for name, picture in pictures.items():
        picture.save(OUT / "Props" / f"Doves{name}.png", optimize=True)
    return file


def main():
    files = {"Home": athlete(athletes.HOME), "Guest": athlete(athletes.GUEST), "Animations": animations(),
             "Racket": racket(), "Shuttle": shuttle(), "Court": grounds(), "Doves": doves()}
    for name, file in files.items():
        path = OUT / f"{name}.glb"
        file.save(path)
        corners = sum(file.json["accessors"][part["indices"]]["count"] for mesh in file.json.get("meshes", []) for part in mesh["primitives"])
        print(f"{path.name:15} {corners // 3:6} triangles {path.stat().st_size // 1024:5} KB")
    if "--no-previews" not in sys.argv:
        import previews
        previews.draw_all(OUT, PREVIEWS)


if __name__ == "__main__":
    main()
