"""The dossier: a buff folder with a cloth spine and a string tie, and in it one sheet that the game types on.

It is built lying open, the cover to the left, and its origin is the middle of the back board's underside.
"""
import os, sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *

WIDE, HIGH, BOARD = .236, .284, .0012
SHEET = .004                        # the top of the sheet that is typed on
HINGE = (-WIDE / 2, 0, .0068)
INSIDE, OUTSIDE = HINGE[2] + BOARD / 2, HINGE[2] - BOARD / 2


def flat(mat, outline, z, **more):
    return solid(mat, outline, [(0, 0), (0, .0001)], at=more.pop('at', (0, 0)) + (z,), **more)


def ring(mat, r, width, z, x, y, n=28):
    """A printed circle."""
    return solid(mat, disc(r, x, y, n), [(0, z), (width, z)], cap=False)


def frame(mat, w, h, width, z, x=0, y=0, **more):
    return solid(mat, rect(w, h, .002, x, y, n=2), [(0, z), (width, z)], cap=False, **more)


def outside(*pieces):
    """Pieces that were built on the closed cover, z from its face, go to its underside as it lies open."""
    for piece in spread(pieces):
        piece.data.transform(Matrix.Translation((-WIDE, 0, OUTSIDE)) @ Matrix.Rotation(pi, 4, 'Y'))
    return list(pieces)


def washer(x, y):
    """A fibre button on a brass eyelet, with room for string under it."""
    return [solid('dossier cloth', disc(.0135, x, y), rounded(.0036, .0005, .0024), closed=True),
            solid('brass', disc(.0048, x, y, 14), rounded(.0046, .0008), [(disc(.0022, x, y, 14), .001)])]


def fastener(x, y):
    return dome('brass', .0042, .0016, (x, y, SHEET), n=14, rings=3)


def paper_clip(x, y, z, turn):
    path = [(-.0025, .004), (-.0025, -.016), (0, -.0195), (.0025, -.016), (.0028, .006), (0, .0105), (-.0042, .0075),
            (-.0045, -.020), (0, -.026), (.0045, -.020), (.0046, -.002)]
    clip = tube('steel', [(px, py, 0) for px, py in path], .00055, sides=5, steps=3)
    clip.data.transform(Matrix.Translation((x, y, z)) @ Matrix.Rotation(radians(turn), 4, 'Z'))
    return clip


start()
top = HIGH / 2
part('Back', solid('card', rect(WIDE, HIGH, .005), rounded(BOARD, .0004, steps=1), grid=.04, closed=True),
     solid('card', poly((.018, top - .002), (.104, top - .002), (.098, top + .012), (.094, top + .014),
                        (.028, top + .014), (.024, top + .012)),
           rounded(BOARD - .0001, .0004, steps=1), closed=True),
     flat('dossier cloth', rect(.056, .006, .001, .061, top + .0065, n=1), BOARD),
     solid('paper', rect(.216, .266), [(0, BOARD), (0, .0022)], at=(.006, -.003, 0), rot=(0, 0, -1.6), grid=.06),
     solid('paper', rect(.216, .266), [(0, .0022), (0, .0030)], at=(.004, .002, 0), rot=(0, 0, 1.1), grid=.06),
     tube('dossier cloth', [(-WIDE / 2 + .0010, y, .0040) for y in (-top, top)], .0040, steps=1),
     flat('dossier cloth', rect(.010, HIGH, 0, -WIDE / 2 + .005, n=1), BOARD, grid=.06),
     fastener(-.100, .123), fastener(.102, .123))
part('Sheet', solid('paper white', poly((-.109, -.133), (.099, -.133), (.111, -.121), (.111, .133), (-.109, .133)),
                    [(0, .003), (0, SHEET)], grid=.028),
     solid('paper', poly((.099, -.133), (.111, -.121), (.0995, -.1205)), [(0, SHEET), (0, SHEET + .0004)]))

# The string runs in an eight round both buttons, and from the lower one over the edge.
UPPER, LOWER = (.082, -.040), (.082, -.092)
eight = [(UPPER[0] + dx, UPPER[1] + dy, z) for dx, dy, z in
         ((0, -.004, .001), (-.008, .001, .001), (0, .008, .001), (.008, 0, .001), (.002, -.024, .0012),
          (-.008, -.050, .001), (0, -.061, .001), (.009, -.052, .001), (.001, -.028, .0030), (-.0105, -.002, .0012),
          (0, .010, .001), (.0105, -.002, .001), (.007, -.024, .001), (-.001, -.046, .001), (-.012, -.066, .001),
          (-.030, -.078, .001), (-.052, -.074, .001), (-.066, -.082, .001))]
cover = part('Cover',
             solid('card', rect(WIDE, HIGH, .005, -WIDE), rounded(INSIDE, .0004, OUTSIDE, steps=1),
                   grid=.04, closed=True),
             flat('dossier cloth', rect(.012, HIGH, 0, -WIDE / 2 - .006, n=1), INSIDE, grid=.06),
             flat('paper', rect(.106, .094, .002, n=1), INSIDE + .0002, at=(-.194, -.076), rot=(0, 0, 3), grid=.04),
             flat('dossier cloth', rect(.106, .0010, 0, 0, .022, n=1), INSIDE + .0003, at=(-.194, -.076),
                  rot=(0, 0, 3)),
             paper_clip(-.156, -.1350, INSIDE + .0010, 184),
             ring('dossier stain', .036, .0022, INSIDE + .0002, -.200, .052),
             ring('dossier stain', .035, .0010, INSIDE + .0003, -.191, .044),
             outside(flat('dossier cloth', rect(.020, HIGH, 0, -WIDE / 2 + .010, n=1), 0, grid=.06),
                     frame('dossier stain', .196, .262, .0034, .0002, .009),
                     flat('paper white', rect(.172, .074, .003, .009, .040, n=2), .0002, grid=.04),
                     frame('dossier cloth', .165, .067, .0024, .0005, .009, .040),
                     frame('dossier cloth', .116, .034, .0018, .0003, rot=(0, 0, 9), at=(-.011, -.056, 0)),
                     washer(*UPPER), washer(*LOWER), tube('ivory', eight, .0011, sides=6, steps=4)),
             origin=HINGE)

# One stroke of a marker, 1 wide: the game stretches it under the chosen line.
part('Marker', solid('dossier marker', poly((-.5, -.0082), (-.2, -.0077), (.15, -.0080), (.485, -.0072), (.5, .0084),
                                            (.2, .0078), (-.15, .0081), (-.485, .0074)),
                     [(0, .2), (0, .20001)]),
     origin=(0, 0, .2))
bake(alone=('Marker',), reach=.008, slot=False)
save('dossier')
