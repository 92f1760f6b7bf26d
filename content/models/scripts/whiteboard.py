"""What is wheeled into the watch room for a tournament: a whiteboard on castors, and for the table a stand with the
round's assignment and a plunger that starts it. docs/tournaments.md tells of them.

Stands as in the game: x right, y away from the player, z up. The origin is on the floor below the board; the stand and
the plunger are built round the middle of their undersides, and the template puts them on the table.
"""
import os, sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *

WIDE, HIGH, MIDDLE = 1.20, .70, 1.185    # the board with its frame, and the height of its middle
POST = WIDE / 2 + .022
LEAN, SHEET = 40, (.98, .24)             # degrees of the stand from lying flat


def placed(at, turn, *pieces):
    """What was built lying is raised by so many degrees towards the player."""
    pieces = list(spread(pieces))
    for piece in pieces:
        piece.data.transform(Matrix.Translation(at) @ Matrix.Rotation(radians(turn), 4, 'X'))
    return pieces


def lathe(mat, *steps, n=16, **more):
    """Turned about z: (radius, height) from below upwards."""
    return solid(mat, disc(1, n=n), [(1 - r, z) for r, z in steps], **more)


def board():
    face = solid('whiteboard', rect(WIDE - .03, HIGH - .03, n=1), [(0, -.004), (0, 0)], grid=.06)
    frame = solid('enamel', rect(WIDE, HIGH, .022), rounded(.012, .005, -.014),
                  [(rect(WIDE - .04, HIGH - .04, .008), .0125)], closed=True)
    corners = [screw((sx * (WIDE / 2 - .0125), sy * (HIGH / 2 - .0125), .012), .0055, 'brass')
               for sx in (-1, 1) for sy in (-1, 1)]
    return placed((0, 0, MIDDLE), 90, face, frame, corners)


def pen(colour, x, turn):
    rot = (0, 90, turn)
    return [lathe('ivory', (.007, -.05), (.009, -.046), (.009, .03), n=10, at=(x, -.04, .017), rot=rot, closed=True),
            lathe(colour, (.0105, .03), (.0105, .066), (.008, .07), n=10, at=(x, -.04, .017), rot=rot, closed=True)]


def tray():
    shelf = solid('enamel', rect(1.04, .07, .012, y=-.04), rounded(.012, .003, -.004),
                  [(rect(1.02, .054, .008, y=-.04), .005)], closed=True)
    duster = [solid('cloth', rect(.11, .044, .006, .44, -.04), [(0, .007), (0, .017)]),
              solid('oak', rect(.114, .046, .008, .44, -.04), rounded(.034, .006, .017))]
    return placed((0, 0, MIDDLE - HIGH / 2 - .008), 0, shelf, duster, pen('blue', -.45, 3), pen('red', -.30, 176),
                  pen('black', .28, -4))


def castor(x, y):
    wheel = [lathe('rubber', (.026, -.011), (.034, -.008), (.034, .008), (.026, .011), at=(x, y + .014, .034),
                   rot=(0, 90, 0), closed=True),
             lathe('brass', (.008, -.018), (.008, .018), n=8, at=(x, y + .014, .034), rot=(0, 90, 0), closed=True)]
    fork = tube('steel', [(x - .015, y + .014, .034), (x - .014, y + .004, .07), (x, y, .078),
                          (x + .014, y + .004, .07), (x + .015, y + .014, .034)], .004, 6, 2)
    return [wheel, fork,
            lathe('steel', (.016, .076), (.016, .082), (.007, .084), (.007, .10), n=10, at=(x, y, 0), closed=True)]


def leg(side):
    x = side * POST
    post = lathe('wall foot', (.015, .12), (.015, MIDDLE + .05), n=12, at=(x, 0, 0))
    finial = lathe('brass', (.018, .045), (.018, .056), (.010, .062), (.015, .076), (.004, .09), n=12,
                   at=(x, 0, MIDDLE))
    knob = lathe('phenolic', (.008, .012), (.008, .024), (.026, .028), (.026, .040), (.016, .046), n=10,
                 at=(x, 0, MIDDLE), rot=(0, side * 90, 0))
    foot = tube('wall foot', [(x, -.22, .10), (x, -.12, .125), (x, .10, .125), (x, .17, .10)], .015, 10, 3)
    return [post, finial, knob, foot, castor(x, -.21), castor(x, .16)]


def stand():
    w, h = SHEET
    back = solid('oak', rect(w + .03, h + .03, .012, y=h / 2 + .02), rounded(0, .004, -.012), closed=True, grid=.08)
    paper = solid('paper', rect(w, h, n=1, y=h / 2 + .02), [(0, 0), (0, .001)], grid=.06)
    ledge = solid('wainscot', rect(w + .05, .016, .004, y=.008), rounded(.02, .004, -.012), closed=True)
    clips = [[solid('brass', rect(.05, .02, .004, x, h + .022), rounded(.005, .002)),
              hinge((x, h + .032, .005), .05, mat='brass', knuckles=3)]
             for x in (-.42, .42)]
    prop = tube('brass', [(-.2, .17, .135), (-.2, .25, .006), (.2, .25, .006), (.2, .17, .135)], .005, 6, 1)
    return [placed((0, 0, .008), LEAN, back, paper, ledge, clips), prop]


def plunger():
    box = solid('enamel', rect(.21, .22, .02), rounded(.034, .003), grid=.04)
    plate = solid('ivory', rect(.17, .052, .006, y=-.068), rounded(.036, .001, .034))
    screws = [screw((sx * .084, .088, .034), mat='brass') for sx in (-1, 1)]
    return [box, plate, screws,
            lathe('brass', (.064, .034), (.064, .042), (.058, .046), (.054, .046), n=32, at=(0, .034, 0), cap=False),
            lathe('hole', (.055, .034), (.055, .040), n=32, at=(0, .034, 0))]


start()
part('Board', board(), tray(), leg(-1), leg(1), tube('wall foot', [(-POST, 0, .42), (POST, 0, .42)], .011, 8, 1))
part('Stand', stand())
box = part('Plunger', plunger())
part('Cap', lathe('red', (.050, .036), (.050, .058), (.046, .066), (.034, .072), (.016, .075), n=32, at=(0, .034, 0)),
     parent=box)
bake(alone=['Stand', 'Plunger', 'Cap'], slot=False, reach=.05, rays=32)
save('whiteboard')
