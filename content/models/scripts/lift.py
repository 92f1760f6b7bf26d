"""The lift: a panelled car with a brass lattice before the bricks of the shaft, a floor dial, and a crate for the bomb.

Stands as in the game: x right, y away from the player, z up, the player's place on the floor is the origin.
What is on a wall is built lying (x along the wall, y up, z out of it) and then hung there.
"""
import os, random, sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *

HALF, BACK, AHEAD, HIGH = 1.15, -1.00, 1.50, 2.60
GATE, LINTEL, RAIL = 1.20, 1.92, .95
CRATE, TOP = (1.40, .70), .740        # its top is where the cellar's table is
DIAL = LINTEL + .15
LAMP = (-.75, -.24, HIGH)
WALLS = {'ahead': (0, AHEAD), 'right': (-90, HALF), 'back': (180, -BACK), 'left': (90, HALF)}
MIDDLE, DEEP = (AHEAD + BACK) / 2, AHEAD - BACK


def moved(matrix, pieces):
    pieces = list(spread(pieces))
    for piece in pieces:
        piece.data.transform(matrix)
    return pieces


def upright(turn, away, along, up):
    return (Matrix.Rotation(radians(turn), 4, 'Z') @ Matrix.Translation((along, away, up))
            @ Matrix.Rotation(pi / 2, 4, 'X'))


def hang(side, along, up, *pieces):
    """along: to the right, for one who faces the wall."""
    return moved(upright(*WALLS[side], along, up), pieces)


def block(mat, w, h, top, x=0, y=0, bottom=0, edge=.004, **more):
    return solid(mat, poly(*[(x + a * w / 2, y + b * h / 2) for a, b in ((1, 1), (-1, 1), (-1, -1), (1, -1))]),
                 rounded(top, edge, bottom, 1), **more)


def rod(mat, r, *path, sides=6):
    return tube(mat, path, r, sides, 1)


def panelled(wide, count):
    """Raised fields in two rows between oak stiles, over a brass kick plate."""
    pitch = wide / count
    made = [block('wainscot', wide, HIGH, .002, 0, HIGH / 2, edge=.001, grid=.3),
            block('brass', wide, .13, .030, 0, .065, grid=.3)]
    made += [block('oak', wide, tall, .026, 0, y, grid=.35) for y, tall in ((.17, .08), (RAIL, .12), (2.14, .09))]
    made += [block('oak', wide, .10, .06, 0, HIGH - .05, edge=.025, grid=.3)]
    made += [block('oak', .08, HIGH - .2, .022, pitch * k - wide / 2, HIGH / 2, grid=.35) for k in range(count + 1)]
    for x in (pitch * (k + .5) - wide / 2 for k in range(count)):
        for low, high in ((.25, .85), (1.05, 2.06)):
            made.append(solid('wood', rect(pitch - .15, high - low, .004, x, (low + high) / 2, 1),
                              [(0, 0), (0, .005), (.028, .016)], grid=.22))
    return made


def handrail(wide):
    ends = wide / 2 - .14
    return [rod('brass', .019, (-ends, RAIL, .095), (ends, RAIL, .095), sides=10)] + [
        [rod('brass', .010, (x, RAIL, .02), (x, RAIL, .09)),
         solid('brass', disc(.032, x, RAIL, 12), rounded(.034, .005))]
        for x in (-ends + .08, 0, ends - .08)]


def car():
    made = [hang(side, along, 0, panelled(wide, 4), handrail(wide))
            for side, along, wide in (('left', MIDDLE, DEEP), ('right', -MIDDLE, DEEP), ('back', 0, 2 * HALF))]
    pier = HALF - GATE / 2
    made += [hang('ahead', x * (HALF - pier / 2), 0, panelled(pier, 1)) for x in (-1, 1)]
    made += hang('ahead', 0, 0, block('wainscot', GATE, HIGH - LINTEL, .004, 0, (HIGH + LINTEL) / 2, grid=.12),
                 block('oak', GATE + .2, .11, .07, 0, LINTEL + .055, edge=.012, grid=.35),
                 [block('oak', .09, LINTEL, .055, x * (GATE / 2 + .02), LINTEL / 2, edge=.01, grid=.35)
                  for x in (-1, 1)])
    coffers = [(rect(.60, .66, .004, x * .73, y * .79, 1), .04) for x in (-1, 0, 1) for y in (-1, 0, 1)]
    return made + [solid('distemper', rect(2 * HALF, DEEP), [(0, -.05), (0, 0)], coffers, at=(0, MIDDLE, HIGH),
                         rot=(180, 0, 0), grid=.35)]


def floor():
    across, along = 8, 9
    w, d = 2 * HALF / across, DEEP / along
    return [block('linoleum' if (i + j) % 2 else 'floor', w, d, 0,
                  w * (i + .5) - HALF, d * (j + .5) + BACK, -.004, .001)
            for i in range(across) for j in range(along)] + [block('brass', GATE, .16, .004, 0, AHEAD + .02)]


def gate():
    count = 10
    xs = [GATE * (k / count - .5) for k in range(count + 1)]
    bars = [block('brass', .016, LINTEL, -.018, x, LINTEL / 2, -.034, .002, grid=.5) for x in xs]
    knots = (.34, .96, 1.58)
    lattice = [rod('brass', .006, (a, y + .19 * way, -.04), (b, y - .19 * way, -.04), sides=5)
               for a, b in zip(xs, xs[1:]) for y in knots for way in (-1, 1)]
    rivets = [solid('steel', disc(.008, x, y + .19 * way, 6), rounded(-.014, .003, -.018, 1))
              for x in xs for y in knots for way in (-1, 1)]
    handle = tube('brass', [(xs[-2], y, z) for y, z in ((.88, -.02), (.90, .035), (1.04, .035), (1.06, -.02))],
                  .009, 8, 3)
    return hang('ahead', 0, 0, bars, lattice, rivets, handle)


def shaft():
    dice, far = random.Random(4), -.42
    bricks = [block(dice.choice(('curtain', 'curtain', 'phenolic', 'wall pipe')), .225, .075,
                    far + dice.uniform(.008, .016), .24 * (i - 4) + .12 * (j % 2), .09 * j, far, .005)
              for i in range(1, 8) for j in range(-2, 24)]
    cables = [rod('steel', .009, (x, -.4, -.28), (x, 1.1, -.28), (x, HIGH, -.28)) for x in (.30, .335, .37)]
    return hang('ahead', 0, 0, block('hole', 3.4, 4, far, 0, 1.2, far - .01), bricks, cables,
                block('wall pipe', .06, 3.2, far + .09, -.42, 1.1, far, grid=.3))


def dial():
    """Without figures: players would read them out."""
    def fan(r):
        return poly(*[(r * cos(pi * k / 16), r * sin(pi * k / 16)) for k in range(17)])
    marks = [rod('ink', .005 if k % 2 == 0 else .0025,
                 *[(r * cos(a), r * sin(a) + .012, .034) for r in (.165 if k % 2 == 0 else .18, .205)])
             for k, a in ((k, pi * (k + 1) / 14) for k in range(13))]
    return hang('ahead', 0, DIAL, solid('brass', fan(.26), rounded(.028, .008)),
                solid('bone', fan(.228), rounded(.032, .002), at=(0, .012, 0), grid=.08), marks)


def needle():
    return hang('ahead', 0, DIAL + .025,
                solid('ink', poly((-.011, -.02), (.011, -.02), (.002, .185), (-.002, .185)),
                      rounded(.042, .001, .039, 1)),
                solid('brass', disc(.02, n=12), rounded(.048, .004)))


def controls():
    """The attendant's lever on the right pier, and the bell under the alarm lamp on the left one."""
    lever = [solid('brass', disc(.105, n=24), rounded(.045, .01)), solid('ink', disc(.078, n=24), rounded(.048, .002)),
             solid('brass', disc(.024, n=12), rounded(.075, .006)),
             rod('brass', .009, (0, 0, .064), (.055, .115, .064)),
             rod('phenolic', .016, (.055, .115, .056), (.055, .115, .14), sides=10)]
    keys = ([solid('brass', rect(.09, .27, .012), rounded(.026, .004))]
            + [[bezel('brass', .016, (0, y, .026), n=14), dome('ivory', .015, .011, (0, y, .026), 14, 3)]
               for y in (-.08, 0, .08)])
    bell = [dome('brass', .075, .05, (0, 0, .025)), nut((0, 0, .072)),
            solid('graphite', rect(.08, .09, .008, 0, -.12), rounded(.05, .006))]
    cage = ([bezel('brass', .056, (0, 0, .016), .012, .022)]
            + [tube('brass', [(x * r * cos(a), x * r * sin(a), z) for x, r, z in
                              ((-1, .062, .03), (-1, .05, .085), (0, 0, .108), (1, .05, .085), (1, .062, .03))],
                    .003, 5, 3)
               for a in (pi / 4, -pi / 4)])
    return (hang('ahead', .88, 1.22, lever) + hang('ahead', .88, 1.62, keys) + hang('ahead', -.88, 1.32, bell)
            + hang('ahead', -.88, 1.62, cage))


def crate():
    (wide, deep), dice = CRATE, random.Random(2)
    made = [block('hole', wide - .06, deep - .06, TOP - .02)]
    made += [block(dice.choice(('wood', 'oak')), wide, deep / 5 - .005, TOP, 0, deep * ((k + .5) / 5 - .5),
                   TOP - .022, .003, grid=.1)
             for k in range(5)]
    made += [solid('graphite', disc(.005, x * (wide / 2 - .04), deep * ((k + .5) / 5 - .5) + dy, 8),
                   rounded(TOP + .0005, .0004, TOP - .001, 1))
             for x in (-1, 1) for k in range(5) for dy in (-.035, .035)]
    for turn, away, long in ((0, deep, wide), (180, deep, wide), (90, wide, deep), (-90, wide, deep)):
        tall = TOP - .024
        boards = [block('wood', long - .04, tall / 5 - .005, .006, 0, tall * (k + .5) / 5, edge=.003, grid=.3)
                  for k in range(5)]
        battens = ([block('oak', .085, tall, .024, x * (long / 2 - .048), tall / 2, grid=.15) for x in (-1, 1)]
                   + [block('oak', long - .18, .08, .022, 0, y, grid=.15) for y in (.04, tall - .04)])
        corners = [[block('wall pipe', .075, .075, .027, x * (long / 2 - .045), y, edge=.002),
                    screw((x * (long / 2 - .045), y, .027), .007)]
                   for x in (-1, 1) for y in (.04, tall - .04)]
        rope = ([tube('card', [(-.09, .50, .005), (-.085, .45, .035), (0, .40, .04), (.085, .45, .035),
                               (.09, .50, .005)], .011, 6, 3)] if long == deep else [])
        made += moved(upright(turn, -away / 2 + .028, 0, 0), [boards, battens, corners, rope])
    return moved(Matrix.Translation((0, .70, 0)), made)


def bowl(mat):
    return moved(Matrix.Translation(LAMP) @ Matrix.Rotation(pi, 4, 'X'), [dome(mat, .15, .075, (0, 0, -.01))])


start()
part('Car', car(), floor(), shaft())
fittings = part('Fittings', gate(), dial(), controls(),
                moved(Matrix.Translation(LAMP) @ Matrix.Rotation(pi, 4, 'X'),
                      [bezel('brass', .15, (0, 0, -.04), .02, .06)]))
part('Crate', crate())
part('Needle', needle(), origin=(0, AHEAD, DIAL + .025))
part('BowlDark', bowl('glass'))
part('BowlLit', moved(Matrix.Translation((0, 0, -.002)), bowl('shade lit')))
part('AlarmGlass', hang('ahead', -.88, 1.62, dome('beacon glass', .055, .075, (0, 0, .02))))
bake(alone=['Fittings', 'Needle', 'BowlDark', 'BowlLit', 'AlarmGlass'], slot=False, reach=.25, rays=24)
save('lift')
