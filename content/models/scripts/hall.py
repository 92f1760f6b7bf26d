"""The training hall: a gymnasium at night, and a trestle table in the one pool of light.

Stands as in the game: x right, y away from the player, z up, the player's place on the floor is the origin. The table's
top is as high as the cellar's, and its near edge as far away.
"""
import os, sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *

SIDE, BACK, AHEAD, HIGH = 4.6, -3.0, 4.4, 4.4
PAINT, TABLE = 1.0, .740              # how high the lower wall is painted; the table's top
BOARD = .23                           # of the floor
STAINS = 6                            # as in room.py
WINDOWS, SILL, PANE = (-3.1, 0, 3.1), 1.3, (.30, .42)
UPRIGHT = (90, 0, 0)


def bar(mat, a, b, r, sides=6):
    return tube(mat, [a, b], r, sides, 1)


def board(mat, size, at, rot=(0, 0, 0), edge=.003, grid=0):
    return solid(mat, rect(*size[:2], edge, n=1), rounded(size[2], edge, steps=1),
                 at=at, rot=rot, closed=True, grid=grid)


def hull():
    made = []
    for turn, x, y, length in ((0, 0, AHEAD, 2 * SIDE), (180, 0, BACK, 2 * SIDE),
                               (-90, SIDE, (AHEAD + BACK) / 2, AHEAD - BACK),
                               (90, -SIDE, (AHEAD + BACK) / 2, AHEAD - BACK)):
        made += [solid('plaster', rect(length, HIGH - PAINT, n=1), [(0, 0), (0, .001)], grid=.8,
                       at=(x, y, (HIGH + PAINT) / 2), rot=(90, 0, turn)),
                 solid('wall foot', rect(length, PAINT, n=1), [(0, 0), (0, .004)], grid=.8, at=(x, y, PAINT / 2),
                       rot=(90, 0, turn)),
                 solid('wall foot', rect(length, .05, n=1), rounded(.03, .012, steps=1), at=(x, y, PAINT),
                       rot=(90, 0, turn))]
    return made + [solid('plaster', rect(2 * SIDE, AHEAD - BACK, n=1), [(0, -.001), (0, 0)],
                         at=(0, (AHEAD + BACK) / 2, HIGH), rot=(180, 0, 0), grid=2)]


def floor():
    board = poly((0, 0), (BOARD, 0), (BOARD, AHEAD - BACK), (0, AHEAD - BACK))
    return [solid('wood', board, [(0, 0)], at=(k * BOARD, BACK, 0), grid=.6) for k in range(-20, 20)]


def floor_lines():
    """The joints of the boards, and what is left of a court."""
    joints = [solid('rubber', rect(.008, AHEAD - BACK, n=1), [(0, .001)], at=(k * BOARD, (AHEAD + BACK) / 2, 0))
              for k in range(-19, 20)]
    return joints + [solid('bone', rect(7.4, .05, n=1), [(0, .002)], at=(0, 3.3, 0), grid=.9),
                     [solid('bone', rect(.05, 5.6, n=1), [(0, .002)], at=(x, .5, 0), grid=.9) for x in (-3.7, 3.7)]]


def arch(w, h):
    return poly((-w / 2, 0), (w / 2, 0), *[(w / 2 * cos(pi * k / 10), h + w / 2 * sin(pi * k / 10)) for k in range(11)])


def window(x):
    w, h, y = 4 * PANE[0], 4 * PANE[1], AHEAD - .03
    return [solid('wall pipe', arch(w + .14, h), [(0, 0), (0, .02)], at=(x, AHEAD, SILL), rot=UPRIGHT),
            board('wall pipe', (w + .26, .16, .05), (x, AHEAD - .08, SILL - .04)),
            [bar('rubber', (x + k * PANE[0], y, SILL), (x + k * PANE[0], y, SILL + h + (.6 if k == 0 else .52)),
                 .024 if k == 0 else .013, 4)
             for k in (-1, 0, 1)],
            [bar('rubber', (x - w / 2, y, SILL + k * PANE[1]), (x + w / 2, y, SILL + k * PANE[1]), .013, 4)
             for k in range(1, 5)],
            # a radiator
            [board('steel', (.05, .13, .62), (x + k * .075, AHEAD - .12, .16), edge=.018) for k in range(-5, 6)],
            bar('wall pipe', (x - .5, AHEAD - .12, .22), (x + .5, AHEAD - .12, .22), .02)]


def wall_bars(x):
    y = AHEAD - .12
    return [[board('wood', (.05, .14, 2.7), (x + dx, y, 0)) for dx in (-.6, 0, .6)],
            [bar('cloth', (x - .6, y, .2 + .17 * k), (x + .6, y, .2 + .17 * k), .018) for k in range(15)]]


def horse(x, y):
    """The vaulting horse, and a rope that hangs beside it."""
    return [solid('leather', rect(1.15, .34, .14), [(.05, .88), (0, .93), (0, 1.10), (.03, 1.16), (.10, 1.18)],
                  at=(x, y, 0), rot=(0, 0, -18), closed=True),
            [bar('wood', (x + sx * .36, y - sx * .12 + sy * .08, .9), (x + sx * .50, y - sx * .16 + sy * .24, 0), .035)
             for sx in (-1, 1) for sy in (-1, 1)],
            bar('cloth', (x - .62, y - .2, .75), (x - .62, y - .2, HIGH), .017),
            bar('leather', (x - .62, y - .2, .66), (x - .62, y - .2, .78), .026)]


def bench(x, y):
    return [board('wood', (1.9, .27, .04), (x, y, .38), grid=.5),
            [board('wood', (.04, .24, .38), (x + dx, y, 0)) for dx in (-.75, .75)]]


def table():
    planks = [solid('wood', rect(3.3, .188, .003, n=1), rounded(.036 - .0012 * (i % 2), .003, steps=1),
                    at=(.01 * (i % 3), .385 + .19 * i, TABLE - .036), grid=.11, closed=True)
              for i in range(6)]
    trestles = [[board('wood', (.07, 1.05, .07), (x, .86, TABLE - .106)),
                 [bar('wood', (x, y, TABLE - .08), (x + dx, y, 0), .032, 4) for y in (.45, 1.27) for dx in (-.24, .24)],
                 [board('wood', (.34, .025, .07), (x, y, .24)) for y in (.41, 1.31)]] for x in (-1.15, 1.15)]
    return [planks, trestles]


def instructor():
    """What lies at the table's ends: a hand bell, a tin of pencils, chalk, a pile of books."""
    z = TABLE
    bell = [solid('brass', disc(.045, n=20),
                  [(0, 0), (.002, .006), (.012, .022), (.018, .055), (.026, .070), (.038, .075)], at=(.735, .90, z)),
            solid('phenolic', disc(.013, n=12),
                  [(.006, .074), (.002, .082), (.007, .092), (.004, .125), (0, .150), (.002, .163), (.008, .168)],
                  at=(.735, .90, z))]
    tin = [solid('gouache petrol', disc(.040, n=18), [(0, 0), (0, .098), (.002, .1), (.004, .098), (.004, .02)],
                 at=(.83, 1.08, z)),
           [bar(mat, (.83 - dx, 1.08 - dy, z + .02), (.83 + dx * 2, 1.08 + dy * 2, z + up), .0045)
            for mat, dx, dy, up in
            (('gouache amber', .018, 0, .185), ('gouache rust', -.016, .008, .17),
             ('gouache amber', -.004, -.018, .16))]]
    chalk = [bar('chalk', (.62, .78, z + .005), (.68, .80, z + .005), .005, 8),
             bar('chalk', (.66, .755, z + .005), (.69, .75, z + .005), .005, 8)]
    books = [[board(mat, (.17, .23, .004), (-.76, .87, z + k * .026 + dz), (0, 0, turn), .001) for dz in (0, .022)] +
             [board('paper', (.162, .222, .018), (-.76, .87, z + k * .026 + .004), (0, 0, turn), .001)]
             for k, (mat, turn) in enumerate((('gouache dusk', 8), ('gouache rust', 19), ('gouache petrol', 2)))]
    return [bell, tin, chalk, books]


start()
walls = part('Walls', hull())
part('Floor', floor())
part('Table', table())
part('Gear', floor_lines(), [window(x) for x in WINDOWS], wall_bars(-1.55), wall_bars(1.55), horse(2.75, 3.35),
     bench(-2.7, 3.5), bench(-2.2, -2.6), bench(2.2, -2.6),
     bar('wall foot', (-.75, -.24, 3), (-.75, -.24, HIGH), .0045))
part('Things', instructor())
bake(alone=['Gear', 'Things'], slot=False, reach=.5, rays=24)
walls.data.transform(Matrix.Scale(1 / STAINS, 4))
walls.scale = (STAINS,) * 3
part('Panes', [solid('moonlight', arch(4 * PANE[0], 4 * PANE[1]), [(0, .024)], at=(x, AHEAD, SILL), rot=UPRIGHT)
               for x in WINDOWS])
anchor('Lamp', (-.75, -.24, 3))
save('hall')
