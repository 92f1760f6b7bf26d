"""Slide projector with its round tray, its remote, and the screen that is pulled down before the window.

The three stand at the origin as in the room (x right, y away from the player, z up); the game puts each in its place.
"""
import os, sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *

W, D, HIGH = .23, .24, .085
SCREEN_WIDE, SCREEN_DROP = 1.04, 1.30

start()
lens = dict(at=(.055, D / 2, .048), rot=(-90, 0, 0))
slides = [solid('ivory', rect(.034, .0022, n=1), [(0, HIGH + .01), (0, HIGH + .040)],
                at=(.076 * cos(radians(a)), .076 * sin(radians(a)), 0), rot=(0, 0, a))
          for a in range(0, 360, 9) if a < 250]
part('Projector',
     solid('enamel', rect(W, D, .02), [(.006, .012), (0, .018), (0, HIGH - .008), (.002, HIGH - .002), (.008, HIGH)],
           grid=.04, closed=True),
     solid('steel', rect(W + .002, D + .002, .021), [(0, .028), (0, .032)]),
     [solid('rubber', disc(.012, x * .09, y * .095, 12), [(.002, 0), (0, .013)]) for x in (-1, 1) for y in (-1, 1)],
     solid('graphite', disc(.030), [(0, 0), (0, .02), (.004, .022), (.004, .05), (.001, .052), (.001, .066)],
           [(disc(.024), .008)], **lens),
     solid('lens', disc(.024), [(0, .055), (.01, .062)], **lens),
     solid('rubber', disc(.100, n=36), rounded(HIGH + .028, .002, HIGH), [(disc(.095, n=36), .02)]),
     solid('black', disc(.056, n=28), rounded(HIGH + .044, .004, HIGH), [(disc(.04, n=28), .01)]), slides,
     [solid('hole', rect(.005, .034, .002), [(0, 0), (0, .0006)], at=(-.085 + .011 * k, -D / 2, .056), rot=(90, 0, 0))
      for k in range(9)],
     [solid('ivory', disc(.011, n=14), rounded(.010, .003), at=(x, -D / 2, .056), rot=(90, 0, 0)) for x in (.045, .08)])
part('VentsLit', [solid('dial lit', rect(.004, .033, .002), [(0, 0), (0, .001)], at=(-.085 + .011 * k, -D / 2, .056),
                        rot=(90, 0, 0))
                  for k in range(9)])

part('Remote', solid('ivory', rect(.066, .15, .022, n=6),
                     [(.005, 0), (0, .005), (0, .020), (.003, .027), (.009, .030)], grid=.03),
     bezel('brass', .020, (0, .028, .030), .003, .002, 24),
     [solid('graphite', rect(.034, .003, .001, 0, -.022 - .009 * k), [(0, .030), (0, .0306)]) for k in range(4)],
     tube('cloth', [(0, .07, .012), (0, .11, .006), (-.03, .18, .004), (-.02, .26, .004), (-.14, .33, .004),
                    (-.30, .30, .004), (-.46, .37, .006), (-.54, .38, .03)], .0035, 6, 4))
part('NextButton', solid('red', disc(.0185, 0, .028), rounded(.040, .003, .026)),
     solid('chalk', poly((-.006, .019), (.010, .028), (-.006, .037)), [(0, .040), (0, .0403)]), origin=(0, .028, .030))

part('Screen', solid('bone', rect(SCREEN_WIDE, SCREEN_DROP, n=1), [(0, 0), (0, .001)], at=(0, 0, -SCREEN_DROP / 2),
                     rot=(90, 0, 0), grid=.08),
     [solid('ink', rect(.03, SCREEN_DROP, n=1), [(0, 0), (0, .002)],
            at=(x * (SCREEN_WIDE / 2 - .015), 0, -SCREEN_DROP / 2), rot=(90, 0, 0))
      for x in (-1, 1)],
     [tube(mat, [(-SCREEN_WIDE / 2 - .02, 0, z), (SCREEN_WIDE / 2 + .02, 0, z)], r, 12, 1)
      for mat, z, r in (('enamel dark', 0, .035), ('black', -SCREEN_DROP, .011))],
     tube('brass', [(.018 * sin(a), -.012, -SCREEN_DROP - .026 + .018 * cos(a))
                    for a in (pi / 6 * k for k in range(13))], .002, 6, 1))
bake(alone=['Projector', 'Remote', 'NextButton', 'Screen', 'VentsLit'], slot=False, reach=.03, rays=24)
save('projector')
