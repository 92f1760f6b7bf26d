"""Lesson board: a wide card in a brown frame, on two legs behind the table. It lies on its back; the origin is the
card's middle."""
import os, sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import *

WIDE, HIGH, FRAME, LEG = 1.64, .33, .024, 1.40    # of the card; LEG reaches through the floor, so that it can be raised

start()
frame = solid('phenolic', rect(WIDE + 2 * FRAME, HIGH + 2 * FRAME, .008), rounded(.014, .005, -.016),
              [(rect(WIDE, HIGH, .002), None)])
corners = [[solid('brass', rect(.050, .016, .003, x * (WIDE / 2 - .004), y * (HIGH + FRAME) / 2),
                  rounded(.016, .001, .013)),
            screw((x * (WIDE + FRAME) / 2, y * (HIGH + FRAME) / 2, .016), .005, 'brass', 40 * x + 25 * y)]
           for x in (-1, 1) for y in (-1, 1)]
legs = [solid('wood', rect(.045, LEG, .004, x * .62, -LEG / 2), rounded(-.016, .004, -.050)) for x in (-1, 1)]
part('Frame', frame, corners, legs)
part('Card', solid('paper', rect(WIDE, HIGH, .002), [(0, -.001), (0, 0)], grid=.08))
bake(alone=['Frame'], slot=False, reach=.03)
save('lesson_board')
