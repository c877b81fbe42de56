"""Doves on the far fence. They have no bones: each animation is a picture of how far every corner has moved."""
import numpy as np
from PIL import Image

from maths import X, Y, Z, about, ramp, sin, turn
from paint import INK, SUN_DEEP, WHITE
from shapes import ball, fan, join, lathe

WIRE = np.array([0, 1.66, 14])
PERCHES = ((-7.9, 100), (-7.3, -110), (-5.5, 120), (-4.3, 75), (-3.7, -100), (3.9, 105), (4.5, -75), (7.5, -115))  # x, yaw
SIZE = 1.25
FRAMES, REACH = 64, 1.0  # rows of a picture, and the metres that its black and white stand for; Toon/Baked has the latter too
GREY = "#C9DAD6"


def dove(nod=0, look=0, spread=0, beat=0):
    """Stands on 0 and looks along z. Angles are degrees; spread goes from 0 to 1."""
    def both_sides(points, color):
        return join(fan(points, Y), fan(points, Y).flipped()).tinted(color)
    head = join(ball((0, .06, .02), .052, 6, 3).tinted(WHITE),
                lathe([(.018, 0), (0, .045)], 3).moved((0, .055, .062), about(X, 90)).tinted(SUN_DEEP),
                *(ball((x, .072, .042), .011, 3, 2).tinted(INK) for x in (-.04, .04)))
    wing = both_sides([(0, 0, .05), (.16, 0, .04), (.27, 0, -.04), (.12, 0, -.08), (0, 0, -.06)], GREY)
    wing = wing.moved((.06, .125, .03), about(Z, beat * spread) @ about(Y, 86 * (1 - spread)) @ about(X, 80 * (1 - spread)))
    return join(ball(0, (.065, .07, .13), 6, 4).moved(Y * .09, about(X, -22)).tinted(WHITE),
                both_sides([(0, .09, -.08), (.04, .05, -.24), (-.04, .01, -.24)], GREY),
                head.moved((0, .13, .075), turn(look, nod)), wing.on_side(1), wing.on_side(-1))


def rest(time, bird):
    """Looks about and preens, each at a time of its own."""
    time = (time + bird * .37) % 1
    preens = ramp(time, .1, .15) - ramp(time, .25, .3)
    return dove(nod=60 * preens, look=70 * (ramp(time, .5, .54) - ramp(time, .7, .74)))


def startled(time, bird):
    """Flutters up and comes down again."""
    time = np.clip((time - bird * 3 % 8 * .025) / .8, 0, 1)
    spread = ramp(time, 0, .08) - ramp(time, .9, 1)
    return dove(spread=spread, beat=55 * sin(time * 360 * 7)).moved(Y * (.4 + bird % 3 * .1) * sin(time * 180))


def flock(pose):
    return join(*(pose(bird).moved(WIRE + X * x, turn(yaw), SIZE) for bird, (x, yaw) in enumerate(PERCHES)))


def build():
    """Gives the mesh, whose u tells each corner its column, and the pictures by name. Time runs upward."""
    still = flock(lambda bird: dove())
    moves = {name: np.array([flock(lambda bird: play(row / FRAMES, bird))["position"] - still["position"] for row in range(FRAMES)])
             for name, play in (("Rest", rest), ("Startled", startled))}

    way = np.concatenate(list(moves.values())).reshape(len(moves) * FRAMES, -1, 3)
    assert abs(way).max() <= REACH, f"a dove goes {abs(way).max():.2f} m, farther than a picture can tell"

    # Corners that always move alike share a column
    levels = (way / REACH * 127 + 128).round().astype("uint8")
    columns, column = np.unique(levels, axis=1, return_inverse=True)
    u = (column.reshape(-1, 3) + .5) / columns.shape[1]
    pictures = {name: Image.fromarray(rows[::-1]) for name, rows in zip(moves, np.split(columns, len(moves)))}
    return still.but(uv=np.dstack([u, u * 0])), pictures
