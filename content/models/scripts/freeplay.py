"""Freeplay device: a petrol field case with two latches, the bomb's little brother. Under its lid a bomb is dialled.

Lies on its back, latches towards the player; the origin is the middle of its underside.
"""
import os, sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *
from panel import key

W, H, R = .380, .226, .016
# where lid and base meet; the top of the lid. The panel lies at TOP, like a module's plate
SEAM, HIGH = .050, .078
ROWS = dict(zip(('Time', 'Modules', 'Needy', 'Hardcore'), (.079, .041, .003, -.035)))
START, LEFT, MIDDLE, RIGHT = -.076, -.072, -.020, .032
GAUGE, PIVOT, SWEEP = .117, .030, 42  # the gauge's x, its needle's y, and how far that swings to either side


def flat(mat, outline, z, thick=.0003):
    return solid(mat, outline, [(0, z), (0, z + thick)])


def corners(low, high):
    return [solid('steel', rect(.036, r=R + .001, x=x * (W / 2 - .0168), y=y * (H / 2 - .0168)),
                  [(.003, low), (0, low + .003), (0, high - .004), (.0015, high - .001), (.005, high)])
            for x in (-1, 1) for y in (-1, 1)]


def band(low, high):
    return solid('steel', rect(W + .003, H + .003, R + .001),
                 [(.001, low), (0, low + .001), (0, high - .0006), (.0006, high)],
                 [(rect(W - .012, H - .012, R - .006), None)])


def window(x, y, w, h, glass='display'):
    return [solid('rubber', rect(w + .007, h + .007, .004, x, y), rounded(TOP + .004, .0012, TOP),
                  [(rect(w, h, .002, x, y), .003)]),
            solid(glass, rect(w, h, .002, x, y), [(0, TOP), (0, TOP + .0014)], grid=.03)]


def socket(x, y, w, h):
    return solid('rubber', rect(w + .005, h + .005, .0065, x, y), rounded(TOP + .001, .0006, TOP, 1))


def on_dial(angle, r):
    return GAUGE + r * sin(radians(angle)), PIVOT + r * cos(radians(angle))


def arc(first, last, inner, outer):
    angles = [first + (last - first) * k / 8 for k in range(9)]
    return poly(*[on_dial(a, inner) for a in angles], *[on_dial(a, outer) for a in reversed(angles)])


start()
front = -H / 2
handle = [tube('leather', [(-.048, front - .012, .026), (-.036, front - .026, .022), (0, front - .030, .020),
                           (.036, front - .026, .022), (.048, front - .012, .026)], .0068, 8, 3),
          [solid('brass', rect(.018, .022, .004), rounded(.013, .004), at=(x * .050, front, .027), rot=(90, 0, 0))
           for x in (-1, 1)]]
part('Base', solid('enamel', rect(W, H, R), [(.006, .001), (.001, .004), (0, .008), (0, SEAM - .004)],
                   cap=False, closed=True),
     band(TOP, SEAM), corners(0, .020), handle,
     [hinge((x * .11, H / 2 + .003, SEAM), .06) for x in (-1, 1)],
     [solid('brass', rect(.036, .018, .004), rounded(.004, .0015), at=(x * .115, front, .024), rot=(90, 0, 0))
      for x in (-1, 1)])
for name, x in (('LeftLatch', -.115), ('RightLatch', .115)):
    part(name, solid('brass', rect(.026, .044, .006), rounded(.005, .002), [(rect(.014, .010, .003, 0, .011), .004)],
                     at=(x, front - .0035, .047), rot=(90, 0, 0), closed=True),
         hinge((x, front - .006, .027), .030, .003, 'brass', 3), origin=(x, front - .006, .027))

shell = solid('enamel', rect(W, H, R),
              [(0, SEAM + .004), (0, HIGH - .008), (.002, HIGH - .003), (.008, HIGH)], grid=.04)
ribs = [solid('enamel', rect(.013, H - .05, .006, x * u), [(0, HIGH), (.002, HIGH + .0025), (.005, HIGH + .003)])
        for x in (-1, 1) for u in (.128, .150)]
nameplate = [solid('brass', rect(.216, .078, .007), rounded(HIGH + .003, .0012, HIGH),
                   [(rect(.196, .064, .004), .002)]),
             solid('ivory', rect(.196, .064, .004), [(0, HIGH), (0, HIGH + .0016)], grid=.05),
             [screw((x * .103, 0, HIGH + .003), .003, 'brass', 50 * x) for x in (-1, 1)]]
# Its inside is built as it is seen, and then turned over.
inside = [solid('curtain', rect(W - .010, H - .010, R - .005), [(0, 0), (0, .001), (.012, .003)], grid=.045),
          solid('steel', rect(W + .003, H + .003, R + .001), [(0, .010), (0, .0175), (.0006, .018)],
                [(rect(W - .012, H - .012, R - .006), None)]),
          solid('enamel dark', rect(W - .008, H - .008, R - .004), [(0, 0), (0, .012)],
                [(rect(W - .013, H - .013, R - .006), None)]),
          tube('phenolic', [(.05, -.082, .009), (.135, -.082, .009)], .0075, 10, 1),
          tube('steel', [(-.06, -.082, .008), (.05, -.082, .009)], .0026, 6, 1),
          [solid('leather', rect(.016, .034, .003, x, -.082), rounded(top, .004))
           for x, top in ((-.02, .0125), (.09, .0178))],
          tube('cloth', [(-.10 + (.036 + .0012 * k / 4) * cos(k * pi / 6),
                          .015 + (.036 + .0012 * k / 4) * sin(k * pi / 6), .006 + .002 * (k % 3))
                         for k in range(40)], .0028, 5, 1),
          solid('leather', rect(.15, .09, .008, .07, .03), rounded(.009, .004))]
for piece in spread(inside):
    piece.data.transform(Matrix.Translation((0, 0, SEAM + .0182)) @ Matrix.Rotation(pi, 4, 'X'))
lid = part('Lid', shell, ribs, nameplate, inside,
           [solid('steel', rect(.036, r=R + .001, x=x * (W / 2 - .0168), y=y * (H / 2 - .0168)),
                  [(0, HIGH - .009), (0, HIGH - .003), (.0015, HIGH), (.005, HIGH + .001)])
            for x in (-1, 1) for y in (-1, 1)],
           origin=(0, H / 2 + .003, SEAM))
anchor('NameText', (0, 0, HIGH + .002), parent=lid, size=.025, width=.184, font='sans', mat='ink')

contents = anchor('Contents')
panel = [solid('bone', rect(W - .012, H - .012, R - .006), [(0, TOP - .002), (0, TOP)], grid=.016),
         [screw((x * (W / 2 - .013), y * (H / 2 - .013), TOP), .0032, turn=37 * x + 71 * y)
          for x in (-1, 1) for y in (-1, 1)],
         [flat('sage', rect(.222, .0007, x=-.061, y=y - .019, n=1), TOP, .0001) for y in list(ROWS.values())[1::2]]]
for name, y in ROWS.items():
    panel.append(bezel('brass', .0036, (-.167, y, TOP), .0014, .002, 14))
    for state, mat in (('Off', 'lens'), ('On', 'lit green')):
        part(name + state, dome(mat, .0036, .0036, (-.167, y, TOP), 12, 3), parent=contents)
    anchor(name + 'Label', (-.125, y, TOP + .0002), parent=contents, size=.0082, width=.068, font='narrow', mat='ink')
for name, ghost in (('Time', '88:88'), ('Modules', '88')):
    y = ROWS[name]
    for way, x in (('Down', LEFT), ('Up', RIGHT)):
        panel.append(socket(x, y, .027, .027))
        a, b = .0062, .0014
        cross = poly((b, -b), (a, -b), (a, b), (b, b), (b, a), (-b, a), (-b, b), (-a, b), (-a, -b), (-b, -b), (-b, -a),
                     (b, -a))
        key(name + way, x, y, .027, .027, high=.010, mark=cross if way == 'Up' else rect(2 * a, 2 * b, n=1),
            parent=contents)
    panel += [window(MIDDLE, y, .060, .024), text(ghost, .0155, 'segment', (MIDDLE, y, TOP + .0015), 'digits', fine=1)]
    anchor(name + 'Text', (MIDDLE, y, TOP + .002), parent=contents, size=.0155, font='digits', mat='lit yellow')
for name in ('Needy', 'Hardcore'):
    x, y = LEFT + .008, ROWS[name]
    panel += [solid('rubber', rect(.046, .027, .0135, x, y, 6), rounded(TOP + .0015, .001, TOP, 1)),
              nut((x, y, TOP + .001), .0075), window(.008, y, .070, .019)]
    part(name + 'Toggle', solid('steel', disc(.0034, x, y, 10), [(0, TOP + .002), (.0006, TOP + .014)]),
         solid('ivory', disc(.0058, x, y, 14),
               [(.0028, TOP + .012), (.0008, TOP + .018), (0, TOP + .025), (.0012, TOP + .0285), (.0036, TOP + .030)]),
         origin=(x, y, TOP + .003), parent=contents)
    anchor(name + 'Text', (.008, y, TOP + .002), parent=contents, size=.0095, width=.064, font='sans', mat='lit yellow')

panel.append(socket(-.105, START, .118, .029))
cap = key('Start', -.105, START, .118, .029, high=.011, word=.013, parent=contents)
cap.data.materials[0] = material('red')
bpy.data.objects['StartText']['mat'] = 'chalk'
panel.append(bezel('steel', .0078, (-.024, START, TOP), .003, .003))
part('ModsOnly', solid('brass', disc(.0076, -.024, START, 16), rounded(TOP + .003, .001, TOP)),
     solid('brass', rect(.0036, .021, .0016, -.024, START), rounded(TOP + .014, .0016, TOP + .003)),
     origin=(-.024, START, TOP), parent=contents)
anchor('ModsOnlyLabel', (.020, START, TOP + .0002), parent=contents, size=.0075, font='narrow', mat='ink')

ticks = [flat('ink', poly(on_dial(a - .6, r), on_dial(a + .6, r), on_dial(a + .55, .059), on_dial(a - .55, .059)),
              TOP + .0019)
         for a, r in ((SWEEP * (k / 5 - 1), .047 if k % 5 == 0 else .052) for k in range(11))]
panel += [solid('rubber', rect(.116, .078, .008, GAUGE, .059), rounded(TOP + .007, .002, TOP),
                [(rect(.106, .057, .005, GAUGE, .0645), .006)]),
          solid('ivory', rect(.106, .057, .005, GAUGE, .0645), [(0, TOP), (0, TOP + .0014)], grid=.02),
          flat('sage', arc(-SWEEP, SWEEP / 5, .053, .058), TOP + .0014),
          flat('red', arc(SWEEP / 5, SWEEP, .053, .058), TOP + .0014), ticks,
          bezel('brass', .0042, (GAUGE + .042, .0455, TOP + .0014), .0014, .002, 14),
          window(GAUGE, -.041, .109, .105, 'screen'),
          [screw((GAUGE + x * .052, .028, TOP + .007), .0022) for x in (-1, 1)]]
part('Needle', flat('ink', poly((GAUGE - .0013, PIVOT), (GAUGE + .0013, PIVOT), (GAUGE + .0004, PIVOT + .056),
                                (GAUGE - .0004, PIVOT + .056)), TOP + .003, .0006),
     origin=(GAUGE, PIVOT, TOP), parent=contents)
part('Warning', dome('lens', .0042, .004, (GAUGE + .042, .0455, TOP + .0014), 12, 3),
     origin=(GAUGE + .042, .0455, TOP + .004), parent=contents)
anchor('GaugeLabel', (GAUGE, .0282, TOP + .0072), parent=contents, size=.0075, width=.092, font='narrow', mat='chalk')
anchor('ScreenText', (GAUGE, -.041, TOP + .002), parent=contents, size=.0076, font='narrow', mat='phosphor')
part('Panel', panel, parent=contents)
lid.rotation_euler.x = radians(-160)          # shut, it would darken all that it covers
bake(alone=[name + 'On' for name in ROWS], slot=False, reach=.02, rays=32)
lid.rotation_euler.x = 0
save('freeplay')
