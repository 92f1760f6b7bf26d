"""The pictures of the overview, cut from painted paper and mounted in layers, so that they cast their own shadows.

They are drawn in centimetres from the middle, x right and y up. What is cut later lies on top.
"""
import os, sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *

WIDE, TALL = 108, 38
LEFT, RIGHT, LOW, HIGH = -WIDE / 2, WIDE / 2, -TALL / 2, TALL / 2
NIGHT, DUSK, PETROL, AMBER, RUST, SKIN, UMBER = ('gouache ' + name for name in
                                                 ('night', 'dusk', 'petrol', 'amber', 'rust', 'skin', 'umber'))
CREAM, INK = 'chalk', 'rubber'
pieces, height = [], 0


def lift(millimetres=3):
    global height
    height += millimetres / 1000


def cut(mat, points):
    lift(.02)
    mesh = bmesh.new()
    low = LOW + 50 * height                  # or its shadow would fall past the frame
    corners = [mesh.verts.new((min(max(x, LEFT), RIGHT) / 100, min(max(y, low), HIGH) / 100, height))
               for x, y in points]
    for triangle in tessellate_polygon([[v.co for v in corners]]):
        a, b, c = (corners[i] for i in triangle)
        area = (b.co - a.co).cross(c.co - a.co).z
        if abs(area) > 1e-10:
            mesh.faces.new((a, b, c) if area > 0 else (c, b, a))
    pieces.append(keep(mesh, mat))


def box(mat, x, y, w, h, r=0):
    cut(mat, rect(w, h, r, x, y, 3)(0) if r else [(x - w / 2, y - h / 2), (x + w / 2, y - h / 2),
                                                  (x + w / 2, y + h / 2), (x - w / 2, y + h / 2)])


def dot(mat, x, y, r):
    cut(mat, disc(r, x, y, 10 if r < 1 else 26)(0))


def blob(mat, *points):
    """The corners are cut off, twice."""
    for _ in range(2):
        points = [(a[0] * t + b[0] * (1 - t), a[1] * t + b[1] * (1 - t))
                  for a, b in zip(points, (*points[1:], points[0])) for t in (.75, .25)]
    cut(mat, points)


def stroke(mat, r, *points):
    for (ax, ay), (bx, by) in zip(points, points[1:]):
        turn = math.atan2(by - ay, bx - ax)
        cut(mat, [(x + r * cos(a), y + r * sin(a)) for x, y, first in ((bx, by, -pi / 2), (ax, ay, pi / 2))
                  for a in (turn + first + pi * k / 5 for k in range(6))])


def wall(mat, left=LEFT, right=RIGHT):
    """In strips, since light may be reckoned at the corners only."""
    for k in range(6):
        box(mat, left + (right - left) * (k + .5) / 6, 0, (right - left) / 6 + .05, TALL)


def lamp(x, spread, light=AMBER):
    cut(light, [(x - 4, 14), (x - spread, LOW), (x + spread, LOW), (x + 4, 14)])
    lift(1)
    dot(CREAM, x, 13.8, 1.7)
    stroke(INK, .25, (x, HIGH), (x, 17))
    cut(INK, [(x + 5 * cos(pi * k / 8), 13.8 + 3.6 * sin(pi * k / 8)) for k in range(9)])


def table(x, w):
    for side in (-1, 1):
        box(INK, x + side * (w / 2 - 3), -16, 1.6, 6)
    box(UMBER, x, -12.4, w, 2, .4)


def person(x, faces, coat, hair, elbow, hand, skin=SKIN, style='short', talks=False):
    """Seen from the side, from the hips up; faces is 1 to the right. Elbow and hand are measured ahead of x."""
    def at(*points):
        return [(x + faces * ahead, up) for ahead, up in points]

    def spot(mat, ahead, up, r):
        dot(mat, *at((ahead, up))[0], r)
    stroke(skin, 1.4, *at((.6, 0), (1.2, 4)))
    blob(coat, *at((-7.5, -26), (6, -26), (5.8, -8), (4.4, 1.6), (-3.6, 2.4), (-7, -6)))
    cut(CREAM, at((-1.4, 1.9), (3, .9), (3.3, -1.6), (.8, .2)))
    spot(skin, 1.6, 6.8, 4.5)
    blob(skin, *at((5, 8.2), (7.6, 5), (5, 4.6)))
    blob(hair, *at((-1.6, 2.6), (-3.9, 6), (-3, 11.4), (3, 12.6), (6.8, 9.8), (5.4, 8.8), (1.4, 9.2), (.6, 5.4)))
    if style == 'bun':
        spot(hair, -3.6, 10.6, 2.3)
    if style == 'cap':
        blob(PETROL if coat != PETROL else NIGHT, *at((-3.8, 8.4), (-3.4, 13), (5, 13.4), (6.4, 9)))
        stroke(INK, .5, *at((-2.6, 9.1), (8.2, 9.5)))
    if style == 'glasses':
        spot(INK, 4.1, 7.1, 1.5), spot(CREAM, 4.1, 7.1, 1.15), stroke(INK, .16, *at((.6, 7.6), (2.7, 7.3)))
    spot(skin, .4, 6.2, .95), spot(INK, 4.2, 7.1, .48)
    if talks:
        blob(INK, *at((3.2, 4.5), (5.9, 4.7), (4.9, 2.9)))
    else:
        stroke(INK, .15, *at((3.7, 4.1), (5, 4.1)))
    lift(2)
    spot(skin, *hand, 1.55)
    cuff = [e + (h - e) * .78 for e, h in zip(elbow, hand)]
    stroke(coat, 1.75, *at((-.6, -2.2), elbow, cuff))


def figures(x, y, size, digits):
    """Seven-segment digits, and a colon after the first."""
    bars = {'a': (0, 2, 1, 2), 'b': (1, 2, 1, 1), 'c': (1, 1, 1, 0), 'd': (0, 0, 1, 0), 'e': (0, 0, 0, 1),
            'f': (0, 1, 0, 2), 'g': (0, 1, 1, 1)}
    lit = {'0': 'abcdef', '3': 'abgcd', '4': 'fgbc', '5': 'afgcd', '7': 'abc', '9': 'abcdfg'}
    for left, digit in zip((-2.45, -.2, 1.45), digits):
        for x0, y0, x1, y1 in (bars[bar] for bar in lit[digit]):
            box('lit red', x + (left + (x0 + x1) / 2) * size, y + ((y0 + y1) / 2 - 1) * size,
                (abs(x1 - x0) + .24) * size, (abs(y1 - y0) + .24) * size)
    for up in (-.45, .45):
        box('lit red', x - .82 * size, y + up * size, .26 * size, .26 * size)


def wires(x, y, s, colours=('red', 'white', 'blue', 'yellow')):
    for k, colour in enumerate(colours):
        up = y + s * (len(colours) - 1 - 2 * k) * .85
        stroke(colour, .34 * s, *[(x + s * dx, up + s * .3 * sin(dx * .9 + 2 * k)) for dx in (-3, -1.5, 0, 1.5, 3)])
    for side in (-1, 1):
        box(INK, x + side * 3.2 * s, y, s, 1.75 * len(colours) * s, .2 * s)


def bomb(x, y, s):
    """Thirty by twenty-one, times s."""
    box(DUSK, x, y, 30 * s, 21 * s, 1.6 * s)
    box(PETROL, x, y, 29 * s, 20 * s, 1.2 * s)
    slots = [(x + 9.2 * s * i, y + 4.6 * s * j) for j in (1, -1) for i in (-1, 0, 1)]
    for (sx, sy), plate in zip(slots, ('sage', INK, UMBER, INK, 'bone', DUSK)):
        box(plate, sx, sy, 8.3 * s, 8.3 * s, .5 * s)
    wires(*slots[0], s)
    figures(*slots[1], 1.25 * s, '459')
    for k, (i, j) in enumerate(((-1, 0), (0, 1), (1, 0), (0, -1))):
        dot(CREAM, slots[2][0] + (i + j) * 1.8 * s, slots[2][1] + (i - j) * 1.8 * s, 1.4 * s)
        px, py = slots[3][0] + 1.9 * s * i, slots[3][1] + 1.9 * s * j
        cut(('red', 'blue', 'yellow', 'green')[k], disc(1.65 * s, px, py, 4)(0))
    dot(INK, *slots[4], 3.2 * s), dot('red', *slots[4], 2.7 * s)
    box(PETROL, *slots[5], 5.6 * s, 5.6 * s, .6 * s)


def manual(x, y, s):
    """Open, with rules on one page and a drawing on the other."""
    cut(RUST, [(x + dx * s, y + dy * s) for dx, dy in ((-14, -9), (0, -10), (14, -9), (14, 8.6), (-14, 8.6))])
    for side, mat in ((-1, CREAM), (1, 'ivory')):
        cut(mat, [(x + side * dx * s, y + dy * s)
                  for dx, dy in ((0, -9), (4, -8), (13, -8), (13, 9.5), (4, 9.7), (0, 8.4))])
    stroke('cloth', .1 * s, (x, y - 8.8 * s), (x, y + 8.2 * s))
    box(INK, x - 8 * s, y + 6.6 * s, 6.5 * s, 1.2 * s)
    for k, length in enumerate((9, 8, 9, 5, 9, 7)):
        box('cloth', x + (length / 2 - 11.2) * s, y + (3.8 - 1.9 * k) * s, length * s, .55 * s)
    box('sage', x + 6.7 * s, y + 3.6 * s, 8.4 * s, 8 * s, .5 * s)
    wires(x + 6.7 * s, y + 3.6 * s, s)
    for k, length in enumerate((8.4, 8.4, 5)):
        box('cloth', x + (length / 2 + 2.5) * s, y - (2.2 + 1.8 * k) * s, length * s, .55 * s)


def bubble(x, y, w, h, tip):
    cut(CREAM, [(x - 2 + (tip[0] - x) * .3, y), (x + 2 + (tip[0] - x) * .3, y - h * .3), tip])
    box(CREAM, x, y, w, h, 3)
    lift(1)


def pipes():
    stroke(DUSK, 1.1, (-47, LOW), (-47, 12), (-44, 15), (-20, 15))
    stroke(DUSK, .7, (-51, LOW), (-51, HIGH))
    stroke(DUSK, .9, (RIGHT, -6), (44, -6), (42, -4), (42, HIGH))
    dot(DUSK, 42, 7, 3), dot(PETROL, 42, 7, 2.1), stroke(NIGHT, .25, (42, 7), (43, 8.3))


def defuser():
    wall(NIGHT), pipes(), lamp(5, 33), lift()
    table(8, 56), bomb(10, -.3, 1.06), lift()
    person(-22, 1, RUST, INK, (5, -8.6), (14.5, -4.5), style='cap')


def experts():
    wall(DUSK)
    for x in (-44, 44):                                  # windows on the harbour
        box(PETROL, x, 5, 13, 18, .5)
        for i in (-1, 1):
            for j in (-1, 1):
                box(NIGHT, x + 3 * i, 5 + 4.2 * j, 5.2, 7.6)
    dot(CREAM, 47, 9.6, 1.5), [dot(AMBER, x, y, .35)
                               for x, y in ((-48, -1), (-46, -1.6), (-41, -.6), (40, -1.4), (46, -1))]
    lamp(0, 33), lift()
    table(0, 50), manual(0, -1, 1.05), lift()
    person(-26, 1, PETROL, RUST, (5, -8.5), (13, -3), style='bun')
    person(26, -1, 'sage', INK, (6, -7.5), (14, -1), UMBER, 'glasses')


def apart(between):
    wall(NIGHT, LEFT, 0), wall(DUSK, 0, RIGHT), lamp(-23, 21), lamp(23, 21), lift()
    table(-18, 28), table(18, 28), manual(17, -3.4, .8)
    between(), lift()
    person(39, -1, PETROL, RUST, (5, -8.5), (12, -5), style='bun')


def hiding():
    def screen():
        box(INK, -17, -10.6, 9, 1.6, .5), box(INK, -17, -8.5, 2, 4), box(INK, -17, -.2, 23, 16, 1)
        bomb(-17, -.2, .66), lift(2)
        for x, mat, near, far in ((-4.2, RUST, 15, 13), (-1.4, UMBER, 13, 15), (1.4, RUST, 15, 13)):  # a folding screen
            cut(mat, [(x, LOW), (x + 2.8, LOW), (x + 2.8, far), (x, near)])
    apart(screen)
    person(-39, 1, RUST, INK, (5, -9), (13, -9.8), style='cap')


def tablet():
    def held():
        box(INK, -17, -2, 22, 15, 1.6)
        bomb(-17, -2, .6), lift(2)
        blob(CREAM, (-7, 8), (0, 14.5), (7, 8), (0, 1.5))                                           # an eye, struck out
        dot(PETROL, 0, 8, 2.6), dot(INK, 0, 8, 1.2), stroke('red', .7, (-4.6, 3.4), (4.6, 12.6))
    apart(held)
    person(-39, 1, RUST, INK, (4.5, -8.5), (11, -4), style='cap')


def talk():
    wall(NIGHT, LEFT, 0), wall(DUSK, 0, RIGHT), lift()
    box(PETROL, 0, -11.5, 25, 12, 1.5), box(INK, 0, -11.5, 23, 10, 1), figures(0, -11.5, 3.2, '037')
    bubble(-16, 7, 25, 18, (-34, 4.4))
    box('sage', -16, 7, 17, 13.6, 1), wires(-16, 7, 1.95, ('red', 'white', 'blue'))
    bubble(16, 7, 25, 18, (34, 4.4))
    (stroke('blue', .7, (7, 12.5), (8.6, 10.5), (9.2, 8.6)), stroke('blue', .7, (9.2, 5.6), (8.4, 3.6), (8.8, 1.5)),
     lift(1))
    for side in (-1, 1):                                                                             # a pair of cutters
        stroke(RUST, .85, (17.5, 7 - side * .9), (21, 7 - side * 3), (25.5, 7 - side * 3.6))
        cut(DUSK, [(18.5, 7 - side * 1.9), (15, 7 + side * 2.9), (10.4, 7 + side * 2.4), (14.6, 7)])
    dot(AMBER, 16, 7, .8), lift()
    person(-42, 1, RUST, INK, (5, -9), (12.5, -6), style='cap', talks=True)
    person(42, -1, 'sage', INK, (5, -9.5), (12.5, -8.5), UMBER, 'glasses', True)
    lift(1), manual(26, -11, .5)


start()
for name, draw in (('Defuser', defuser), ('Experts', experts), ('Hiding', hiding), ('Tablet', tablet), ('Talk', talk)):
    pieces, height = [], 0
    draw()
    part(name, pieces)
part('Frame', solid('phenolic', rect(WIDE / 100 + .012, TALL / 100 + .012, .003, n=1), rounded(.009, .002, steps=1),
                    [(rect(WIDE / 100 - .004, TALL / 100 - .004, n=1), None)]))
save('overview')
