"""The mission binder: oxblood cloth over boards, brass rings and corners, a label in a holder, and forms on cream
paper. It is built lying open. Spine and Cover each turn a right angle about their origin to close it, and the sheets
slide in. What lies beside it, the game puts on the pages: a tick, strokes of black ink, a button, a print's clip, a
seal, the ring of a cup, the turning leaf."""
import os, random, sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *

WIDE, HIGH, BOARD, SPINE = .24, .30, .004, .038
HINGE = -WIDE / 2                     # between the back board and the spine
MIDDLE = HINGE - SPINE / 2            # of the open binder
FOLD = HINGE - SPINE                  # between the spine and the cover
COVER = FOLD - WIDE / 2               # the cover's middle
SHEET, SHEET_HIGH, GUTTER = .233, .28, .004
PAGE, BACK_PAGE = .020, .014          # how high the two top sheets lie
RINGS, RING = (-.095, 0, .095), .013
random.seed(5)


def board(x, outer):
    """With its endpaper, and brass on the two corners of its outer side (1 right, -1 left)."""
    made = [solid('oxblood', rect(WIDE, HIGH, .004), [(.001, 0), (0, .001), (0, BOARD - .001), (.001, BOARD)],
                  at=(x, 0, 0), closed=True, grid=.04),
            solid('endpaper', rect(WIDE - .016, HIGH - .016, .002, n=2), [(0, 0), (0, .0003)], at=(x, 0, BOARD),
                  grid=.028)]
    for up in (-1, 1):
        w, h, arm = WIDE / 2 + .0006, HIGH / 2 + .0006, .030
        points = [(w - arm, h), (w - arm, h - .004), (w - .012, h - .012), (w - .004, h - arm), (w, h - arm),
                  (w, h - .003), (w - .003, h)]
        points = [(px * outer, py * up) for px, py in points][::outer * up]
        made.append(solid('brass', poly(*points), [(.0005, -.0007), (0, 0), (0, BOARD), (.0005, BOARD + .0008)],
                          at=(x, 0, 0), closed=True))
    return made


def roll(x):
    """The cloth of a hinge."""
    return solid('oxblood dark', disc(BOARD, n=12),
                 [(.001, -HIGH / 2), (0, .001 - HIGH / 2), (0, HIGH / 2 - .001), (.001, HIGH / 2)],
                 at=(x, 0, BOARD), rot=(90, 0, 0), closed=True)


def sheets(side, top, layers):
    """A pile on one side of the rings (1 right, -1 left), none of it quite straight but the top sheet."""
    x, step = MIDDLE + side * (GUTTER + SHEET / 2), (top - BOARD) / layers
    hole = -side * (SHEET / 2 + GUTTER - RING)
    made = [solid('paper' if k % 2 else 'paper white', rect(SHEET - .002, SHEET_HIGH, .003, n=2),
                  [(.001, 0), (0, step * .5), (0, step * .8)],
                  at=(x + side * (.0012 + .0006 * (layers - k)), random.uniform(-.001, .001), BOARD + step * k),
                  rot=(0, 0, random.uniform(-.5, .5)))
            for k in range(layers - 1)]
    return made + [solid('paper', rect(SHEET, SHEET_HIGH, .003, n=2), [(0, top - step), (0, top)],
                         at=(x, 0, 0), grid=.02),
                   [[solid('card', disc(.0062, n=16), [(0, 0), (0, .0002)], at=(x + hole, y, top)),
                     solid('hole', disc(.0034, n=12), [(0, 0), (0, .0004)], at=(x + hole, y, top))]
                    for y in RINGS]]


def outside(mat, outline, profile, holes=(), y=0):
    """On the outer side of the cover, which looks down while the binder is open."""
    return solid(mat, outline, profile, holes, at=(COVER, y, 0), rot=(0, 180, 0))


def line(mat, outline, width, **place):
    """A flat line along an outline."""
    mesh = bmesh.new()
    outer, inner = ([mesh.verts.new((*p, 0)) for p in outline(inset)] for inset in (0, width))
    for i in range(len(outer)):
        mesh.faces.new((outer[i - 1], outer[i], inner[i], inner[i - 1]))
    return keep(mesh, mat, **place)


def stroke(mat, path, widths, z=0):
    """A flat stroke of a pen through (x, y) points, with a width at each."""
    mesh, pairs = bmesh.new(), []
    for i, (here, width) in enumerate(zip(path, widths)):
        along = (Vector(path[min(i + 1, len(path) - 1)]) - Vector(path[max(i - 1, 0)])).normalized()
        pairs.append([mesh.verts.new((here[0] - along.y * s * width / 2, here[1] + along.x * s * width / 2, z))
                      for s in (-1, 1)])
    for a, b in zip(pairs, pairs[1:]):
        mesh.faces.new((a[0], b[0], b[1], a[1]))
    return keep(mesh, mat)


def spare(mat, wide, at, turn):
    """An empty form with its ruled lines, and the shade that it throws."""
    place = dict(at=at, rot=(0, 0, turn))
    return [solid('oxblood dark', rect(wide, .11, .002, .0007, -.0002, n=2), [(0, .0001)], **place),
            solid(mat, rect(wide, .11, .002, n=2), [(0, .0003)], **place),
            [solid('cloth' if k else 'oxblood', rect(wide - .018, .0005 if k else .0014, 0, 0, .040 - .0105 * k, n=1),
                   [(0, .0005)], **place)
             for k in range(6)]]


def stitches(corners, at):
    """A seam round an outline."""
    made = []
    for a, b in zip(map(Vector, corners), map(Vector, corners[1:] + corners[:1])):
        count = round((b - a).length / .007)
        made += [stroke('leather', [a.lerp(b, (k + t) / count) + Vector(at[:2]) for t in (.2, .8)], [.0009] * 2, at[2])
                 for k in range(count)]
    return made


def blackout():
    """One unit long: two passes of a broad pen, ragged at their ends."""
    made = []
    for y in (-.0026, .0026):
        left, right, tilt, phase = (-.5 - random.uniform(.005, .03), .5 + random.uniform(.005, .04),
                                    random.uniform(-.0016, .0016), random.uniform(0, 6))
        shares = [0, .008] + [k / 12 for k in range(1, 12)] + [.99, 1]
        mesh, pairs = bmesh.new(), []
        for t in shares:
            half = (.0018 if t in (0, 1) else .0033) + random.uniform(-.0002, .0002)
            middle = y + tilt * (t - .5) + .0003 * sin(7 * t + phase)
            pairs.append([mesh.verts.new((left + (right - left) * t + s * .004, middle + s * half, 0))
                          for s in (-1, 1)])
        for a, b in zip(pairs, pairs[1:]):
            mesh.faces.new((a[0], b[0], b[1], a[1]))
        made.append(keep(mesh, 'marker ink'))
    return made


def leaf():
    """A sheet in flight, from the rings along x. Scaling its height flattens it."""
    mesh, columns = bmesh.new(), []
    for t in (k / 12 for k in range(13)):
        columns.append([mesh.verts.new((GUTTER + SHEET * t, SHEET_HIGH * s / 2, -.1 * t * t * (1 + .22 * s)))
                        for s in (-1, -.33, .33, 1)])
    for a, b in zip(columns, columns[1:]):
        for k in range(3):
            mesh.faces.new((a[k], b[k], b[k + 1], a[k + 1]))
    return keep(mesh, 'paper')


start()
part('Back', board(0, 1), roll(HINGE))
part('Sheets', sheets(1, PAGE, 6),
     # Slips of paper that peep out between the sheets. Coloured or even, they would look like tabs to press.
     [solid(mat, rect(.03, high, 0, n=1), [(0, 0), (0, .0002)],
            at=(MIDDLE + GUTTER + SHEET - .015 + out, y, PAGE - .003 - .002 * k), rot=(0, 0, turn), closed=True)
      for k, (mat, high, y, out, turn) in
      enumerate((('paper', .026, .100, .0068, -3), ('paper', .071, .041, .0040, 1.2),
                 ('paper white', .018, -.031, .0074, 4), ('paper', .052, -.092, .0046, -1.6)))])

spine = part('Spine', solid('oxblood', rect(SPINE, HIGH, .001, n=1), [(0, 0), (0, BOARD)], at=(MIDDLE, 0, 0),
                            closed=True, grid=.04),
             roll(FOLD),
             solid('brass', rect(.022, .262, .008), [(0, 0), (0, .002), (.003, .0048), (.007, .006)],
                   at=(MIDDLE, 0, BOARD)),
             [tube('brass', [(MIDDLE + RING * cos(a), y, BOARD + .015 + RING * sin(a))
                             for a in (radians(-60 + 30 * k) for k in range(11))], .0019, 8, 2, False)
              for y in RINGS],
             [[dome('steel', .003, .0016, (MIDDLE, y * .118, BOARD + .006), n=10, rings=2),
               solid('brass', rect(.012, .016, .005), rounded(.0016, .0006), at=(MIDDLE, y * .136, BOARD + .006),
                     rot=(y * 18, 0, 0), closed=True),
               solid('brass', disc(.004, n=12), rounded(.0012, .0008), at=(MIDDLE, y * .118, 0), rot=(0, 180, 0))]
              for y in (-1, 1)],
             origin=(HINGE, 0, BOARD))

LABEL, POCKET = .052, ((-.112, -.142), (.112, -.142), (.112, -.072), (-.06, -.046), (-.112, -.046))
cover = part('Cover', board(COVER, -1),
             line('oxblood dark', rect(.206, .266, .004), .0022, at=(COVER, 0, -.0002), rot=(0, 180, 0)),
             line('gilt', rect(.196, .256, .003), .0014, at=(COVER, 0, -.0002), rot=(0, 180, 0)),
             outside('brass', rect(.176, .076, .005), rounded(.0022, .0009), [(rect(.160, .062, .002), None)], LABEL),
             outside('paper white', rect(.164, .066), [(0, 0), (0, .0008)], y=LABEL),
             [solid('brass', disc(.0058, x * .088, 0, n=12), rounded(.003, .0016), at=(COVER, LABEL, 0),
                    rot=(0, 180, 0))
              for x in (-1, 1)],
             line('gilt', disc(.036, n=40), .0016, at=(COVER, -.058, -.0002), rot=(0, 180, 0)),
             line('gilt', disc(.032, n=40), .0006, at=(COVER, -.058, -.0002), rot=(0, 180, 0)),
             text('⚓', .046, 'gilt', (COVER, -.058, -.0001), 'glyphs', rot=(0, 180, 0)),
             # Inside: a bookplate, and a pocket with spare forms.
             solid('paper', rect(.150, .076, .002, n=2), [(0, 0), (0, .0003)], at=(COVER, .074, BOARD + .0003)),
             line('oxblood', rect(.142, .068, .001, n=1), .0009, at=(COVER, .074, BOARD + .0008)),
             spare('card', .150, (COVER - .018, -.050, BOARD + .0004), 5),
             spare('paper', .120, (COVER + .030, -.068, BOARD + .0011), -4),
             solid('oxblood', poly(*POCKET), rounded(.0028, .0008), at=(COVER, 0, BOARD), grid=.04),
             stitches(poly(*POCKET)(.005), (COVER, 0, BOARD + .003)),
             origin=(FOLD, 0, BOARD), parent=spine)
anchor('LabelText', (COVER, LABEL, -.0011), (0, 180, 0), parent=cover)
anchor('PlateText', (COVER, .074, BOARD + .0009), parent=cover)
part('BackSheets', sheets(-1, BACK_PAGE, 3), origin=(MIDDLE - GUTTER - SHEET / 2, 0, BACK_PAGE), parent=cover)
bake(alone=('BackSheets',), reach=.02, slot=False)
save('binder')

start()
part('Tick', stroke('pencil', [(-.0075, .0008), (-.0055, -.0012), (-.0034, -.0042), (-.0022, -.0064)],
                    [.0009, .0019, .0023, .002]),
     stroke('pencil', [(-.0028, -.0066), (-.0006, -.0016), (.0026, .0032), (.0062, .0072), (.0092, .0096)],
            [.0021, .0025, .0021, .0014, .0004]))
for k in range(4):
    part(f'Strip{k}', blackout())
part('Button', line('oxblood', rect(.094, .026, .004), .0009))
part('FilledButton', solid('oxblood', rect(.094, .026, .004), [(0, 0)]))
part('Clip', tube('steel', [(.0022, .004, .001), (.0022, -.009, .001), (0, -.0115, .001), (-.0022, -.009, .001),
                            (-.0024, .010, .001), (.0006, .0135, .001), (.004, .010, .001), (.004, -.012, .001),
                            (0, -.0165, .001), (-.004, -.012, .001), (-.004, .006, .001)], .0005, 5, 3))
part('Seal', line('cloth', disc(.030, n=40), .0014), line('cloth', disc(.0265, n=40), .0005),
     text('⚓', .038, 'cloth', font='glyphs'))
part('CupRing',
     [stroke('leather', [(r * cos(radians(a)), r * sin(radians(a))) for a in range(first, last, 6)],
             [.0003 + width * sin(pi * (a - first) / (last - first)) * random.uniform(.8, 1.1)
              for a in range(first, last, 6)])
      for r, first, last, width in ((.036, -40, 170, .0034), (.0362, 185, 310, .0016), (.032, 20, 110, .0009))])
part('Leaf', leaf())
save('binder_marks')
