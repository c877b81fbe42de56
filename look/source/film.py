"""Renders the film of a shuttle that flies to and fro: python3 film.py

Needs rsvg-convert and convert, as draw.py does.
"""
import os, subprocess, zipfile
from math import atan2, degrees
from gear import shuttle
from kit import group
from scenes import Camera, courts, net, park

FILE = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "content", "bundles", "UI", "Video", "Guide", "Rally.video")
WIDTH, HEIGHT, RATE, FRAMES = 480, 270, 15, 30

cam = Camera(WIDTH, HEIGHT, (0, 2.2, -9), 2)
ground = park(WIDTH, HEIGHT, cam, (380, 70)) + courts(cam) + net(cam, mesh=False)

os.makedirs(os.path.dirname(FILE), exist_ok=True)
with zipfile.ZipFile(FILE, "w") as film:
    film.writestr(zipfile.ZipInfo("rate"), str(RATE))
    for frame in range(FRAMES):
        back, t = divmod(2 * frame / FRAMES, 1)
        way = -1 if back else 1
        place = f"translate({WIDTH / 2 + way * 360 * (t - .5):.1f} {190 - 600 * t * (1 - t):.1f}) rotate({degrees(atan2(600 * (2 * t - 1), way * 360)):.1f}) scale(.45)"
        svg = f'<svg xmlns="http://www.w3.org/2000/svg" width="{WIDTH}" height="{HEIGHT}">{ground}{group(shuttle(), place)}</svg>'
        png = subprocess.run(["rsvg-convert"], input=svg.encode(), capture_output=True, check=True).stdout
        film.writestr(zipfile.ZipInfo(f"{frame:04}.jpg"), subprocess.run(["convert", "png:-", "-quality", "70", "jpg:-"], input=png, capture_output=True, check=True).stdout)
