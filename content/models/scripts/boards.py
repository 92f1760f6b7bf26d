"""What the screens of the training hall are made of: a card in its frame, keys, and the keypad for the manual's code.

Each part lies at the origin, as a module does; the templates of templates/screens/ stand them up.
"""
import os, sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *

WIDE, TALL, BAND = 1.16, .72, .105    # the card; its heading's band
KEYS = .112                           # the keypad, from key to key


def card():
    inner = WIDE - .036
    frame = solid('phenolic', rect(WIDE, TALL, .012),
                  [(.002, -.016), (0, -.014), (0, .007), (.002, .010), (.005, .011)],
                  [(rect(inner, TALL - .036, .003), None)])
    back = solid('phenolic', rect(WIDE - .01, TALL - .01, n=1), [(0, .015)], rot=(180, 0, 0))
    y = TALL / 2 - .018 - BAND / 2
    band = [solid('gouache dusk', rect(inner, BAND, .003, n=2), rounded(.005, .002), at=(0, y, 0), grid=.1),
            solid('brass', rect(inner, .005, n=1), rounded(.007, .0015, steps=1), at=(0, y - BAND / 2, 0), grid=.1),
            [screw((x * (inner / 2 - .026), y, .005), .008, 'brass', 40 * x + 10) for x in (-1, 1)]]
    corners = [solid('brass', poly((0, 0), (.062, 0), (.062, .017), (.026, .026), (.017, .062), (0, .062)),
                     rounded(.0125, .0012, steps=1),
                     at=(x * (WIDE / 2 + .001), y * (TALL / 2 + .001), 0), rot=(0, 0, turn))
               for x, y, turn in ((-1, -1, 0), (1, -1, 90), (1, 1, 180), (-1, 1, 270))]
    sheet = solid('paper', rect(inner + .004, TALL - .032, n=1), [(0, 0)], grid=.06)
    return part('Card', sheet, frame, back, band, corners)


def feet():
    """Two slotted blocks and a prop, on the table."""
    side = poly((-.075, 0), (.13, 0), (.13, .014), (.03, .060), (.022, .020), (-.014, .020), (-.020, .034),
                (-.075, .012))
    return part('Feet', [solid('wood', side, [(.002, -.022), (0, -.020), (0, .020), (.002, .022)], at=(x, 0, 0),
                               rot=(90, 0, 90), closed=True)
                         for x in (-.49, .49)])


def cap(name, w, h, mat='ivory'):
    return part(name, solid(mat, rect(w, h, .010),
                            [(0, -.004), (0, .011), (.001, .014), (.004, .016), (.008, .0155)], grid=.1))


def gap(w, h, x=0, y=0):
    return rect(w + .007, h + .007, .0135, x, y)


def desk_key():
    """A long key in a housing, which leans on a wedge."""
    cap('Key', .28, .068)
    part('Housing', solid('gouache dusk', rect(.325, .100, .014),
                          [(.003, -.018), (0, -.015), (0, .001), (.001, .003), (.004, .005)], closed=True),
         solid('hole', gap(.28, .068), [(0, .0055)]),
         [screw((x * .153, 0, .005), .0045, 'brass', 50 * x) for x in (-1, 1)])
    part('Wedge', solid('rubber', poly((-.022, 0), (.075, 0), (.075, .012), (.036, .066)),
                        [(.002, -.15), (0, -.148), (0, .148), (.002, .15)], rot=(90, 0, 90), closed=True))


def slat():
    cap('Slat', .49, .074)
    part('SlatBed', solid('rubber', rect(.504, .088, .016), rounded(.003, .001, steps=1)))


def keypad():
    places = [(column - 1.5, 1.5 - row) for row in range(4) for column in range(3)]
    tall = 3 * KEYS + .094
    size = 4 * KEYS + .05
    cap('Digit', .094, .094)
    cap('Enter', .094, tall, 'sage')
    part('Keypad', solid('graphite', rect(size, size, .018), rounded(.010, .004), grid=.1),
         [solid('hole', gap(.094, .094, x * KEYS, y * KEYS), [(0, .0105)])
          for x, y in places if (x, y) != (-1.5, -1.5)],
         solid('hole', gap(.094, tall, 1.5 * KEYS), [(0, .0105)]),
         [solid('hole', rect(.07, .006, .003, -1.5 * KEYS, -1.5 * KEYS + .016 * k, 2), [(0, .0105)])
          for k in range(-2, 3)],
         [screw((x * (size / 2 - .015), y * (size / 2 - .015), .010), .006, turn=31 * x + 67 * y)
          for x in (-1, 1) for y in (-1, 1)])
    part('Windows', solid('graphite', rect(.40, .165, .014), rounded(.014, .004),
                          [(rect(.104, .125, .006, x), .010) for x in (-.12, 0, .12)]),
         [solid('display', rect(.104, .125, .006, x), [(0, .0045)]) for x in (-.12, 0, .12)])


start()
card(), feet(), desk_key(), slat(), keypad()
bake(alone=[o.name for o in bpy.context.scene.objects], slot=False, reach=.03, rays=24)
save('boards')
