"""The sample's models, on the game's kit:  blender -b --python models.py

Any binary glTF will do for a mod. The bell is such a one, and brings its own colours; the others ask for materials
by name, and have light and wear baked into their vertices.
"""
import os, sys
OWN = os.path.dirname(os.path.abspath(__file__))
sys.path.append(os.path.join(OWN, '../../../../content/models/scripts'))
import kit
from kit import *

kit.MODELS = os.path.join(OWN, '../content/models')
PALETTE.update({'night': {'colour': '#16305a', 'roughness': 1}, 'water': {'colour': '#2E6CFA', 'roughness': .2},
                'bell': {'colour': '#E3BC62', 'roughness': .3, 'metalness': 1},
                'navy': {'colour': '#1C2F5E', 'roughness': .35}})


def save_by_name(name, **how):
    bake(rays=24, **how)
    bpy.context.scene['palette'] = True
    save(name)


def star(r, points, waist, turn=90):
    return poly(*[((r, waist)[i % 2] * cos(radians(turn + 180 * i / points)),
                   (r, waist)[i % 2] * sin(radians(turn + 180 * i / points)))
                  for i in range(2 * points)])


def flat(mat, outline, at, high=.0003):
    return solid(mat, outline, [(0, high)], at=at)


def compass():
    middle, keys = (.002, .028, TOP), [(-.0645 + .043 * i, -.064) for i in range(4)]
    face = (*middle[:2], TOP + .002)
    signs = [disc(.0095, n=16), disc(.0125, 0, -.002, 3, pi / 2), rect(.017, n=1), star(.013, 5, .0056)]
    part('Plate', plate('sage', corners=((-1, 1),)), bezel('brass', .054, middle, .007, .012, 32),
         flat('ivory', disc(.055, n=32), face, 0),
         flat('bone', star(.030, 4, .008, 45), face, .0002), flat('steel', star(.034, 4, .008), face, .0004),
         [text(letter, .0125, 'ink',
               (face[0] + .044 * sin(k * pi / 2), face[1] + .044 * cos(k * pi / 2), face[2]), fine=1)
          for k, letter in enumerate('NESW')],
         [[bezel('brass', .007, (-.078, .004 + .024 * i, TOP), .002, .004, 12),
           flat('hole', disc(.007, n=12), (-.078, .004 + .024 * i, TOP), .001)]
          for i in range(3)],
         solid('rubber', rect(.178, .046, .008, 0, -.064, 2), rounded(.003, steps=1), at=(0, 0, TOP)))
    part('Needle', solid('red', poly((-.007, 0), (.007, 0), (0, .037)), [(0, .004), (0, .006)], at=middle),
         solid('black', poly((.007, 0), (-.007, 0), (0, -.024)), [(0, .004), (0, .006)], at=middle),
         dome('brass', .0055, .009, middle, 10, 2), origin=middle)
    for i, (x, y) in enumerate(keys):
        part(f'Key{i}', solid('ivory', rect(.037, r=.005, n=2), rounded(.014, .002), at=(x, y, TOP)),
             flat('ink', signs[i], (x, y, TOP + .014)), origin=(x, y, TOP))
    anchor('StatusLight', (.083, .083, TOP))
    save_by_name('compass', alone=['Needle'])


def pump():
    foot, at = (-.055, -.078, TOP), (.032, -.025, TOP)
    part('Plate', plate('bone', corners=((-1, 1), (1, 1), (1, -1))),
         solid('brass', rect(.044, .126, .008, -.055, -.022, 2), rounded(.007, steps=1),
               [(rect(.032, .114, .003, -.055, -.022, 2), None)], at=(0, 0, TOP)),
         flat('hole', rect(.034, .116, 0, -.055, -.022, 1), (0, 0, TOP), .001),
         [flat('red' if k == 5 else 'chalk', rect(.012, .002, 0, -.045, -.078 + .02 * k, 1), (0, 0, TOP), .0045)
          for k in range(1, 6)],
         bezel('brass', .041, at, .006, .008, 28), flat('hole', disc(.042, n=28), at, .002))
    part('Water', solid('water', rect(.032, .112, 0, 0, .056, 1), [(0, .001), (0, .004)], at=foot), origin=foot)
    handle = part('Handle', solid('ivory', disc(.038, n=28), rounded(.022, .005), at=at), origin=at)
    anchor('HandleText', (*at[:2], TOP + .0223), parent=handle, size=.015, width=.060, font='sans', mat='ink')
    save_by_name('pump', alone=['Water'])


def chest():
    side, top = .5, FLOOR + RIM
    slots = [(PITCH * (i % 2 - .5), PITCH * (.5 - i // 2)) for i in range(4)]
    inside, between = PITCH + OPENING, PITCH - OPENING
    wide = (side - inside) / 2

    def board(w, h, x=0, y=0):
        return solid('oak', rect(w, h, x=x, y=y, n=1), rounded(top, .002, FLOOR, 1), closed=True)

    def face():
        boards = [[board(wide, side, k * (side - wide) / 2), board(inside, wide, 0, k * (side - wide) / 2),
                   board(between, OPENING, 0, k * PITCH / 2)] for k in (-1, 1)]
        corners = [solid('brass', poly((0, 0), (-.06, 0), (-.06, -.018), (-.018, -.018), (-.018, -.06), (0, -.06)),
                         [(0, top - .04), (0, top + .002), (.001, top + .003)],
                         at=(x * (side / 2 + .002), y * (side / 2 + .002), 0), rot=(0, 0, 90 * k))
                   for k, (x, y) in enumerate(((1, 1), (-1, 1), (-1, -1), (1, -1)))]
        return [boards, board(inside, between), corners, dome('brass', .007, .004, (0, 0, top), 10, 2)]

    rear = list(spread(face()))
    for piece in rear:
        piece.data.transform(Matrix.Rotation(pi, 4, 'Y'))
    part('Chest', face(), rear,
         solid('wood', rect(side - .02, r=.004, n=1), [(0, -FLOOR), (0, 0), (0, FLOOR)], cap=False))
    for i, (x, y) in enumerate(slots):
        anchor(f'FrontSlot{i}', (x, y, FLOOR))
        anchor(f'RearSlot{i}', (-x, y, -FLOOR), (0, 180, 0))
    far, long, short = side / 2 - .01, 6 * CELL + .001, 2 * CELL + .001
    for i, (at, rot) in enumerate((((0, far, 0), (-90, 0, 0)), ((0, -far, 0), (90, 0, 0)), ((-far, 0, 0), (0, -90, 0)),
                                   ((far, 0, 0), (0, 90, 0)))):
        anchor(f'Widgets{i}', at, rot, (long, short, 1) if i < 2 else (short, long, 1))
    save_by_name('chest', slot=False)


def bell():
    part('Bell', solid('navy', disc(.055, n=24), rounded(.012, .005)), dome('bell', .046, .040, (0, 0, .014), 24, 5))
    part('Plunger', solid('bell', disc(.003, n=8), [(0, .050), (0, .066)]),
         solid('navy', disc(.014, n=16), rounded(.073, .003, .066)), origin=(0, 0, .060))
    save('bell')


def cabin():
    """The player sits near the origin and looks along y."""
    def box(mat, w, d, h, x, y, z, **how):
        return solid(mat, rect(w, d, n=1), [(0, 0), (0, h)], at=(x, y, z), **how)

    def wall(turn, width, far):
        made = [solid('oak' if row > 3 else 'wood', rect(width, .245, 0, 0, .125 + .25 * row, 1), [(0, 0)], grid=.6)
                for row in range(10)]
        made += [flat('hole', rect(width, 2.5, 0, 0, 1.25, 1), (0, 0, -.01), 0), box('wood', width, .05, .03, 0, 1, 0)]
        made += [box('wood', .12, 2.5, .09, x, 1.25, 0) for x in (-1.35, 0, 1.35)]
        for x in (-.68, .68):
            made += [bezel('brass', .17, (x, 1.32, 0), .04, .04, 20),
                     flat('night', disc(.172, n=20), (x, 1.32, 0), .006)]
        made.append(flat('chalk', disc(.028, n=14), (.74, 1.38, 0), .008) if turn == 0 else [])
        for piece in spread(made):
            piece.data.transform(Matrix.Rotation(radians(turn), 4, 'Z') @ Matrix.Translation((0, far, 0))
                                 @ Matrix.Rotation(pi / 2, 4, 'X'))
        return made

    part('Walls', [wall(turn, 3.6, 1.8) for turn in (0, 90, 180, 270)],
         [solid('wood', rect(.2, 3.6, n=1), [(0, -.004), (.003, 0)], at=(.2 * k - 1.7, 0, z), rot=(turn, 0, 0),
                grid=.6)
          for z, turn in ((0, 0), (2.5, 180)) for k in range(18)])
    part('Table', solid('wood', rect(1.6, .9, .05, 0, .8, 2), rounded(.739, .008, .69, 1), grid=.2),
         flat('chart sea', rect(1.36, .7, 0, 0, .8, 1), (0, 0, .739), .0006),
         [flat('chart land', star(r, n, r * .72, 20), (x, y, .739), .0009)
          for r, n, x, y in ((.13, 5, -.42, 1.0), (.07, 4, .24, .55), (.1, 6, .53, .9))],
         [box('wood', .07, .07, .7, x, y, 0) for x in (-.72, .72) for y in (.43, 1.17)])
    save_by_name('cabin', slot=False, reach=.25)


for model in (compass, pump, chest, bell, cabin):
    start()
    model()
