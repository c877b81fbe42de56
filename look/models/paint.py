"""Colours, and textures made of patches that are drawn in any units."""
import sys
from pathlib import Path

import numpy as np
from PIL import Image, ImageColor, ImageDraw

from maths import cos, sin, spline

sys.path.append(str(Path(__file__).resolve().parents[1] / "source"))
from kit import ALERT, CLAY, COURT, INK, MIST, NIGHT, SKY, SUN, SUN_DEEP, SUN_LIGHT, WHITE  # noqa: E402, F401

LAKE, RUST = "#1F6F8F", "#C4512D"
FINE = 4    # patches are drawn this much larger, then shrunk
MARGIN = 4  # pixels around a patch that no coordinate points at, so that packed textures do not bleed


def linear(color):
    c = np.array(ImageColor.getrgb(color)) / 255
    return np.where(c <= .04045, c / 12.92, ((c + .055) / 1.055) ** 2.4)


def oval(x, y, rx, ry):
    return [(x + rx * cos(a), y + ry * sin(a)) for a in range(0, 360, 8)]


def bent(*points):
    return [tuple(p) for p in spline(points, 12 * len(points))]


class Patch:
    """A rectangle of a texture (left, top, width, height) that shows x from left to right and y from bottom to top."""

    def __init__(self, box, texture_size, color, x, y):
        self.box, self.texture_size = box, texture_size
        self.image = Image.new("RGB", (box[2] * FINE, box[3] * FINE), color)
        self.origin, self.span = np.array([x[0], y[1]]), np.array([x[1] - x[0], y[0] - y[1]])
        self.inner = np.array(box[2:]) - 2 * MARGIN
        self.middle = self.uv(self.origin + self.span / 2)

    def pixels(self, points):
        return (np.asarray(points, float) - self.origin) / self.span * self.inner + MARGIN

    def uv(self, points):
        return (np.clip(self.pixels(points), MARGIN, self.inner + MARGIN) + self.box[:2]) / self.texture_size

    def mask(self, points):
        mask = Image.new("L", self.image.size)
        ImageDraw.Draw(mask).polygon([tuple(p) for p in self.pixels(points) * FINE], 255)
        return mask

    def fill(self, points, color, inside=None):
        mask = self.mask(points)
        if inside is not None:
            mask = Image.composite(mask, Image.new("L", mask.size), self.mask(inside))
        self.image.paste(color, mask=mask)

    def band(self, low, high, color):
        self.fill([(-2, low), (2, low), (2, high), (-2, high)], color)

    def stroke(self, points, color, *widths):
        """A line with round ends; several widths make it swell and thin like a brush stroke."""
        points = np.asarray(points, float)
        steps = np.linspace(0, 1, 160)
        xs, ys = (np.interp(steps, np.linspace(0, 1, len(points)), c) for c in points.T)
        pen = ImageDraw.Draw(self.image)
        for x, y, width in zip(xs, ys, np.interp(steps, np.linspace(0, 1, len(widths)), widths)):
            pen.polygon([tuple(p) for p in self.pixels(oval(x, y, width / 2, width / 2)) * FINE], color)


class Texture:
    def __init__(self, size, color):
        self.size, self.color, self.patches = size, color, []

    def patch(self, box, color=None, x=(0, 1), y=(0, 1)):
        self.patches.append(Patch(box, self.size, color or self.color, x, y))
        return self.patches[-1]

    def image(self):
        image = Image.new("RGB", (self.size, self.size), self.color)
        for patch in self.patches:
            image.paste(patch.image.reduce(FINE), patch.box[:2])
        return image


def veil(alpha):
    """A white picture that is as opaque as the array says."""
    alpha = Image.fromarray((np.asarray(alpha) * 255).astype(np.uint8))
    return Image.merge("RGBA", [Image.new("L", alpha.size, 255)] * 3 + [alpha])
