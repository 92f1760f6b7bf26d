"""Practice case: the real case's little brother, with two slots on either side and no fixtures. It has been dropped
often."""
import os, sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *

WIDE, HIGH, WAIST = .500, .280, .014
SLOTS = (-PITCH / 2, PITCH / 2)
FACE = FLOOR + RIM
CORNERS = [(x * (WIDE / 2 - .019), y * (HIGH / 2 - .019)) for x in (-1, 1) for y in (-1, 1)]


def face():
    lip = FLOOR - .004
    frame = solid('enamel', rect(WIDE, HIGH, .034, n=6),
                  [(.040, lip), (.002, lip), (0, lip + .002), *rounded(FACE, .004, lip + .004, 3)[1:]],
                  [(rect(OPENING, r=.010, x=x), None) for x in SLOTS], grid=.055)
    backings = [solid('graphite', rect(OPENING + .006, x=x), [(0, FLOOR - .002), (0, FLOOR)]) for x in SLOTS]
    rivets = [screw((0, s * (HIGH / 2 - .019), FACE), .0046, 'steel', 50 * s) for s in (-1, 1)]
    return [frame, backings, rivets, [nut((x, y, FACE), .0115, 'brass') for x, y in CORNERS]]


def waist():
    """Slatted with wood, where the real one carries its fixtures."""
    body = solid('enamel dark', rect(WIDE - 2 * WAIST, HIGH - 2 * WAIST, .050, n=8), [(0, -FLOOR), (0, FLOOR)],
                 cap=False)
    rods = [tube('steel', [(x, y, -FLOOR), (x, y, FLOOR)], .0055, 10, 1) for x, y in CORNERS]
    slats = [solid('wood', rect(.340, .030, .004, y=z), rounded(.007), at=(0, WAIST - HIGH / 2, 0),
                   rot=(90, 0, 0), grid=.06)
             for z in (-.038, 0, .038)]
    slats += [solid('wood', rect(.030, .140, .004, x=z), rounded(.007),
                    at=(s * (WIDE / 2 - WAIST), 0, 0), rot=(0, 90 * s, 0))
              for s in (-1, 1) for z in (-.038, 0, .038)]
    return [body, rods, slats]


def strap():
    y = HIGH / 2 - WAIST
    return [tube('leather', [(-.075, y, 0), (-.055, y + .016, 0), (0, y + .024, 0), (.055, y + .016, 0), (.075, y, 0)],
                 .007, 10, 4),
            [solid('brass', rect(.030, .036, .006, s * .076, 0), rounded(.005), at=(0, y, 0), rot=(-90, 0, 0))
             for s in (-1, 1)]]


start()
part('Rear', face()).data.transform(Matrix.Rotation(pi, 4, 'Y'))
part('Front', face())
part('Waist', waist(), strap())
bake(slot=False, small=.025)
save('practice_case')
