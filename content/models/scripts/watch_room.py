"""The watch room: a chart table under a warm lamp, and a window on the harbour. docs/watch-room.md tells of it.

Stands as in the game: x right, y away from the player, z up, the player's place on the floor is the origin.
What is on a wall is built lying (x along the wall, y up, z out of it) and then hung there.
"""
import os, random, sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *

LEFT, RIGHT, BACK, AHEAD, HIGH = -1.85, 1.85, -1.60, 1.60, 2.80
PANEL, TABLE = .90, .740              # how high the walls are panelled; the table's top
WINDOW, SILL, LINTEL = 1.16, .93, 2.10
LAMP = (-.80, -.52, HIGH)
# the walls are this much smaller and scaled up, so that the grain makes stains, not pores
STAINS = 6
SIDES = {'ahead': (0, AHEAD, RIGHT), 'right': (-90, RIGHT, AHEAD), 'back': (180, -BACK, RIGHT),
         'left': (90, -LEFT, AHEAD)}


def moved(matrix, pieces):
    pieces = list(spread(pieces))
    for piece in pieces:
        piece.data.transform(matrix)
    return pieces


def put(at, turn, *pieces):
    return moved(Matrix.Translation(at) @ Matrix.Rotation(radians(turn), 4, 'Z'), pieces)


def hang(side, along, up, *pieces, out=0):
    """along: to the right of the wall's middle, for one who faces it."""
    turn, away, _ = SIDES[side]
    return moved(Matrix.Rotation(radians(turn), 4, 'Z') @ Matrix.Translation((along, away - out, up))
                 @ Matrix.Rotation(pi / 2, 4, 'X'), pieces)


def block(mat, w, h, top, x=0, y=0, bottom=0, edge=.004, r=.002, **more):
    return solid(mat, rect(w, h, r, x, y, 1 if r < .005 else 3), rounded(top, edge, bottom, 1), **more)


def frame(mat, wide, high, rim, profile, r=0, **more):
    """Four boards, mitred, so that the grain goes round."""
    def board(long):
        def points(inset):
            bend, inner = max(r - inset, 0), long / 2 - rim + inset
            corner = [(long / 2 - inset - bend * (1 - sin(a)), inset + bend * (1 - cos(a)))
                      for a in ((0, pi / 8, pi / 4) if r else (0,))]
            return [(-x, y) for x, y in corner[::-1]] + corner + [(inner, rim - inset), (-inner, rim - inset)]
        return points
    return [solid(mat, board(long), profile, at=at, rot=(0, 0, turn), **more)
            for turn, long, at in ((0, wide, (0, -high / 2, 0)), (90, high, (wide / 2, 0, 0)),
                                   (180, wide, (0, high / 2, 0)), (-90, high, (-wide / 2, 0, 0)))]


def sheet(mat, w, h, x=0, y=0, z=.001, grid=.14):
    return solid(mat, rect(w, h, n=1), [(0, z - .001), (0, z)], at=(x, y, 0), grid=grid)


def lathe(mat, *steps, n=20, **more):
    """Turned about z: (radius, height) from below upwards."""
    return solid(mat, disc(1, n=n), [(1 - r, z) for r, z in steps], **more)


def rod(mat, r, *path, sides=6):
    return tube(mat, path, r, sides, 1)


def drape(mat, rows, columns, point):
    """Cloth: point(u, v) gives its surface, u to the right and v upwards, both from 0 to 1."""
    mesh = bmesh.new()
    net = [[mesh.verts.new(point(i / columns, j / rows)) for i in range(columns + 1)] for j in range(rows + 1)]
    for low, high in zip(net, net[1:]):
        for i in range(columns):
            mesh.faces.new((low[i], low[i + 1], high[i + 1], high[i]))
    return keep(mesh, mat)


def hull():
    made, side_wide = [], RIGHT - WINDOW / 2
    for side, (_, _, half) in SIDES.items():
        if side != 'ahead':
            made += hang(side, 0, (HIGH + PANEL) / 2, sheet('distemper', 2 * half, HIGH - PANEL, grid=.13))
    made += [hang('ahead', x * (RIGHT - side_wide / 2), (HIGH + PANEL) / 2,
                  sheet('distemper', side_wide, HIGH - PANEL, grid=.09))
             for x in (-1, 1)]
    made += hang('ahead', 0, (HIGH + LINTEL) / 2, sheet('distemper', WINDOW, HIGH - LINTEL))
    return made + [solid('distemper', rect(RIGHT - LEFT, AHEAD - BACK), [(0, -.001), (0, 0)], at=(0, 0, HIGH),
                         rot=(180, 0, 0), grid=.25)]


def panelling():
    made = []
    for side, (_, _, half) in SIDES.items():
        count = round(2 * half / .115)
        wide = 2 * half / count
        made += [hang(side, wide * (k + .5) - half, PANEL / 2,
                      solid('wainscot', rect(wide, PANEL, n=1), [(0, 0), (.005, .010)], grid=.3))
                 for k in range(count)]
        made += [hang(side, 0, up, block('wainscot', 2 * half, tall, out, edge=.010, grid=.4))
                 for up, tall, out in ((PANEL, .045, .030), (.06, .12, .024))]
    boards = [solid('wood', rect(.185, AHEAD - BACK, n=1), [(0, -.004), (.003, 0)],
                    at=(LEFT + .185 * (k + .5), 0, 0), grid=.25)
              for k in range(20)]
    return [made, boards, solid('curtain', rect(2.3, 1.7, .03), rounded(.006, .004), at=(0, .1, 0), grid=.2)]


def window():
    """Three casements in a deep reveal, curtains drawn back, a radiator below."""
    tall, deep = LINTEL - SILL, -.11
    reveal = [block('plaster', .05, tall + .1, .018, x * (WINDOW / 2 + .015), bottom=deep - .03, grid=.2)
              for x in (-1, 1)]
    reveal += [block('plaster', WINDOW + .08, .06, .018, 0, tall / 2 + .02, deep - .03),
               block('oak', WINDOW + .16, .036, .085, 0, -tall / 2, deep - .03, .008, grid=.15)]
    bars = [block('plaster', wide, tall, deep + out, x * WINDOW, bottom=deep - .02, edge=.007, grid=.2)
            for x, wide, out in ((-.48, .045, .02), (-.19, .042, .03), (.19, .042, .03), (.48, .045, .02))]
    bars += [block('plaster', WINDOW, wide, deep + .016, 0, y, deep - .02, .007, grid=.2)
             for y, wide in ((-tall / 2 + .035, .05), (.17, .026), (tall / 2 - .02, .05))]
    catches = [[block('brass', .018, .05, deep + .036, x, -.22, deep),
                tube('brass', [(x, -.21, deep + .03), (x, -.215, deep + .055), (x, -.29, deep + .058)], .005, 6, 2)]
               for x in (-.19 * WINDOW, .19 * WINDOW)]

    def curtain(side):
        def point(u, v):
            wide = .125 + .15 * min(abs(v - .26) * (1.25 if v > .26 else .7), 1) ** .8
            x = side * (WINDOW / 2 + .135 - wide * (u if side < 0 else 1 - u))
            return x, -tall / 2 + .03 + v * (tall + .10), .062 + wide * .11 * sin(u * 25 + side + 1.4 * v)
        tie = [(side * (WINDOW / 2 + a), -tall / 2 + b, c) for a, b, c in
               ((.14, .41, .01), (.135, .39, .075), (.07, .355, .088), (.004, .345, .066), (.03, .36, .02))]
        return [drape('curtain', 14, 32, point), tube('cloth', tie, .007, 6, 3)]
    rail = rod('brass', .009, (-WINDOW / 2 - .2, tall / 2 + .13, .06), (WINDOW / 2 + .2, tall / 2 + .13, .06))
    ribs = [block('wall pipe', .036, .56, .13, .056 * k, 0, .03, .012, .016) for k in range(-7, 8)]
    return [hang('ahead', 0, (SILL + LINTEL) / 2, reveal, bars, catches, curtain(-1), curtain(1), rail),
            hang('ahead', 0, .44, ribs)]


def table():
    """Oak, with a lip that keeps pencils aboard, and shallow drawers for the charts."""
    wide, deep, y = 1.96, .84, .79
    top = [frame('oak', wide, deep, .045, [(.008, -.036), (0, -.028), (0, -.002), (.006, .004)], .03, grid=.12,
                 closed=True),
           solid('linoleum', rect(wide - .084, deep - .084), [(0, -.002), (0, 0)], grid=.045),
           block('oak', wide - .06, .018, .030, 0, deep / 2 - .018, edge=.006, grid=.15)]
    corners = [[block('brass', .07, .030, .0052, sx * (wide / 2 - .048), sy * (deep / 2 - .024), edge=.001),
                screw((sx * (wide / 2 - .03), sy * (deep / 2 - .024), .005), mat='brass')]
               for sx in (-1, 1) for sy in (-1, 1)]
    stand = [solid('wainscot', rect(wide - .10, deep - .10), [(0, -.14), (0, -.036)], closed=True),
             [lathe('oak', (.022, -TABLE), (.036, -.24), (.026, -.21), (.040, -.18), (.040, -.04), n=12,
                    at=(sx * (wide / 2 - .08), sy * (deep / 2 - .08), 0))
              for sx in (-1, 1) for sy in (-1, 1)]]
    drawers = [[block('oak', .80, .078, .012, x),
                [tube('brass', [(x + u - .04, 0, .01), (x + u - .03, -.006, .032), (x + u + .03, -.006, .032),
                                (x + u + .04, 0, .01)], .004, 6, 2)
                 for u in (-.24, .24)]]
               for x in (-.42, .42)]
    return put((0, y, TABLE), 0, top, corners, stand,
               moved(Matrix.Translation((0, .05 - deep / 2, -.088)) @ Matrix.Rotation(pi / 2, 4, 'X'), drawers))


def chart():
    """Of the harbour's approaches. It is flat and dull, since what the mods bring lies on it."""
    coast = [(-.30, .125), (-.30, -.07), (-.26, -.085), (-.22, -.05), (-.19, -.055), (-.17, -.01), (-.185, .03),
             (-.14, .055), (-.09, .04), (-.075, .0), (-.06, .002), (-.065, .05), (-.02, .075), (.03, .07), (.07, .10),
             (.13, .105), (.15, .125)]
    lines = ([sheet('wall foot', .0012, .25, x, z=.0011, grid=0) for x in (-.3, -.18, -.06, .06, .18, .3)]
             + [sheet('wall foot', .6, .0016, 0, y, .0011, 0) for y in (-.125, -.04, .045, .125)])
    star = poly(*[(.2 + (.052 if k % 4 == 0 else .030 if k % 2 == 0 else .009) * cos(k * pi / 8),
                   -.03 + (.052 if k % 4 == 0 else .030 if k % 2 == 0 else .009) * sin(k * pi / 8))
                  for k in range(16)])
    return put((.02, .985, TABLE), -2, sheet('chart sea', .63, .28, z=.0005, grid=.05),
               solid('chart land', poly(*coast), [(0, 0), (0, .0008)]),
               solid('chart land', disc(.018, .03, -.04, 7), [(0, 0), (0, .0008)]),
               solid('wall foot', star, [(0, 0), (0, .0013)]), lines)


def desk_lamp():
    def hood(mat, r, flip):
        return drape(mat, 8, 8, lambda u, v: (flip * (u - .5) * .25 * (1 - .12 * sin(v * pi)), -r * cos(v * pi) - .045,
                                              .265 + r * sin(v * pi) * min(1, 5.5 * min(u, 1 - u)) ** .5))
    return put((-.60, 1.10, TABLE), 16,
               lathe('brass dull', (.072, 0), (.072, .008), (.060, .018), (.022, .028), (.011, .05), (.016, .06),
                     (.008, .07), (.008, .19)),
               tube('brass dull', [(-.125, -.045, .275), (-.13, -.02, .225), (-.07, 0, .195), (.07, 0, .195),
                                   (.13, -.02, .225), (.125, -.045, .275)], .005, 6, 3),
               hood('shade green', .062, 1), hood('shade lit', .060, -1),
               rod('brass dull', .0035, (-.125, -.107, .265), (.125, -.107, .265)),
               rod('brass dull', .0012, (.06, -.06, .27), (.06, -.06, .17)),
               lathe('brass dull', (.001, .155), (.005, .162), (.001, .172), n=8, at=(.06, -.06, 0)))


def telephone():
    body = solid('black', rect(.15, .17, .025), [(0, 0), (0, .018), (.012, .04), (.034, .082), (.044, .092)])
    dial = [solid('steel', disc(.036, n=20), rounded(.007, .002),
                  [(disc(.0058, .026 * cos(a), .026 * sin(a), 8), .004) for a in (.6 + .53 * k for k in range(10))]),
            lathe('ivory', (.014, 0), (.014, .008), n=12)]
    receiver = [tube('black', [(-.095, 0, .108), (-.06, 0, .124), (.06, 0, .124), (.095, 0, .108)], .0125, 8, 3),
                [[lathe('black', (.026, .066), (.032, .072), (.031, .088), (.014, .114), n=14,
                        at=(x * .098, 0, 0), closed=True),
                  rod('steel', .004, (x * .03, 0, .09), (x * .036, 0, .118))]
                 for x in (-1, 1)]]
    cord = tube('cloth', [(-.098, 0, .07), (-.112, -.022, .028), (-.138, -.034, .004), (-.156, .004, .004),
                          (-.126, .036, .004), (-.066, .030, .014)], .0036, 6, 4)
    return put((.76, 1.05, TABLE), -24, body,
               moved(Matrix.Translation((0, -.066, .054)) @ Matrix.Rotation(radians(58), 4, 'X'), dial), receiver, cord)


def table_things():
    mug = [lathe('plaster', (.036, 0), (.040, .004), (.040, .080), (.0385, .082), (.037, .080), (.037, .06)),
           lathe('phenolic', (.037, .06), (.037, .062)),
           tube('plaster', [(.038, 0, .066), (.066, 0, .062), (.066, 0, .028), (.038, 0, .020)], .0045, 6, 3)]
    pencils = [lathe('brass', (.028, 0), (.028, .075), (.026, .075), (.026, .02), n=14),
               [rod(mat, .0036, (-u, -v, .01), (u * 1.9, v * 1.9, .16))
                for mat, u, v in (('oilskin', .014, .004), ('curtain', -.012, .008), ('wall foot', .002, -.014))]]
    return [put((-.82, .86, TABLE), 200, mug), put((.53, 1.13, TABLE), 0, pencils)]


def sill_things():
    """A spyglass on its stand, and a geranium."""
    glass = [lathe('brass', (.011, -.15), (.011, -.08), (.015, -.078), (.015, -.02), (.022, -.018), (.022, .10),
                   (.025, .102), (.025, .135), n=12, closed=True),
             lathe('leather', (.023, -.01), (.023, .09), n=12)]
    stand = [lathe('wainscot', (.042, 0), (.040, .012), (.012, .018), n=14),
             lathe('brass', (.006, .018), (.006, .09), (.012, .10), n=8)]
    dice = random.Random(2)
    leaves = [solid('linoleum', disc(.021, n=7), [(0, 0), (.012, .004)],
                    at=(r * cos(a), r * sin(a) * .6, .165 - r + dice.uniform(-.012, .012)),
                    rot=(dice.uniform(20, 70), 0, dice.uniform(-60, 60)), closed=True)
              for a, r in ((2.4 * k, .014 * math.sqrt(k + 1)) for k in range(22))]
    flowers = [[rod('linoleum', .002, (0, 0, .07), top, sides=4),
                [lathe('beacon glass', (.002, -.008), (.009, 0), (.002, .008), n=6,
                       at=Vector(top) + Vector([dice.uniform(-.012, .012) for _ in 'xyz']))
                 for _ in range(6)]]
               for top in ((-.03, -.01, .20), (.028, -.02, .185))]
    return [put((-.08, AHEAD - .02, SILL + .018), 20, stand,
                moved(Matrix.Translation((0, 0, .115)) @ Matrix.Rotation(radians(80), 4, 'Y'), glass)),
            put((.41, AHEAD - .02, SILL + .018), 0,
                lathe('leather', (.032, 0), (.044, .062), (.049, .063), (.049, .078), (.042, .078), (.041, .07), n=14),
                leaves, flowers)]


def radio():
    """On a cupboard left of the window: the set on which the calls come in."""
    cupboard = [block('wainscot', .62, .80, .32, y=.40, grid=.15),
                block('oak', .66, .028, .345, y=.814, edge=.008, grid=.12),
                [[block('oak', .27, .62, .332, x * .145, .42, .32, .008, grid=.15),
                  lathe('brass', (.005, .33), (.005, .345), (.012, .352), (.008, .362), n=10, at=(x * .04, .62, 0))]
                 for x in (-1, 1)]]
    case = [solid('phenolic', rect(.44, .25, .04, n=5), rounded(.22, .014, .02),
                  [(rect(.17, .185, .022, -.108), .008), (rect(.185, .07, .008, .098, .055), .008)], grid=.08),
            block('cloth', .17, .185, .2135, -.108, bottom=.21, edge=.001, r=.022),
            [rod('brass', .003, (-.192, y, .218), (-.024, y, .218)) for y in (-.06, -.03, 0, .03, .06)],
            block('dial lit', .185, .07, .2135, .098, .055, .21, .001, .008),
            [sheet('phenolic', .002, .022 if k % 3 else .036, .02 + .013 * k, .055, .2145, 0) for k in range(13)],
            sheet('red', .004, .062, .122, .055, .216, 0),
            [lathe('brass', (r, .22), (r * .9, .238), (r * .6, .242), n=14, at=(x, -.052, 0))
             for x, r in ((.035, .016), (.098, .027), (.161, .016))],
            [block('rubber', .04, .02, .2, x, -.13, .04) for x in (-.16, .16)],
            rod('steel', .0025, (-.17, .12, .06), (-.20, .42, .05))]
    microphone = [lathe('black', (.042, 0), (.040, .008), (.008, .018), (.005, .11), n=14),
                  lathe('steel', (.008, .105), (.024, .12), (.026, .15), (.020, .172), (.004, .18), n=12)]
    return [hang('ahead', -1.00, 0, cupboard), hang('ahead', -.96, .968, case),
            put((-1.25, AHEAD - .29, .828), 0, microphone)]


CLOCK = (-.94, 1.365)


def clock():
    """A ship's clock; the red sectors are the minutes of radio silence."""
    marks = [put((0, 0, 0), 30 * k,
                 sheet('ink', .007 if k % 3 == 0 else .004, .022 if k % 3 == 0 else .014, 0, .080, .0345, 0))
             for k in range(12)]
    band = poly(*((r * cos(turn), -r * sin(turn)) for r, turn in ((.066, 0), (.050, 0), (.050, .31), (.066, .31))))
    silence = [put((0, 0, 0), turn, solid('red', band, [(0, .033), (0, .034)])) for turn in (0, 180)]
    return hang('ahead', *CLOCK, lathe('wainscot', (.135, 0), (.135, .010), (.128, .016), n=32),
                lathe('ivory', (.1, .02), (.1, .033), n=32), marks, silence,
                lathe('brass', (.118, .016), (.110, .022), (.110, .048), (.105, .054), (.099, .050), (.098, .03),
                      n=32, cap=False))


def hand(name, mat, wide, long, out):
    """Lies at the origin, pointing at twelve, and turns about the axis that stands out of the dial."""
    return part(name, solid(mat, poly((-wide / 2, -.016), (wide / 2, -.016), (wide / 3, long), (-wide / 3, long)),
                            [(0, out), (0, out + .001)]),
                lathe(mat, (.006, out), (.006, out + .0015), n=10))


def coat():
    """An oilskin and a cap, still wet."""
    def body(u, v):
        wide = .025 + .15 * min((1 - v) * 5.5, 1) ** .7 + .035 * (1 - v)
        fold = 1 + .20 * sin(u * 24 + 2 * v) * min((1 - v) * 1.6, 1)
        return (-cos(u * pi) * wide, (v - 1) * .86 + .012 * sin(u * 11) * (1 - v),
                .02 + sin(u * pi) * (.06 + .05 * min((1 - v) * 4, 1)) * fold)
    sleeves = [[tube('oilskin', [(x * .10, -.13, .07), (x * .165, -.21, .085), (x * .18, -.42, .10),
                                 (x * .155, -.63, .125)], .041, 10, 4),
                tube('oilskin', [(x * .157, -.60, .122), (x * .152, -.645, .127)], .046, 10, 1)]
               for x in (-1, 1)]
    collar = [tube('leather', [(x * .008, -.17, .128), (x * .062, -.085, .105), (x * .045, -.02, .07), (0, 0, .04)],
                   .017, 6, 3)
              for x in (-1, 1)]
    front = [tube('oilskin', [(0, -.16, .125), (.004, -.5, .143), (0, -.86, .146)], .009, 6, 3),
             [lathe('rubber', (.010, .13), (.010, .152), n=10, at=(.022, -.25 - .13 * k, 0)) for k in range(4)]]
    rack = [block('oak', .46, .07, .02, .03, .01),
            [tube('brass', [(x, 0, .02), (x, -.01, .06), (x, .035, .085)], .006, 6, 3) for x in (-.14, 0, .2)]]
    return hang('ahead', -1.50, 1.56, drape('oilskin', 14, 36, body), sleeves, collar, front, rack)


def lift():
    """On the right: a brass lattice before the dark of the shaft, under a dial that tells the floor."""
    wide, tall = .90, 2.04
    frame = ([block('oak', .09, tall, .07, x * (wide / 2 + .045), tall / 2, edge=.01, grid=.3) for x in (-1, 1)]
             + [block('oak', wide + .24, .11, .085, 0, tall + .055, edge=.012)])
    bars = [rod('brass', .007, (x, .02, .055), (x, tall, .055)) for x in (wide * (k / 8 - .5) for k in range(9))]
    lattice = [rod('brass', .0065, (wide * (k / 8 - .5), y + .16 * way, .05),
                   (wide * ((k + 1) / 8 - .5), y - .16 * way, .05), sides=5)
               for k in range(8) for y in (.36, 1.02, 1.68) for way in (-1, 1)]
    dial = [solid('brass', poly(*[(.16 * cos(pi * k / 12), .16 * sin(pi * k / 12)) for k in range(13)]),
                  rounded(.03, .004)),
            rod('ink', .004, (0, .015, .036), (-.09, .09, .036)),
            [lathe('ivory', (.011, .03), (.011, .033), n=10, at=(.125 * cos(a), .125 * sin(a), 0))
             for a in (pi * k / 6 for k in range(1, 6))]]
    return [hang('right', .1, 0, sheet('hole', wide, tall, 0, tall / 2, .034, 0), frame, bars, lattice),
            hang('right', .1, tall + .12, dial)]


def pinboard():
    """On the left: the rota, tide tables and a postcard, in lines too small to read."""
    dice, made = random.Random(6), [frame('oak', .86, .58, .03, rounded(.022, .005)), sheet('cloth', .80, .52, z=.013)]
    for x, y, w, h, mat in ((-.26, .04, .21, .30, 'plaster'), (-.02, .09, .18, .24, 'distemper'),
                            (.25, .12, .21, .15, 'chart sea'), (.22, -.11, .15, .20, 'plaster'),
                            (-.01, -.15, .15, .10, 'oilskin')):
        lines = [sheet('wall foot', long, .003, (long - w) / 2 + .02, h / 2 - .045 - .018 * k, .0155, 0)
                 for k, long in enumerate(dice.uniform(.4, 1) * (w - .04) for _ in range(int((h - .05) / .018)))]
        made += put((x, y, 0), dice.uniform(-5, 5), sheet(mat, w, h, z=.0145, grid=0), lines,
                    lathe('brass', (.006, .014), (.006, .018), (.002, .02), n=8, at=(0, h / 2 - .016, 0)))
    return hang('left', .85, 1.42, made)


def barometer():
    """On the right, with a thermometer in its neck. It stands at rain."""
    return hang('right', -1.0, 1.32, lathe('wainscot', (.125, 0), (.125, .016), (.115, .024), n=28),
                block('wainscot', .085, .42, .02, 0, .26, edge=.008, r=.04),
                lathe('brass', (.10, .024), (.10, .040), (.092, .042), (.088, .03), n=28, cap=False),
                lathe('plaster', (.09, .024), (.09, .031), n=28),
                [put((0, 0, 0), turn, sheet('ink', .003, .014, 0, .072, .0325, 0)) for turn in range(-120, 121, 20)],
                rod('ink', .002, (.02, -.012, .035), (-.064, .038, .035), sides=4),
                block('brass', .036, .24, .023, 0, .29, edge=.001),
                rod('curtain', .003, (0, .19, .026), (0, .30, .026)))


def lifebuoy():
    """A ring with four red sleeves, which hold the rope round it."""
    def round_about(mat, r, start, turn, columns, rim=0):
        def point(u, v):
            a, b = start + turn * u, 2 * pi * v
            thick = r - rim * (u in (0, 1))                       # a sleeve's ends go down to the ring
            return (.24 + thick * cos(b)) * cos(a), (.24 + thick * cos(b)) * sin(a), .055 + thick * sin(b)
        return drape(mat, 12, columns, point)
    quarters, wide = [pi / 4 + pi / 2 * k for k in range(4)], .36
    sleeves = [round_about('curtain', .0575, a - wide / 2, wide, 6, .004) for a in quarters]
    rope = [tube('cloth', [((.300 + .022 * sin(pi * i / 4)) * cos(a + pi / 8 * i),
                            (.300 + .022 * sin(pi * i / 4)) * sin(a + pi / 8 * i), .055)
                           for i in range(5)], .006, 5, 3, False)
            for a in quarters]
    # none of it in a sleeve's shade
    ring = [round_about('plaster', .055, a + wide / 2 - .01, pi / 2 - wide + .02, 9) for a in quarters]
    return [ring, sleeves, rope]


def bookshelf():
    """Bound years with rounded backs and gilt bands; the last one leans."""
    def book(mat, thick, tall, deep, bands):
        def back(u):
            return thick * (u - .5), deep + .24 * thick * sin(pi * u)
        cover = poly((-thick / 2, 0), *[(x, -z) for x, z in (back(k / 6) for k in range(7))], (thick / 2, 0))
        return [solid(mat, cover, [(0, 0), (0, tall - .002), (.002, tall)], rot=(-90, 0, 0), closed=True),
                [drape('brass', 1, 6, lambda u, v: (back(u)[0], tall * up + .004 * v, back(u)[1] + .0007))
                 for up in bands]]
    dice, x = random.Random(4), -.46
    made = [block('oak', 1.0, .024, .2, y=-.012),
            [rod('brass', .006, (x, -.17, .005), (x, -.024, .005), (x, -.028, .17), (x, -.17, .005))
             for x in (-.38, .38)]]
    for mat, count, thick, tall, bands in (('curtain', 4, .042, .245, (.12, .2, .74, .86)),
                                           ('wall foot', 2, .034, .212, (.1, .88)),
                                           ('leather', 3, .050, .262, (.14, .34, .54, .74, .9)),
                                           ('linoleum', 1, .028, .196, (.15, .82)),
                                           ('phenolic', 2, .038, .232, (.12, .8, .86)),
                                           ('wall foot', 3, .044, .25, (.12, .2, .74, .86))):
        for _ in range(count):
            made += put((x + thick / 2, 0, 0), 0, book(mat, thick, tall, .15 + dice.uniform(-.006, .006), bands))
            x += thick + .0015
    lean = radians(13)
    return made + put((x + .215 * sin(lean), 0, 0), 13,
                      moved(Matrix.Translation((.018, 0, 0)), book('leather', .036, .215, .15, (.12, .82))))


def behind():
    """What the player finds on turning round: the door, a cabinet, a cot, a lifebuoy, books."""
    door = [[block('oak', .07, 2.04, .05, x * .465, 1.02, grid=.3) for x in (-1, 1)],
            block('oak', 1.0, .07, .05, 0, 2.075), block('wall foot', .86, 2.04, .036, 0, 1.02, grid=.25),
            [block('wall foot', .62, h, .048, 0, y, edge=.012) for y, h in ((.52, .70), (1.48, .82))],
            block('brass', .045, .17, .042, -.37, 1.04),
            tube('brass', [(-.37, 1.07, .04), (-.37, 1.07, .08), (-.33, 1.07, .086), (-.26, 1.07, .086)], .0085, 8, 2)]
    cabinet = [block('wall foot', .46, 1.30, .52, 0, .65, edge=.01, grid=.2),
               [[block('wall foot', .40, .28, .532, 0, y, .52), block('brass', .08, .035, .535, 0, y + .06, .53, .001),
                 rod('brass', .007, (-.06, y - .02, .55), (.06, y - .02, .55))]
                for y in (.2, .5, .8, 1.1)]]
    cot = [block('wall pipe', .66, 1.86, .32, bottom=.28, closed=True),
           [rod('wall pipe', .016, (x * .3, y * .88, 0), (x * .3, y * .88, .3)) for x in (-1, 1) for y in (-1, 1)],
           solid('wall foot', rect(.64, 1.82, .06), rounded(.42, .05, .32, 3), grid=.25),
           solid('plaster', rect(.46, .32, .08, 0, -.68), [(.03, .41), (0, .45), (.02, .485), (.09, .50)])]
    return [hang('back', .75, 0, door), hang('back', -1.35, 0, cabinet), hang('back', -.45, 1.62, lifebuoy()),
            put((LEFT + .38, -.55, 0), 0, cot), hang('left', -.3, 1.5, bookshelf()),
            lathe('wall pipe', (.055, 0), (.05, .022), at=LAMP, rot=(180, 0, 0))]


def rain():
    """Streaks outside, alike in each metre of height: moved down by one, they are where they began."""
    dice, mesh = random.Random(9), bmesh.new()
    for _ in range(70):
        x, y, z, long = dice.uniform(-1.3, 1.3), AHEAD + dice.uniform(.3, 1.1), dice.random(), dice.uniform(.07, .15)
        for top in (z + k for k in range(4)):
            mesh.faces.new([mesh.verts.new((x + dx, y, top + dz))
                            for dx, dz in ((0, 0), (-.014 - .002, -long), (-.014 + .002, -long))])
    return keep(mesh, 'chalk')


start()
walls, panels = part('Walls', hull()), part('Panelling', panelling())
furniture = part('Furniture', table(), window(), radio(), clock(), coat(), pinboard(), barometer(), behind())
things = part('Things', chart(), desk_lamp(), telephone(), table_things(), sill_things(), lift())
bake(alone=['Things'], slot=False, reach=.3, rays=32)             # small things would leave blots on the table
part('Furniture', furniture, things)
walls.data.transform(Matrix.Scale(1 / STAINS, 4))
walls.scale = (STAINS,) * 3
part('Rain', rain())
(hand('HourHand', 'ink', .009, .052, 0), hand('MinuteHand', 'ink', .007, .080, .002),
 hand('SecondHand', 'red', .0025, .084, .004))
dial = anchor('Clock', (CLOCK[0], AHEAD - .037, CLOCK[1]), (90, 0, 0))
for name in ('HourHand', 'MinuteHand', 'SecondHand'):
    bpy.data.objects[name].parent = dial
for name, at, rot in (('PlayerSpawnPosition', (0, 0, 0), (0, 0, 0)), ('Lamp', LAMP, (0, 0, 0)),
                      ('Chair', (0, -.04, 0), (0, 0, 0)), ('Poster', (1.10, AHEAD - .006, 1.26), (0, 0, 0)),
                      ('TournamentWhiteboardSpawn', (0, 1.34, 0), (0, 0, 0)),
                      ('ElevatorSwitch', (.40, .305, TABLE - .022), (24, 0, 0)),
                      ('ShadowInfo', (0, .79, TABLE + .0016), (0, 0, 0))):
    anchor(name, at, rot)
save('watch_room')
