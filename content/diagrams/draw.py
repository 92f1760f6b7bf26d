"""The drawings of the controls: every device once, and a mark for each thing that is done with it.

    python3 draw.py            needs Debian's python3-cairo and fonts-dejavu-core

A drawing is 160 x 100 units, with y downwards. For each device this writes DEVICE.png, the device alone;
DEVICE-MARK.png, to be laid over it; and DEVICE-poster.png, two rows of three with room for words between them.
"""
import os
from contextlib import contextmanager
from math import atan2, cos, degrees, dist, pi, radians, sin

import cairo

HERE = os.path.dirname(os.path.abspath(__file__))
WIDE, HIGH = 160, 100
CELL = 180                                   # the height of a poster's drawing with its words
INK, GRAPHITE, SLATE, IVORY, SHADE = '#1b1c1e', '#3d4146', '#6c7278', '#f7f0dc', '#d9cfb4'
PETROL, BUFF = '#41656c', '#cfa964'
PRESS, CHOOSE = '#f29a12', '#1fa9a0'         # what is pressed, and what moves the choice

pen = None


# ---------------------------------------------------------------- strokes

def colour(name):
    pen.set_source_rgb(*(int(name[i:i + 2], 16) / 255 for i in (1, 3, 5)))


def paint(fill, line=INK, width=1.6):
    if fill:
        colour(fill)
        pen.fill_preserve()
    if line:
        colour(line)
        pen.set_line_width(width)
        pen.stroke_preserve()
    pen.new_path()


def box(x, y, w, h, r, *look):
    """Round its middle."""
    pen.new_sub_path()
    for k, (sx, sy) in enumerate(((1, 1), (-1, 1), (-1, -1), (1, -1))):
        pen.arc(x + sx * (w / 2 - r), y + sy * (h / 2 - r), r, k * pi / 2, (k + 1) * pi / 2)
    pen.close_path()
    paint(*look)


def disc(x, y, r, *look):
    pen.new_sub_path()
    pen.arc(x, y, r, 0, 2 * pi)
    paint(*look)


def trace(start, *steps):
    """A step of two numbers is a line, one of six a curve."""
    pen.move_to(*start)
    for step in steps:
        (pen.line_to if len(step) == 2 else pen.curve_to)(*step)


def shape(fill, *points, line=INK):
    trace(*points)
    pen.close_path()
    paint(fill, line)


def stroke(line, width, *points):
    trace(*points)
    paint(None, line, width)


def letters(words, x, y, size, fill=INK):
    pen.select_font_face('DejaVu Sans', cairo.FONT_SLANT_NORMAL, cairo.FONT_WEIGHT_BOLD)
    pen.set_font_size(size)
    reach = pen.text_extents(words)
    pen.move_to(x - reach.x_bearing - reach.width / 2, y - reach.y_bearing - reach.height / 2)
    pen.text_path(words)
    paint(fill, None)


@contextmanager
def placed(x, y, turn=0, scale=1):
    pen.save()
    pen.translate(x, y)
    pen.rotate(radians(turn))
    pen.scale(scale, scale)
    yield
    pen.restore()


def arrow(fill, start, end, size=1):
    length = dist(start, end)
    head, shaft = 8 * size, 2.6 * size
    with placed(*start, degrees(atan2(end[1] - start[1], end[0] - start[0]))):
        neck = length - head
        shape(fill, (0, -shaft), (neck, -shaft), (neck, -head * .8), (length, 0), (neck, head * .8), (neck, shaft),
              (0, shaft))


def arrows(fill, x, y, near, far, ways=(0, 90, 180, 270), size=1):
    for way in map(radians, ways):
        arrow(fill, (x + near * cos(way), y + near * sin(way)), (x + far * cos(way), y + far * sin(way)), size)


def rays(x, y, near, *ways):
    """The little burst that says: press here."""
    for way in map(radians, ways):
        stroke(INK, 1.8, (x + near * cos(way), y + near * sin(way)),
               (x + (near + 6) * cos(way), y + (near + 6) * sin(way)))


def clock(x, y):
    """Beside a press: keep it up."""
    disc(x, y, 11, IVORY)
    pen.move_to(x, y)
    pen.arc(x, y, 8, -pi / 2, pi * .8)
    paint(PRESS, None)


def bomb(x, y, scale=1):
    with placed(x, y, 0, scale):
        box(0, 0, 46, 32, 3, PETROL)
        for i in range(6):
            box(14 * (i % 3 - 1), 14 * (i // 3 - .5), 11, 11, 1, SHADE if i % 2 == 0 else GRAPHITE, None)


def dossier():
    with placed(80, 52, -6):
        box(3, -2, 52, 68, 1, IVORY)
        shape(BUFF, (-29, -35), (18, -35), (18, -12), (25, -7), (25, 36), (-29, 36))
        box(-5, -18, 32, 13, 1, IVORY)
        stroke(SLATE, 1.6, (-16, -18), (6, -18))
        disc(14, 10, 3.5, IVORY)
        stroke(INK, 1.2, (14, 10), (22, 6, 27, 12, 31, 10))


# ---------------------------------------------------------------- mouse

def mouse_button(side, fill):
    s = side
    shape(fill, (80, 23), (80 + s * 13, 23, 80 + s * 20, 31, 80 + s * 20.6, 50), (80, 50))
    box(80, 35, 6, 13, 3, GRAPHITE)


def mouse():
    stroke(INK, 2, (80, 23), (80, 13, 88, 17, 92, 8))
    shape(IVORY, (80, 23), (93, 23, 100, 31, 100.6, 50), (102, 72, 95, 83, 80, 83), (65, 83, 58, 72, 59.4, 50),
          (60, 31, 67, 23, 80, 23))
    stroke(SHADE, 3, (95.5, 57), (95.5, 70, 91, 77, 83, 78))
    for side in (-1, 1):
        mouse_button(side, IVORY)


def mouse_click(side):
    mouse_button(side, PRESS)
    rays(80 + side * 9, 37, 17, *(270 + side * way for way in (30, 58, 86)))


def mouse_drag():
    mouse_button(1, PRESS)
    arrows(PRESS, 80, 56, 27, 56, (0, 180), 1.3)


def escape_key():
    box(80, 52, 58, 54, 8, GRAPHITE)
    box(80, 49, 46, 40, 6, PRESS)
    letters('Esc', 80, 49, 19)


def window_edge():
    box(80, 52, 112, 72, 3, GRAPHITE)
    bomb(66, 56)
    box(127, 52, 18, 72, 3, PRESS)
    arrow(IVORY, (95, 40), (131, 40), 1.1)
    with placed(126, 54, 0, 1.25):
        shape(IVORY, (0, 0), (0, 19), (4.5, 15), (8, 22), (11, 20.5), (8, 13.5), (13.5, 13.5))


# ---------------------------------------------------------------- gamepad

PAD_BUTTONS = {'A': (121, 56), 'B': (133, 44), 'X': (109, 44), 'Y': (121, 32)}
LEFT_STICK, RIGHT_STICK = (40, 44), (96, 71)


def pad_stick(at, fill):
    disc(*at, 10.5, INK, None)
    disc(*at, 8, fill, None)


def pad_button(name, fill, radius=6):
    disc(*PAD_BUTTONS[name], radius, fill)
    letters(name, *PAD_BUTTONS[name], radius * 1.35)


def pad_cross(fill):
    a, b = 3.2, 9
    with placed(58, 71):
        shape(fill, (-a, -b), (a, -b), (a, -a), (b, -a), (b, a), (a, a), (a, b), (-a, b), (-a, a), (-b, a), (-b, -a),
              (-a, -a))


def pad_shoulders(fill):
    for x in (50, 110):
        shape(fill, (x - 15, 18), (x - 15, 8, x - 10, 9, x, 9), (x + 10, 9, x + 15, 8, x + 15, 18))


def gamepad():
    pad_shoulders(SLATE)
    box(80, 53, 136, 70, 27, GRAPHITE)
    pad_stick(LEFT_STICK, IVORY), pad_stick(RIGHT_STICK, IVORY), pad_cross(IVORY)
    box(80, 34, 11, 6, 3, IVORY)
    for name in PAD_BUTTONS:
        pad_button(name, IVORY)


def pad_press(name):
    pad_button(name, PRESS, 9)


def pad_choose():
    pad_stick(LEFT_STICK, CHOOSE), pad_cross(CHOOSE)
    arrows(CHOOSE, *LEFT_STICK, 12, 21, size=.8)


def pad_turn():
    pad_stick(RIGHT_STICK, PRESS)
    arrows(PRESS, *RIGHT_STICK, 12, 27, (0, 180))


def pad_menu():
    box(80, 34, 17, 11, 5.5, PRESS)


def pad_look():
    pad_shoulders(PRESS), pad_turn()


# ---------------------------------------------------------------- a headset with a touchpad on its side

def headset():
    shape(SHADE, (68, 97), (68, 84), (54, 84, 52, 76, 53, 68), (47, 64), (53, 50), (50, 20, 66, 10, 86, 10),
          (126, 10, 128, 56, 104, 74), (104, 97))
    shape(GRAPHITE, (84, 38), (119, 34), (119, 45), (84, 52))
    box(62, 44, 58, 36, 9, GRAPHITE)
    box(37, 44, 9, 32, 4, IVORY)
    gaze_pad(IVORY), gaze_back(IVORY)


def gaze_pad(fill):
    box(63, 48, 22, 19, 5, fill)


def gaze_back(fill, radius=3.8):
    disc(81, 34, radius, fill)


def gaze_look():
    stroke(CHOOSE, 2.5, (29, 44), (19, 44))
    disc(11, 44, 6, None, CHOOSE, 2.8)
    arrows(CHOOSE, 11, 44, 11, 25, (90, 270), .9)


def gaze_swipe():
    gaze_pad(PRESS)
    arrows(PRESS, 63, 48, 13, 32, (0, 180))


# ---------------------------------------------------------------- remote

@contextmanager
def remote_place():
    with placed(76, 56, 28):
        yield


def remote():
    with remote_place():
        box(0, 0, 30, 82, 15, GRAPHITE)
        disc(0, -25, 11.5, IVORY), disc(0, -3, 4.5, IVORY)
        stroke(SLATE, 1.6, (-5, 24), (5, 24)), stroke(SLATE, 1.6, (-5, 29), (5, 29))


def remote_point():
    with remote_place():
        stroke(CHOOSE, 3, (0, -45), (0, -57))
        arrows(CHOOSE, 0, 14, 20, 38, (0, 180))


def remote_click():
    with remote_place():
        disc(0, -25, 11.5, PRESS)
        rays(0, -25, 19, 180, 210, 330, 0)


def remote_trigger(fill):
    """It lies under the nose, and is drawn peeping out at the side."""
    shape(fill, (-15, -34), (-30, -33, -30, -15, -15, -13))


def trigger_remote():
    with remote_place():
        remote_trigger(IVORY)
    remote()


def remote_pull():
    with remote_place():
        remote_trigger(PRESS)
        arrow(PRESS, (-50, -24), (-31, -24))


def remote_back():
    with remote_place():
        disc(0, -3, 6.5, PRESS)
        rays(0, -3, 19, 165, 195, 345, 15)


def remote_swipe():
    with remote_place():
        disc(0, -25, 11.5, PRESS)
        arrows(PRESS, 0, -25, 14, 34, (0, 180))


# ---------------------------------------------------------------- a tracked controller, from the side

def hand_trigger(fill):
    shape(fill, (67.3, 39), (53, 38, 53, 54, 68.4, 53))


def hand_grip(fill):
    box(82, 68, 10, 22, 5, fill)


def hand_menu(fill, size=1):
    disc(91, 24, 4.5 * size, fill)


def hand():
    hand_trigger(IVORY)
    shape(GRAPHITE, (80, 7), (114, 7, 112, 36, 94, 41), (95, 82), (95, 99, 70, 99, 70, 82), (67, 41),
          (48, 36, 46, 7, 80, 7))
    disc(72, 23, 8, INK, None), disc(72, 23, 6, IVORY, None)
    hand_grip(IVORY), hand_menu(IVORY)


def hand_pull():
    hand_trigger(PRESS)
    arrow(PRESS, (31, 46), (52, 46))


def hand_squeeze():
    hand_grip(PRESS)
    arrow(PRESS, (120, 68), (99, 68))


def hand_reach():
    arrows(CHOOSE, 80, 52, 42, 64, (0, 180), 1.2)


def hand_twist():
    for side in (1, -1):
        with placed(80, 54, 90 - side * 90):
            pen.arc(0, 0, 50, radians(-32), radians(20))
            pen.set_line_width(8), colour(INK), pen.stroke_preserve()
            paint(None, PRESS, 4.8)
            arrow(PRESS, (47.4, 16), (42, 30), 1.1)


# ---------------------------------------------------------------- touch screen

def phone():
    box(80, 46, 140, 74, 10, GRAPHITE)
    box(80, 46, 124, 64, 3, SHADE, None)
    bomb(80, 46, 1.15)


def finger(x, y, is_marked=True):
    if is_marked:
        disc(x, y, 10, PRESS)
    with placed(x, y, -18):
        shape(IVORY, (-5, 2), (-5, -5, 5, -5, 5, 2), (5, 17), (12, 14, 24, 19, 24, 26), (24, 36, 21, 41, 19, 46),
              (-2, 46), (-8, 38, -18, 28, -14, 24), (-11, 21, -8, 25, -5, 28))


def screen_button(x, y, sign):
    disc(x, y, 10, PRESS)
    letters(sign, x, y, 14)


def touch_drag():
    arrows(PRESS, 80, 46, 12, 48, (0, 180), 1.2), finger(80, 46)


def touch_arrows():
    screen_button(32, 46, '❮'), screen_button(128, 46, '❯')


# ---------------------------------------------------------------- the cards before and after the tutorial

def practice_bomb(is_done):
    stroke(INK, 5.5, (62, 19), (68, 7, 92, 7, 98, 19)), stroke(BUFF, 2.8, (62, 19), (68, 7, 92, 7, 98, 19))
    box(80, 55, 132, 74, 9, PETROL)
    for x in (21, 139):
        disc(x, 25, 2.4, BUFF), disc(x, 85, 2.4, BUFF)
    box(52, 55, 50, 52, 3, SHADE), box(108, 55, 50, 52, 3, IVORY)
    for y, wire in ((40, '#c0211a'), (55, '#f4c01e'), (70, '#1b50c8')):
        is_cut = is_done and y == 70
        runs = ([[(34, y), (40, y - 2, 44, y - 2, 47, y + 3)], [(70, y), (64, y - 2, 60, y - 3, 57, y - 6)]] if is_cut
                else [[(34, y), (44, y - 4, 60, y - 4, 70, y)]])
        for run in runs:
            stroke(INK, 6, *run), stroke(wire, 3.4, *run)
    box(33, 55, 6, 44, 1.5, GRAPHITE), box(71, 55, 6, 44, 1.5, GRAPHITE)
    disc(108, 55, 19, GRAPHITE), disc(108, 55, 15, '#c0211a')
    if is_done:
        disc(140, 22, 16, '#3cbf7c')
        stroke(IVORY, 4.5, (132, 22), (138, 29), (148, 16))


# ---------------------------------------------------------------- the way to the languages

def globe():
    """Found by those who can't read the word beside it."""
    disc(50, 50, 44, None, INK, 7)
    stroke(INK, 6, (50, 6), (22, 28, 22, 72, 50, 94), (78, 72, 78, 28, 50, 6))
    stroke(INK, 6, (10, 35), (90, 35)), stroke(INK, 6, (10, 65), (90, 65))


# ---------------------------------------------------------------- the files

def both(*drawings):
    return lambda: [drawing() for drawing in drawings]


def holding(press):
    return both(press, lambda: clock(140, 22))


def alone(drawing):
    """A poster's picture without the device under it."""
    return (drawing,)


MARKS = {
    'mouse': (mouse,
              {'choose': lambda: (arrows(CHOOSE, 80, 58, 27, 46, (0, 180)), arrows(CHOOSE, 80, 58, 28, 40, (90,))),
               'select': lambda: mouse_click(-1), 'back': lambda: mouse_click(1), 'turn': mouse_drag}),
    'gamepad': (gamepad, {'choose': pad_choose, 'select': lambda: pad_press('A'), 'back': lambda: pad_press('B'),
                          'turn': pad_turn}),
    'gaze': (headset, {'choose': gaze_look, 'select': lambda: gaze_pad(PRESS), 'back': lambda: gaze_back(PRESS, 6),
                       'turn': gaze_swipe}),
    'remote': (remote, {'choose': remote_point, 'select': remote_click, 'back': remote_back, 'turn': remote_swipe}),
    'trigger-remote': (trigger_remote, {'select': remote_pull}),
    'hand': (hand, {'grip': hand_squeeze, 'trigger': hand_pull, 'menu': lambda: hand_menu(PRESS, 1.3)}),
}


def usual(name, *rest):
    device, marks = MARKS[name]
    return device, [marks[mark] for mark in ('choose', 'select', 'back', 'turn')] + list(rest)


def hands(grab):
    marks = MARKS['hand'][1]
    return hand, [hand_reach, hand_pull, grab, hand_twist, marks['menu'], holding(hand_pull)]


# In the order of the poster's words: choose, select, step back, turn, the dossier, and one more.
POSTERS = {
    'mouse': usual('mouse', alone(escape_key), alone(window_edge)),
    'gamepad': usual('gamepad', pad_menu, pad_look),
    'gamepad-headset': usual('gamepad', pad_menu, holding(lambda: pad_press('A'))),
    'gaze': usual('gaze', alone(dossier), holding(lambda: gaze_pad(PRESS))),
    'remote': usual('remote', alone(dossier), holding(remote_click)),
    'trigger-remote': (trigger_remote,
                       [remote_point, remote_pull, remote_back, remote_swipe, alone(dossier), holding(remote_pull)]),
    'hand': hands(hand_squeeze),
    'hand-trigger': hands(hand_pull),
    'touch': (phone,
              [lambda: finger(80, 44), holding(lambda: finger(80, 44)), lambda: screen_button(32, 27, '←'), touch_drag,
               alone(both(dossier, lambda: finger(88, 48))), touch_arrows]),
}


@contextmanager
def picture(name, wide, high, scale):
    global pen
    surface = cairo.ImageSurface(cairo.FORMAT_ARGB32, round(wide * scale), round(high * scale))
    pen = cairo.Context(surface)
    pen.scale(scale, scale)
    pen.set_line_join(cairo.LINE_JOIN_ROUND), pen.set_line_cap(cairo.LINE_CAP_ROUND)
    yield
    surface.write_to_png(os.path.join(HERE, name + '.png'))


def rimmed(drawing):
    """With a pale rim, so that it also stands out against the night of the title."""
    pen.push_group()
    drawing()
    drawn = pen.pop_group()
    colour(IVORY)
    for k in range(24):
        drawn.set_matrix(cairo.Matrix(x0=1.6 * cos(k * pi / 12), y0=1.6 * sin(k * pi / 12)) * pen.get_matrix())
        pen.mask(drawn)
    drawing()


for name, (device, marks) in MARKS.items():
    with picture(name, WIDE, HIGH, 2.8):
        rimmed(device)
    for mark, drawing in marks.items():
        with picture(f'{name}-{mark}', WIDE, HIGH, 2.8):
            drawing()

for name, (device, cells) in POSTERS.items():
    with picture(name + '-poster', 3 * WIDE, CELL + HIGH, 1.6):
        for i, cell in enumerate(cells):
            with placed(WIDE * (i % 3 + .04), CELL * (i // 3) + HIGH * .04, 0, .92):
                both(*(cell if isinstance(cell, tuple) else (device, cell)))()

for name, is_done in (('practice', False), ('practice-done', True)):
    with picture(name, WIDE, HIGH, 3.6):
        practice_bomb(is_done)

with picture('globe', 100, 100, 1.28):
    globe()
