"""The player's hands: a controller with a stick and one with a pad. Each ends in a thin probe, whose tip is the origin,
so that the hand hides little of what it works on. "Body" has one material, which the game colours.
"""
import os, sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *

HEAD = -.078       # the middle of the head, behind the tip
FACE = .004        # the height of its face
RAKE = 24          # degrees by which the handle drops


def pebble(half, edge, steps=4):
    """A profile that is rounded above and below."""
    upper = rounded(half, edge, steps=steps)[1:]
    return [(inset, -height) for inset, height in reversed(upper)] + upper


def in_handle(mat, outline, profile):
    return solid(mat, outline, profile, at=(0, HEAD - .006, FACE - .017), rot=(RAKE, 0, 0), closed=True)


def controller():
    body = part('Body',
                solid('graphite', rect(.060, .052, .0255, y=HEAD, n=8), pebble(.011, .008),
                      at=(0, 0, FACE - .011), closed=True),
                in_handle('graphite', rect(.032, .112, .0158, y=-.046, n=6), pebble(.014, .012)))
    nose = dict(at=(0, 0, 0), rot=(90, 0, 0))
    part('Probe', solid('steel', disc(.0020, n=10), [(.0006, .005), (0, .008), (0, .036)], closed=True, **nose),
         solid('brass', disc(.0040, n=14), [(.0016, .032), (0, .035), (0, .040)], closed=True, **nose),
         solid('ivory', disc(.0062, n=14), [(.002, .040), (0, .050), (0, .062)], at=(0, 0, -.001), rot=(90, 0, 0),
               closed=True), parent=body)
    pivot = (0, HEAD + .016, FACE - .020)
    part('Trigger', tube('ivory', [pivot, (0, HEAD + .014, FACE - .031), (0, HEAD + .018, FACE - .041)], .0058),
         origin=pivot, parent=body)
    part('Grip', in_handle('ivory', rect(.038, .034, .008, y=-.048), pebble(.006, .004)),
         origin=(0, HEAD - .05, FACE - .036), parent=body)
    return body


def button(name, body, x, y, r, height=.003):
    at = (x, HEAD + y, FACE)
    part(name, solid('ivory', disc(r, n=20), rounded(height, .0012), at=at), origin=at, parent=body)


start()
body = controller()
at = (-.009, HEAD + .002, FACE)
socket = anchor('Socket', at, parent=body)
part('Stick', solid('ivory', disc(.009, n=20),
                    [(.005, -.002), (.0055, .005), (0, .007), (0, .010), (.002, .0115)], at=at),
     origin=at, parent=socket)
button('One', body, .011, -.007, .0046)
button('Two', body, .013, .006, .0046)
bake(slot=False)
save('hand_stick')

start()
body = controller()
button('Pad', body, 0, -.005, .013, .0016)
button('Menu', body, 0, .0135, .0038)
bake(slot=False)
save('hand_pad')

# How large the real controller's head is.
start()
part('Shell', solid('ivory', disc(.050, n=32), pebble(.016, .015), closed=True))
part('Rim', tube('ivory', [(x, y, 0) for x, y in disc(.050, n=16)(0) + [(.050, 0)]], .0006, sides=4, steps=3))
save('hand_top')
