"""Booklet: the manual as the squad keeps it, a few leaves in card, sewn through a cloth spine. The game prints the
cover.

The Cover turns about its origin, the fold. A Ticket is a button that is pasted onto the first page.
"""
import os, sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *

WIDE, HIGH, THICK = .170, .220, .0064
FOLD = -WIDE / 2
TAPE = .010          # how far the spine's cloth reaches onto the cover
HOLES = [-.09, -.045, 0, .045, .09]


def sheet(mat, w, h, bottom, top, x=0, y=0, turn=0, r=.003):
    return solid(mat, rect(w, h, r, n=3), [(0, bottom), (0, top)], at=(x, y, 0), rot=(0, 0, turn),
                 grid=.03, closed=True)


def stitches(mat, x, z):
    """From hole to hole, sinking in at each."""
    return [tube(mat, [(x, a + .001, z - .0005), (x + .0003, a + .006, z + .0003), (x - .0003, b - .006, z + .0003),
                           (x, b - .001, z - .0005)], .0007, sides=5, steps=2) for a, b in zip(HOLES, HOLES[1:])]


def rule(x, y, z, w, under=False):
    return solid('ink', rect(w, .0008, n=1), [(0, 0), (0, .0001)], at=(x, y, z), rot=(0, 180 * under, 0))


start()
# Much read: no two leaves lie quite alike.
leaves = [sheet('paper' if k % 2 else 'paper white', WIDE - .004, HIGH - .005, .0008 + .0008 * k, .0015 + .0008 * k,
                x=shift, turn=turn)
          for k, (shift, turn) in enumerate(((.002, .5), (.0012, -.4), (.0024, .2), (.0006, -.7), (.0014, .4)))]
part('Block', sheet('card', WIDE, HIGH, 0, .0008), leaves,
     sheet('paper', WIDE - .004, HIGH - .005, .0048, .0055, x=-.001),
     tube('enamel', [(FOLD + .0008, -HIGH / 2, .0034), (FOLD + .0008, HIGH / 2, .0034)], .0036, steps=1),
     sheet('enamel', TAPE, HIGH + .0004, -.0002, .0004, x=FOLD + TAPE / 2, r=.0005),
     stitches('leather', FOLD + .0065, .0058),
     rule(.002, .034, .0055, .135))
part('Cover', sheet('paper white', WIDE, HIGH, THICK, THICK + .0008),
     sheet('enamel', TAPE, HIGH + .0004, THICK + .0004, THICK + .0012, x=FOLD + TAPE / 2, r=.0005),
     stitches('ivory', FOLD + .0052, THICK + .0014),
     rule(.003, .046, THICK, .135, under=True), rule(.003, -.046, THICK, .135, under=True), origin=(FOLD, 0, THICK))
part('Ticket', solid('enamel', rect(.067, .100, .005), rounded(.001, .0004, steps=1), grid=.025))
bake(alone=('Cover', 'Ticket'), reach=.006, rays=16, slot=False)
save('booklet')
