"""Controllers as a player in a headset sees them in the hand: two remotes and a pad. Whatever can light up is a part of
its own."""
import os, sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *

TOP_SIDE = .008


def body(outline, depth):
    return solid('graphite', outline, [(.007, -depth), (.002, .003 - depth), *rounded(TOP_SIDE, .005, .008 - depth, 3)],
                 closed=True)


def key(name, outline, height=.003, at=(0, 0, TOP_SIDE)):
    return part(name, solid('ivory', outline, rounded(height, .0012), at=at))


def stick(name, x, y):
    return part(name, solid('ivory', disc(.010, x, y, 20),
                            [(.006, 0), (.006, .006), (0, .008), (0, .011), (.002, .0125)], at=(0, 0, TOP_SIDE)))


for name in ('remote', 'trigger_remote'):
    start()
    part('Body', body(rect(.036, .108, .0179, n=8), .010))
    key('TouchPad', disc(.014, 0, .036), .001)
    key('AppButton', disc(.005, 0, .010, 16), .002)
    if name == 'trigger_remote':
        part('Trigger', tube('ivory', [(0, .030, -.006), (0, .036, -.018), (0, .044, -.026)], .0075, 10, 3))
    bake(slot=False)
    save(name)

start()
part('Body', body(rect(.150, .078, .030, n=8), .018))
stick('LeftStick', -.044, .010)
stick('RightStick', .018, -.020)
part('Cross', [solid('ivory', rect(w, h, .001, -.024, -.020, 2), rounded(.003, .001), at=(0, 0, TOP_SIDE))
               for w, h in ((.020, .007), (.007, .020))])
key('Start', rect(.012, .006, .0029, 0, .021))
for name, (x, y) in {'A': (.045, -.003), 'B': (.058, .010), 'X': (.032, .010), 'Y': (.045, .023)}.items():
    part(name, solid('ivory', disc(.0062, x, y, 16), rounded(.003, .0012), at=(0, 0, TOP_SIDE)),
         text(name, .006, at=(x, y, TOP_SIDE + .003)))
for side, x in (('L', -.032), ('R', .032)):
    for row, z in (('1', -.001), ('2', -.011)):
        key(side + row, rect(.028, .014, .005, x, .039), .007, (0, 0, z))
bake(slot=False)
save('pad')
