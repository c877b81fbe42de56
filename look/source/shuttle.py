"""Builds the shuttle as a mesh, and the sound of its being hit: python3 shuttle.py

The shuttle is 1 unit high and stands on its cork; the middle of the mesh is the middle of the shuttle.
"""
import json, math, os, random, struct, wave

import kit

BUNDLES = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "content", "bundles")
FEATHERS = 16
places, normals, colors, corners = [], [], [], []


def light(color):
    """What the screen shows for such a value, as a mesh has it."""
    stored = [int(color[i:i + 2], 16) / 255 for i in (1, 3, 5)]
    return [v / 12.92 if v <= 0.04045 else ((v + 0.055) / 1.055) ** 2.4 for v in stored]


def surface(rows, color, both_sides=False):
    """A net of points; seen from its front, each row runs to the right and the next one lies above it."""
    for side in (1, -1) if both_sides else (1,):
        first, width = len(places), len(rows[0])
        for y, row in enumerate(rows):
            for x, point in enumerate(row):
                right = [b - a for a, b in zip(row[max(x - 1, 0)], row[min(x + 1, width - 1)])]
                up = [b - a for a, b in zip(rows[max(y - 1, 0)][x], rows[min(y + 1, len(rows) - 1)][x])]
                n = [right[1] * up[2] - right[2] * up[1], right[2] * up[0] - right[0] * up[2], right[0] * up[1] - right[1] * up[0]]
                length = math.hypot(*n) or 1
                places.append(point)
                normals.append([side * v / length for v in n])
                colors.append(light(color))
        for y in range(len(rows) - 1):
            for x in range(width - 1):
                a = first + y * width + x
                b, c, d = a + 1, a + width + 1, a + width
                corners.extend((a, b, c, a, c, d) if side == 1 else (a, c, b, a, d, c))


def around(radius, height, steps=32):
    return [(radius * math.sin(t * math.tau / steps), height, radius * math.cos(t * math.tau / steps)) for t in range(steps + 1)]


def feather(angle):
    """Leans outwards, and a little over its neighbour."""
    def at(up, aside):
        radius, turn = 0.13 + 0.22 * up + aside * 0.25, angle + aside / (0.13 + 0.22 * up)
        return radius * math.sin(turn), -0.22 + 0.72 * up, radius * math.cos(turn)

    surface([[at(up, -0.006), at(up, 0.006)] for up in (0, 0.4, 0.7, 0.99)], "#FFFFFF", both_sides=True)
    widths = ((0.38, 0.012), (0.5, 0.05), (0.7, 0.062), (0.9, 0.066), (0.97, 0.05), (1, 0.015))
    surface([[at(up, width * part) for part in (-1, 0, 1)] for up, width in widths], kit.MIST, both_sides=True)


surface([around(0.14 * math.sin(t * math.pi / 16), -0.36 - 0.14 * math.cos(t * math.pi / 16)) for t in range(1, 9)], "#FFFFFF")
surface([around(0.14, -0.36), around(0.142, -0.3)], "#FFFFFF")
surface([around(0.143, -0.3), around(0.143, -0.24)], kit.COURT)
surface([around(0.142, -0.24), around(0.14, -0.22), around(0.12, -0.2), around(0.01, -0.2)], "#FFFFFF")
for i in range(FEATHERS): feather(i * math.tau / FEATHERS)
for height in (0.0, 0.08):
    radius = 0.13 + 0.22 * (height + 0.22) / 0.72
    surface([around(radius + 0.004, height - 0.006), around(radius + 0.004, height + 0.006)], kit.COURT, both_sides=True)

parts = [(places, "f", "VEC3", 5126), (normals, "f", "VEC3", 5126), (colors, "f", "VEC3", 5126), ([[c] for c in corners], "H", "SCALAR", 5123)]
binary, views, accessors = b"", [], []
for values, letter, kind, number in parts:
    data = b"".join(struct.pack("<" + letter * len(v), *v) for v in values)
    views.append({"buffer": 0, "byteOffset": len(binary), "byteLength": len(data)})
    accessors.append({"bufferView": len(views) - 1, "componentType": number, "count": len(values), "type": kind})
    binary += data + b"\0" * (-len(data) % 4)
accessors[0] |= {"min": [min(p[i] for p in places) for i in range(3)], "max": [max(p[i] for p in places) for i in range(3)]}
text = json.dumps({
    "asset": {"version": "2.0"}, "scenes": [{"nodes": [0]}], "nodes": [{"mesh": 0}],
    "meshes": [{"primitives": [{"attributes": {"POSITION": 0, "NORMAL": 1, "COLOR_0": 2}, "indices": 3}]}],
    "accessors": accessors, "bufferViews": views, "buffers": [{"byteLength": len(binary)}],
}, separators=(",", ":")).encode()
text += b" " * (-len(text) % 4)
with open(os.path.join(BUNDLES, "Model", "Shuttle.glb"), "wb") as f:
    f.write(struct.pack("<III", 0x46546C67, 2, 28 + len(text) + len(binary)))
    f.write(struct.pack("<II", len(text), 0x4E4F534A) + text + struct.pack("<II", len(binary), 0x004E4942) + binary)
print(len(corners) // 3, "triangles")

# Strings that are struck: a short knock, and a tone that falls and is gone at once
random.seed(1)
RATE, samples, low = 44100, [], 0.0
for i in range(RATE // 5):
    t = i / RATE
    low += 0.35 * (random.uniform(-1, 1) - low)
    tone = math.sin(math.tau * (620 * t + 9 * math.exp(-t * 60))) * math.exp(-t * 32)
    samples.append(int(32767 * 0.7 * min(1, t * 2000) * (0.6 * tone + 0.9 * low * math.exp(-t * 110))))
with wave.open(os.path.join(BUNDLES, "Sound", "Hit.wav"), "wb") as f:
    f.setnchannels(1)
    f.setsampwidth(2)
    f.setframerate(RATE)
    f.writeframes(struct.pack(f"<{len(samples)}h", *samples))
