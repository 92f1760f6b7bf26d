"""Catalogue: a fat mail-order list in a rust wrapper, with a cog on its cover and a pencil on a string. The game prints
the words.

The Cover turns about its origin, the fold. A Coupon is an order slip: a button.
"""
import os, sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *

WIDE, HIGH, THICK = .160, .220, .015
FOLD = -WIDE / 2


def sheet(mat, w, h, bottom, top, x=0, y=0, turn=0):
    return solid(mat, rect(w, h, .002, n=2), [(0, bottom), (0, top)], at=(x, y, 0), rot=(0, 0, turn),
                 grid=.04, closed=True)


def printed(mat, outline, z, x=0, y=0, under=False):
    return solid(mat, outline, [(0, .0001)], at=(x, y, z), rot=(0, 180 * under, 0))


def cog(mat, r, teeth, x, y, z):
    tooth = ((.76, -.30), (1, -.17), (1, .17), (.76, .30))
    corners = [(r * reach * cos(2 * pi * (k + along) / teeth), r * reach * sin(2 * pi * (k + along) / teeth))
               for k in range(teeth) for reach, along in tooth]
    return [printed(mat, poly(*corners), z, x, y), printed('gouache rust', disc(r * .33, n=18), z + .0001, x, y)]


def pencil():
    """It lies along the open edge; its string is knotted round the rubber's ferrule and goes to the head of the
    spine."""
    x, z = WIDE / 2 + .008, .0042

    def along(mat, n, profile):
        return solid(mat, disc(.004, n=n), profile, at=(x, .075, z), rot=(90, 0, 1.5), closed=True)
    return [along('yellow', 6, [(0, .018), (0, .135)]), along('paper', 6, [(0, .135), (.0029, .150)]),
            along('ink', 6, [(.0029, .150), (.0038, .155)]),
            along('brass', 10, [(0, .008), (0, .018)]),
            along('gouache skin', 10, [(.001, 0), (.0002, .002), (.0002, .008)]),
            tube('ivory', [(x, .063, z + .004), (x + .006, .080, .002), (x + .002, .108, .001), (.050, .119, .001),
                           (.005, .114, .001), (-.040, .120, .001), (FOLD + .004, .116, .003),
                           (FOLD + .003, .108, .008)], .0008, 5, 3)]


start()
quires = [sheet(mat, WIDE - .004, HIGH - .004, .001 + .0021 * k, .003 + .0021 * k,
                x=.0006 * (k % 3), turn=.25 * (k % 2))
          for k, mat in enumerate(('paper', 'paper white', 'card', 'paper', 'paper white', 'paper'))]
part('Block', sheet('gouache rust', WIDE, HIGH, 0, .001), quires,
     sheet('paper', WIDE - .004, HIGH - .004, .0135, .0141), pencil(),
     solid('gouache rust', rect(.004, HIGH, .001, FOLD + .001, 0, 1), [(0, 0), (0, THICK)]),
     printed('ink', rect(.132, .0008, n=1), .0141, .002, .068))
top = THICK + .001
part('Cover', sheet('gouache rust', WIDE, HIGH, THICK, top),
     printed('paper white', rect(.144, .058, .004), top, .002, .062),
     cog('gouache amber', .038, 10, -.016, -.022, top), cog('paper white', .024, 7, .037, -.046, top),
     printed('paper', rect(WIDE - .006, HIGH - .006, n=1), THICK - .0001, .002, under=True),
     printed('ink', rect(.132, .0008, n=1), THICK - .0003, .002, .068, under=True), origin=(FOLD, 0, THICK))
dashes = [printed('paper', rect(.005, .0007, n=1), .001, -.056 + .008 * k, side * .0205)
          for k in range(15) for side in (-1, 1)]
part('Coupon', solid('gouache rust', rect(.126, .048, .003, n=2), rounded(.001, .0004, steps=1), grid=.04), dashes)
bake(alone=('Cover', 'Coupon'), reach=.006, rays=16, slot=False)
save('catalogue')
