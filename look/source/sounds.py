"""Synthesises all sounds: python3 sounds.py [name ...]

Writes content/bundles/Sound/NAME.ogg, mono at 44100 Hz. Needs numpy and oggenc (vorbis-tools).
"""
import os, subprocess, sys
import numpy as np

OUT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "content", "bundles", "Sound")
RATE = 44100
random = np.random.default_rng(1)


def clock(seconds):
    return np.arange(round(seconds * RATE)) / RATE


def noise(seconds, low, high):
    """Filtered as a whole, so its end runs into its beginning."""
    n = len(clock(seconds))
    f = np.maximum(np.fft.rfftfreq(n, 1 / RATE), 1)
    wave = np.fft.irfft(np.fft.rfft(random.normal(size=n)) / np.sqrt((1 + (low / f) ** 4) * (1 + (f / high) ** 6)), n)
    return wave / wave.std() / 3


def tone(seconds, *pitches):
    """Glides through the pitches."""
    t = clock(seconds)
    return np.sin(2 * np.pi * np.cumsum(np.interp(t, np.linspace(0, seconds, len(pitches)), pitches)) / RATE)


def struck(wave, attack=.0005):
    """Dies away by 60 dB over its length."""
    t = np.arange(len(wave)) / RATE
    return wave * np.minimum(t / attack, 1) * 10 ** (-3 * t / t[-1])


def swell(wave, top=.5):
    return wave * np.sin(np.interp(np.linspace(0, 1, len(wave)), (0, top, 1), (0, np.pi / 2, np.pi))) ** 2


def mix(*parts):
    """Each part: its start in seconds, its gain, its wave."""
    out = np.zeros(max(round(start * RATE) + len(wave) for start, _, wave in parts))
    for start, gain, wave in parts:
        out[round(start * RATE):][:len(wave)] += gain * wave
    return out


def bar(pitch, seconds=.6):
    """A wooden bar under a soft mallet: the voice of all signals."""
    return mix(*((0, gain, struck(tone(seconds * part, pitch * ratio), .003)) for ratio, gain, part in ((1, 1, 1), (2, .18, .6), (4, .2, .25))))


def notes(step, *pitches, last=.8):
    return mix(*((i * step, 1, bar(p, last if i == len(pitches) - 1 else .4)) for i, p in enumerate(pitches)))


def stroke(force):
    """The strings ring and the cork knocks; with force comes the crack, and the air of the swing."""
    strings = [(0, gain, struck(tone(.1 + .08 * force, (1000 + 180 * force) * ratio))) for ratio, gain in ((1, .45), (1.58, .22), (2.23, .14 * force))]
    return mix(*strings, (0, .55, struck(tone(.07, 460, 300))), (0, .5 + 1.5 * force, struck(noise(.04 + .07 * force, 600, 2200 + 5500 * force))),
               (0, .7 * force ** 2, struck(tone(.13, 210, 110))), (.005, .2 * force ** 2, swell(noise(.24, 900, 3200), .12)))


def step(pitch):
    """Heel, then sole."""
    return mix((0, .8, struck(tone(.1, pitch, pitch * .6), .002)), (0, 1, struck(noise(.08, 200, 1300), .002)), (.035, .55, struck(noise(.09, 500, 3000), .004)))


def squeak():
    rubber = sum(gain * tone(.17, *(ratio * p for p in (1650, 2350, 2480, 2400, 2750, 2200))) for ratio, gain in ((1, 1), (2, .4), (3, .14)))
    return swell(rubber * (1 + .9 * noise(.17, 50, 220)) + .25 * noise(.17, 1500, 5000), .25)


def morning(seconds=10):
    """Wind, leaves and three birds. Every swaying fits the length a whole number of times, and no call crosses the seam."""
    turn = 2 * np.pi * clock(seconds) / seconds
    air = .1 * noise(seconds, 110, 600) * (1 + .3 * np.sin(turn + 2)) + .035 * noise(seconds, 1200, 4500) * (1 + .4 * np.sin(2 * turn) + .25 * np.sin(3 * turn + 1))

    def call(gap, count, length, *pitches):
        dry = mix(*((i * gap, random.uniform(.6, 1), swell(tone(length, *np.multiply(pitches, random.uniform(.97, 1.03))), .3)) for i in range(count)))
        return mix((0, 1, dry), (.09, .2, dry), (.21, .08, dry))

    return mix((0, 1, air), (.6, .3, call(.17, 3, .09, 3000, 4300, 3700)), (2.2, .14, call(.4, 2, .26, 2500, 2900, 2750, 2150)),
               (3.9, .09, call(.06, 9, .04, 5200, 4200)), (5.4, .22, call(.16, 2, .09, 3100, 4400, 3800)),
               (6.7, .1, call(.36, 3, .22, 2300, 2800, 2050)), (8.6, .06, call(.065, 7, .04, 5000, 4100)))


SOUNDS = {  # the peak in dB, and the wave
    "Click": (-12, mix((0, 1, bar(1175, .07)), (0, .4, struck(noise(.015, 1500, 5000))))),
    "Refuse": (-12, mix((0, 1, bar(311, .2)), (0, .4, bar(622, .15)), (.11, 1, bar(294, .3)), (.11, .4, bar(587, .2)))),
    "Notification": (-13, notes(.12, 1175, 1568)),
    "PointWon": (-11, notes(.085, 587, 784, 988, 1175, last=1)),
    "PointLost": (-13, notes(.16, 587, 494, 392)),
    "StrokeSoft": (-12, stroke(.1)),
    "StrokeFirm": (-7, stroke(.55)),
    "StrokeSmash": (-4, stroke(1)),
    "Net": (-13, mix((0, .6, struck(tone(.16, 190, 130), .004)), *((start, gain, struck(noise(.2, 500, 2800), .008)) for start, gain in ((0, 1), (.07, .45), (.15, .2))))),
    "Landing": (-13, mix(*((start, gain, struck(tone(.05, 760, 560) + 1.3 * noise(.05, 700, 3500))) for start, gain in ((0, 1), (.13, .3), (.2, .1))))),
    "Step1": (-16, step(170)),
    "Step2": (-17, step(200)),
    "Squeak": (-18, squeak()),
    "Morning": (-20, morning()),
}

for name, (peak, wave) in SOUNDS.items():
    if sys.argv[1:] and name not in sys.argv[1:]: continue
    samples = np.round(wave / abs(wave).max() * 10 ** (peak / 20) * 32767).astype("<i2")
    subprocess.run(["oggenc", "--quiet", "--raw", "--raw-chan=1", f"--raw-rate={RATE}", "--quality=4", "--serial=1",
                    "--output", os.path.join(OUT, name + ".ogg"), "-"], input=samples.tobytes(), check=True)
