"""The picture of a mod that has none:  python3 ModCog.py"""
from math import cos, pi, sin
from pathlib import Path

from PIL import Image, ImageDraw

FINE, WIDE, HIGH, PETROL, BONE = 4, 320, 180, "#41656C", "#CFC4A9"


def point(radius, turn):
    return FINE * (WIDE / 2 + radius * cos(2 * pi * turn)), FINE * (HIGH / 2 + radius * sin(2 * pi * turn))


picture = Image.new("RGB", (FINE * WIDE, FINE * HIGH), PETROL)
pen = ImageDraw.Draw(picture)
tooth = ((48, -0.3), (64, -0.17), (64, 0.17), (48, 0.3), (48, 0.5))
pen.polygon([point(radius, (k + part) / 10) for k in range(10) for radius, part in tooth], BONE)
pen.polygon([point(21, k / 48) for k in range(48)], PETROL)
picture.reduce(FINE).quantize(16).save(Path(__file__).with_suffix(".png"))
