"""The title's harbour at night: the shapes that carry the pictures of night.py, a lighthouse, and the town.

Stands as in the game: x right, y away from the player, z up; the eye is the origin. All of it is nearer and smaller
than it looks, to stay within the camera's reach.
"""
import os, random, sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *

MOON, LIGHTHOUSE, FAR, LAMP = (-29, 13), 27.5, 30, 5.25
random.seed(5)


def towards(right, up, far):
    right, up = radians(right), radians(up)
    return far * sin(right) * cos(up), far * cos(right) * cos(up), far * sin(up)


def sheet(name, columns, rows, place, repeats=1):
    """A surface for a picture. place(u, v) is given u from 0 to repeats; v runs from the picture's top down."""
    mesh = bmesh.new()
    layer = mesh.loops.layers.uv.new()
    for tile in range(repeats):
        for i in range(columns):
            for j in range(rows):
                corners = [((i + a) / columns, (j + b) / rows) for a, b in ((0, 0), (0, 1), (1, 1), (1, 0))]
                face = mesh.faces.new([mesh.verts.new(place(tile + u, v)) for u, v in corners])
                face.smooth = True
                for loop, (u, v) in zip(face.loops, corners):
                    loop[layer].uv = u, 1 - v
    bmesh.ops.remove_doubles(mesh, verts=mesh.verts, dist=1e-4)
    made = keep(mesh, 'white')
    made.name = made.data.name = name
    return made


def ring(name, far, top, bottom, repeats):
    return sheet(name, 4, 4, lambda u, v: towards(360 * u / repeats, top + (bottom - top) * v, far), repeats)


def lathe(mat, at, *steps, n=16):
    return solid(mat, disc(1, n=n), [(1 - r, z) for r, z in steps], at=at)


def lighthouse():
    x, y, _ = towards(LIGHTHOUSE, 0, FAR)
    at = (x, y, 0)

    def girth(z):
        return .62 - .055 * z
    bands = [lathe('gouache rust' if k % 2 else 'chalk', at, (girth(z), z), (girth(z + .9), z + .9))
             for k, z in enumerate((.2, 1.1, 2, 2.9, 3.8))]
    top = [lathe('graphite', at, (.36, 4.55), (.58, 4.78), (.58, 4.85), (.32, 4.85), (.32, 5.02)),
           lathe('graphite', at, (.42, 5.5), (.25, 5.75), (.05, 5.9), (.02, 6.25)),
           [tube('graphite', [(x + r * cos(a), y + r * sin(a), low), (x + r * cos(a), y + r * sin(a), high)],
                 .014, 3, 1)
            for r, low, high in ((.56, 4.85, 5.1), (.31, 5, 5.5)) for a in (pi / 5 * k for k in range(10))],
           tube('graphite', [(x + .56 * cos(pi / 5 * k), y + .56 * sin(pi / 5 * k), 5.1) for k in range(11)],
                .014, 3, 1)]
    house = [solid('chalk', rect(1.5, .9, n=1), [(0, 0), (0, .85)], at=(x + 1.25, y - .5, 0), rot=(0, 0, -27)),
             solid('graphite', rect(1.7, 1.1, n=1), [(0, .85), (.5, 1.35)], at=(x + 1.25, y - .5, 0), rot=(0, 0, -27))]
    rocks = [solid('gouache night',
                   poly(*[(r * random.uniform(.75, 1.1) * cos(a), r * random.uniform(.75, 1.1) * sin(a))
                          for a in (2 * pi * k / 6 for k in range(6))]),
                   [(0, -.75), (r * .15, up - .25), (r * .42, up)], at=(x + dx, y - dx * .5 - near, 0))
             for dx, near, r, up in ((.4, 0, 2.3, .3), (-1.4, .6, 1.2, -.05), (2.3, .3, 1.5, .1), (-2.6, .5, .7, -.35),
                                     (.3, 1.7, 1.1, -.15), (3.8, .4, 1.1, -.25), (-3.6, .2, .4, -.45))]
    part('Lighthouse', bands, top, house, rocks)
    part('Lantern', lathe('white', at, (.29, 5.02), (.29, 5.5)),
         [solid('white', rect(.13, .22, n=1), [(0, 0)], at=(x + dx, y - dy, z), rot=(90, 0, -27))
          for dx, dy, z in ((-.27, .52, 1.55), (-.22, .43, 3.3), (1.2, 1.04, .55))])
    anchor('Light', (x, y, LAMP))


def town():
    """Cut out, as it stands against the sky."""
    def shape(far, *corners):
        return cutout([towards(right, up, far) for right, up in corners])

    def cutout(points):
        mesh = bmesh.new()
        mesh.faces.new([mesh.verts.new(point) for point in points])
        return keep(mesh, 'white')

    def block(left, low, w, h, far=40):
        return shape(far, (left, low), (left + w, low), (left + w, low + h), (left, low + h))

    def hill(right):
        return max(0, 3.6 * sin((-right - 15) / 75 * pi) + .3 * sin(right * .5))
    part('Hills', [shape(42, (a, -.2), (a + 2, -.2), (a + 2, hill(a + 2)), (a, hill(a))) for a in range(-90, -15, 2)])
    houses, windows, left = [block(-70, -.35, 51, .6)], [], -68
    while left < -22.5:
        w, h = random.uniform(.9, 1.7), random.uniform(.9, 1.6) + min(1, (-left - 22) / 22)
        houses += [shape(40, (left, 0), (left + w, 0), (left + w, h), (left + w / 2, h + w * .45), (left, h)),
                   block(left + w * .15, h, .14, w * .45)]
        windows += [block(left + w * i, .45 + .52 * j, .15, .22, 39.8)
                    for i in (.22, .62) for j in range(int((h - .2) / .52)) if random.random() < .3]
        left += w - .02
    houses += [block(-36.4, 0, .9, 3.6), shape(40, (-36.5, 3.6), (-35.4, 3.6), (-35.95, 5.8))]  # the church
    houses += [block(-21.2, 0, .22, 2.5), shape(40, (-21.9, 1.7), (-18.2, 3.3), (-18.2, 3.42), (-21.9, 2.1)),
               block(-18.32, 2, .04, 1.3)]  # a crane
    part('Town', houses)
    part('Windows', windows)


start()
sheet('Sky', 48, 28, lambda u, v: towards(180 * (2 * u - 1) * abs(2 * u - 1), 90 * (1 - 2 * v) * abs(1 - 2 * v), 48))
ring('Ripples', 46, 0, -32, 9)
ring('Fog', 14, 7, -7, 5)
sheet('Beam', 2, 1, lambda u, v: (0, 15 * u, 2 * (1 - 2 * v)))
lighthouse(), town()
x, y, z = towards(*MOON, 47)
# as the screen lies, to look round
sheet('Moon', 1, 1, lambda u, v: (x + 1.32 * (2 * u - 1), y, z + 1.32 * (1 - 2 * v)))
save('harbour', pictures=True)
