"""The game's name: an enamel plate, screwed to a board that hangs on chains. Below it hangs a hook for the bomb.

Lies as a module does, with the plate's middle as its origin.
"""
import os, sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *

WIDE, TALL, LINK = 1.56, .36, .058


def chain(x, low, high):
    oval = [(.017 * cos(a), .020 * sin(a) + (.016 if sin(a) > 0 else -.016))
            for a in (pi / 3 * (k + .5) for k in range(7))]
    return [tube('wall pipe', [(x + a * cos(turn), low + LINK * k + b, -.02 + a * sin(turn)) for a, b in oval],
                 .0062, 4, 1, False)
            for k in range(round((high - low) / LINK) + 1) for turn in (.35 + k % 2 * pi / 2,)]


def eye(x, y):
    return tube('brass', [(x + .024 * cos(pi / 6 * k), y + .024 * sin(pi / 6 * k), -.02) for k in range(13)],
                .007, 6, 1, False)


start()
edge = TALL / 2 + .035
part('Board', [solid('wood', rect(WIDE + .11 - .012 * k, edge - .003, .006, .005 * k, (k - .5) * edge, 2),
                     rounded(0, .005, -.04), closed=True, grid=.12)
               for k in (0, 1)],
     [[eye(x, edge + .016), chain(x, edge + .058, 3.2)] for x in (-.62, .62)], eye(0, -edge - .016),
     chain(0, -edge - .116, -edge - .058))
part('Plate', solid('enamel dark', rect(WIDE, TALL, .04, n=6), rounded(.014, .009, steps=3), grid=.06),
     solid('ivory', rect(WIDE - .05, TALL - .05, .022, n=6), rounded(.0165, .001, .013, 1),
           [(rect(WIDE - .07, TALL - .07, .013, n=6), None)]),
     [screw((x * (WIDE / 2 - .068), y * (TALL / 2 - .068), .014), .017, 'brass', 35 * x + 62 * y)
      for x in (-1, 1) for y in (-1, 1)])
bake(slot=False, reach=.05, rays=24)


def painted(mat, raised, fine, shift=0):
    """The name in a sign painter's hand, spaced by eye: each letter and the gap after it."""
    letters, x = [], 0
    for letter, gap in (('V', -.020), ('A', -.010), ('N', .009), ('T', -.002), ('O', .011), ('R', .009), ('E', .010),
                        ('L', 0)):
        made = text(letter, .20, mat, font='sign', raised=raised, at=(0, 0, .014), fine=fine)
        low, high = min(v.co.x for v in made.data.vertices), max(v.co.x for v in made.data.vertices)
        made.data.transform(Matrix.Translation((x - low, 0, 0)))
        letters, x = letters + [made], x + high - low + gap
    for made in letters:
        made.data.transform(Matrix.Translation((shift, -shift, 0)) @ Matrix.Diagonal(((WIDE - .23) / x, 1, 1, 1))
                            @ Matrix.Translation((-x / 2, 0, 0)))
    return letters


part('Name', painted('ivory', .009, 6), painted('oxblood', .002, 3, .011))
save('plate')
