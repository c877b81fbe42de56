"""The preview pictures, drawn from the .glb files."""
import numpy as np
from PIL import Image, ImageDraw, ImageFont

from maths import X, frame, turn
from paint import INK
from viewer import MIRROR, Camera, Model, Painter, place, swing_ponytail

MATCH = Camera((0, 4.6, -12.2), (0, .85, -1), 46)
HALL = Camera((-5.3, 1.3, -6.2), (-4.25, 1.05, -2.2), 34)
POSES = [  # rows of athlete, clip, frame, yaw, width in pixels
    [("Home", "Idle", 0, 176, 222), ("Guest", "Ready", 0, 205, 222), ("Home", "Run", 9, 115, 222), ("Guest", "StepRight", 0, 178, 222),
     ("Home", "Serve", 21, 190, 222), ("Guest", "Cheer", 17, 165, 224)],
    [("Guest", "Clear", 10, 105, 230), ("Home", "Clear", 16, 150, 190), ("Home", "Smash", 18, 110, 280), ("Guest", "Drop", 17, 140, 224),
     ("Guest", "Lunge", 14, 238, 410)]]


class Stage:
    def __init__(self, folder):
        self.models = {path.stem: Model(path) for path in folder.glob("*.glb")}
        self.painter = Painter()

    def thing(self, name, where=place()):
        return list(self.models[name].pieces(self.models[name].posed(where)))

    def athlete(self, name, clip, f, at=(0, 0, 0), yaw=0):
        model, clips = self.models[name], self.models["Animations"]
        pose = swing_ponytail([model.posed(place(at, turn(yaw)), clips.sample(clip, i)) for i in range(max(0, f - 10), f + 1)])
        return list(model.pieces(pose)) + self.thing("Racket", pose["racket_socket"] @ MIRROR)


def match(stage):
    actors = stage.athlete("Home", "Smash", 15, (-1.1, 0, -5.2), -22) + stage.athlete("Guest", "Ready", 0, (1.3, 0, 4.4), 194)
    actors += stage.thing("Shuttle", place((-.75, 3.3, -3.6), frame(X, (-.5, -.7, -.4)), 3))
    return stage.painter.picture(MATCH, stage.thing("Court"), actors)


def hall(stage, name, yaw):
    return stage.painter.picture(HALL, stage.thing("Court"), stage.athlete(name, "Idle", 0, (-4.4, 0, -2.2), yaw))


def cell(stage, name, clip, f, yaw, width):
    actor = stage.athlete(name, clip, f, yaw=yaw)
    points = np.vstack([piece.vertices[:, :3] for piece in actor])
    x, y = (points[:, 0].min() + points[:, 0].max()) / 2, max(1.2, points[:, 1].max() - 1.36)
    picture = stage.painter.picture(Camera((x, 2, -9), (x, y, 0), 18.5), [], actor, (width, 375))
    ImageDraw.Draw(picture).text((width / 2 - 24, 360), f"{clip} {f}", INK, ImageFont.load_default())
    return np.asarray(picture)


def poses(stage):
    return Image.fromarray(np.vstack([np.hstack([cell(stage, *pose) for pose in row]) for row in POSES]))


def draw_all(folder, into):
    into.mkdir(parents=True, exist_ok=True)
    stage = Stage(folder)
    pictures = {"match": match(stage), "hall": hall(stage, "Home", 184), "hall-guest": hall(stage, "Guest", 164), "poses": poses(stage)}
    for name, picture in pictures.items():
        picture.save(into / f"preview-{name}.png", optimize=True)
