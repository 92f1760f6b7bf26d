"""The prototypes: bench work on strip board, named on masking tape. All share one `Board`; each has a part with what is
soldered onto it, and the loose parts lie round the origin, on the board's top."""
import os, sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from panel import *

TRACE = .023                                         # the circuit's, from one to the next
TRACES = [-.080 + TRACE * i for i in range(7)]
TRACK = -.052                                        # where the rhythm's carriage runs
FLAT = [(0, 0)]


def on(x, y, z=0):
    return x, y, TOP + z


def board():
    places = [(.0105 * i, .0105 * k) for i in range(-8, 9) for k in range(-8, 9) if abs(i) + abs(k) < 16]
    return [solid('graphite', rect(PLATE, r=.008), rounded(TOP - .007, .002)),
            solid('bare board', rect(.191, r=.002, n=1), rounded(.002, .0003, steps=1), at=on(0, 0, -.002), grid=.033),
            [[solid('solder pad', disc(.0023, x, y, 6), FLAT, at=on(0, 0, .0001)),
              solid('hole', disc(.0012, x, y, 4), FLAT, at=on(0, 0, .0002))] for x, y in places],
            [screw(on(.0885 * x, .0885 * y), .0038, 'brass', 50 * x + 23 * y) for x, y in ((-1, 1), (-1, -1), (1, -1))]]


class Bench:
    """Gathers one part, and the places on it where the game writes."""

    def __init__(self, name, *pieces):
        self.name, self.pieces, self.anchors = name, list(pieces), []

    def tape(self, name, x, y, w, h=.019, turn=0, size=.0105, z=0):
        """A strip torn off the roll, with a word on it."""
        teeth = [(.0013 * sin(k * 2.6 + 900 * w), h * (k / 6 - .5)) for k in range(7)]
        outline = poly(*[(w / 2 + dx, dy) for dx, dy in teeth], *[(-w / 2 + dx, -dy) for dx, dy in teeth])
        self.pieces.append(solid('tape', outline, [(0, 0), (0, .0005)], at=on(x, y, z), rot=(0, 0, turn)))
        return self.write(name, on(x, y, z + .0008), turn, size=size, width=w - .007,
                          font='marker', mat='marker ink') if name else self

    def write(self, name, at, turn=0, **notes):
        self.anchors.append((name, at, turn, notes))
        return self

    def done(self):
        made = part(self.name, self.pieces)
        for name, at, turn, notes in self.anchors:
            anchor(self.name + name, at, (0, 0, turn), parent=made, **notes)


def blob(x, y):
    return dome('steel', .0028, .002, on(x, y), 8, 2)


def lead(*points, mat='cloth', high=.005):
    """A jumper, soldered at both ends."""
    path = [on(*points[0])] + [on(x, y, high) for x, y in points[1:-1]] + [on(*points[-1])]
    return [tube(mat, path, .0014, 6, 4), blob(*points[0]), blob(*points[-1])]


def resistor(x, y, upright=False):
    dx, dy = (0, 1) if upright else (1, 0)

    def along(*steps):
        return [on(x + dx * far, y + dy * far, z) for far, z in steps]
    return [tube('steel', along((-.0105, 0), (-.008, .0028), (.008, .0028), (.0105, 0)), .0005, 4, 1),
            tube('bone', along((-.0055, .0028), (.0055, .0028)), .0024, 8, 1),
            [tube('phenolic', along((far, .0028), (far + .0012, .0028)), .0026, 8, 1) for far in (-.004, -.001, .002)],
            blob(x - dx * .0105, y - dy * .0105), blob(x + dx * .0105, y + dy * .0105)]


def can(x, y, r=.007):
    return [solid('enamel', disc(r, x, y, 14), rounded(.016, .001, steps=1), at=on(0, 0)),
            solid('steel', disc(r * .7, x, y, 12), FLAT, at=on(0, 0, .0162))]


def block(mat, w, h, high, x=0, y=0, z=TOP, r=.0015):
    return solid(mat, rect(w, h, r, x, y, 2), rounded(high, min(.001, high / 2), steps=1), at=(0, 0, z))


def rhythm():
    tunnels = [[solid('sage', rect(.064, .068, .003, side * .063, TRACK), rounded(.034, .002), at=on(0, 0), grid=.02),
                [screw(on(side * .086, TRACK + dy, .034), .003, turn=900 * dy) for dy in (-.026, .026)]]
               for side in (-1, 1)]
    rails = [tube('steel', [on(-.04, TRACK + dy, .002), on(.04, TRACK + dy, .002)], .002, 8, 1) for dy in (-.02, .02)]
    pointers = [solid('ivory', arrow(.0055, 90 * side), [(0, 0), (0, .001)], at=on(side * .0235, .040, .0076))
                for side in (-1, 1)]
    bench = Bench('Rhythm', block('hole', .07, .064, .0008, 0, TRACK), tunnels, rails, pointers,
                  display(0, .040, .036, .090, hood=0, frame='graphite'), bezel('steel', .0135, on(.058, .026)),
                  lead((.058, .006), (.066, -.004), (.082, -.010)), resistor(-.063, .021), can(-.080, .000),
                  lead((-.052, .000), (-.042, .008), (-.034, -.002), (-.032, -.012)))
    bench.tape('Title', -.060, .058, .064, .022, 6)
    for side in (-1, 1):
        bench.tape(None, side * .061, TRACK, .038, .020, 4 * side, z=.034)
        bench.pieces.append(solid('marker ink', arrow(.007, 90), FLAT, at=on(side * .061, TRACK, .0347)))
    bench.done()

    part('Carriage', block('phenolic', .056, .056, .004, z=0, r=.004))
    for name, cap in (('StartButton', 'ivory'), ('WarmUpButton', 'bone')):
        made = part(name, bezel('steel', .0215, (0, 0, 0), n=28), solid(cap, disc(.020, n=28), rounded(.013, .003)))
        anchor(name + 'Text', (0, 0, .0133), parent=made, size=.013, width=.034, font='marker', mat='marker ink')
    clips = [block('brass', .008, .017, .013, side * .017, z=0) for side in (-1, 1)]
    part('Fuse', tube('white', [(-.014, 0, .010), (.014, 0, .010)], .0075, 14, 1),
         [tube('steel', [(side * .012, 0, .010), (side * .024, 0, .010)], .0085, 14, 1) for side in (-1, 1)], clips)
    part('SwitchBase', block('steel', .028, .044, .005, z=0, r=.003),
         solid('brass', disc(.0095, n=6), rounded(.009, .001, steps=1)))
    part('SwitchLever',
         solid('ivory', disc(.006, n=12), [(.003, 0), (.001, .014), (0, .019), (.001, .022), (.004, .0235)]))
    part('KnobBase', solid('steel', disc(.024, n=28), rounded(.002, .0008, steps=1)))
    part('Knob', solid('ivory', disc(.016, n=20), rounded(.011, .002)), block('ivory', .010, .042, .018, z=0, r=.004),
         solid('ink', rect(.0028, .016, y=.011, n=1), FLAT, at=(0, 0, .0182)))


def music():
    speaker = [solid('steel', disc(.036, n=32), rounded(.006, .001), [(disc(.032, n=32), None)], at=on(-.040, .018)),
               solid('rubber', disc(.032, n=32), [(0, .004), (.002, .0065), (.005, .0045), (.021, .0008)],
                     at=on(-.040, .018)),
               dome('graphite', .011, .005, on(-.040, .018, .0008))]
    bench = Bench('Music', speaker, can(.052, .031), can(.073, .021, .0055), resistor(.042, .000),
                  resistor(.031, .031, True),
                  lead((-.004, .026), (.006, .040), (.018, .050), (.031, .052)),
                  lead((-.005, .008), (.008, .002), (.021, .000)))
    (bench.tape('Title', -.012, .075, .105, .022, -2, .012)
     .tape('Play', -.040, -.080, .062, turn=2).tape('Stop', .040, -.080, .062, turn=-3).done())


def gas_vent():
    pipe = [tube('copper', [on(.050, .052, -.002), on(.050, .050, .009), on(.056, .034, .012), on(.074, .026, .010),
                            on(.077, .025, -.002)], .005),
            nut(on(.050, .052), .009, 'brass'), nut(on(.077, .025), .009, 'brass')]
    bench = Bench('GasVent', display(-.016, .034, .076, .044, frame='graphite'), pipe, resistor(-.073, .031, True),
                  lead((-.073, .010), (-.068, .002), (-.052, -.001)))
    bench.write('Digits', on(-.016, .034, .0034), size=.032, width=.068, font='digits', mat='lit yellow')
    (bench.tape('Title', -.016, .080, .110, .019, 1.5)
     .tape('Read', -.056, -.026, .062, turn=-3).tape('Vent', -.056, -.068, .062, turn=2).done())
    for name, glass in (('ReadoutOn', 'display lit'), ('ReadoutOff', 'display')):
        part(name, solid(glass, rect(.076, .044, .0025), FLAT, at=on(-.016, .034, .0028)),
             text('88', .032, 'segment', on(-.016, .034, .003), 'digits'))


def oscilloscope():
    bench = Bench('Oscilloscope', display(0, -.012, .148, .134, frame='graphite'), resistor(.063, .078),
                  can(.086, .066, .005))
    bench.tape('Title', -.020, .079, .115, .020, -1.5).tape(None, -.078, -.080, .026, .012, -42, z=.0076).done()
    lines = ([rect(.0004, .134, x=.0185 * i, n=1) for i in range(-3, 4)]
             + [rect(.148, .0004, y=.0185 * i, n=1) for i in range(-3, 4)])
    part('Graticule', [solid('enamel dark', line, FLAT) for line in lines])


def circuit():
    traces = [solid('gilt', rect(.0042, .116, x=x, y=.018, n=1), FLAT, at=on(0, 0, .0006)) for x in TRACES]
    bench = Bench('Circuit', block('linoleum', .164, .176, .0004, -.011, -.003), traces)
    bench.tape('Title', .083, -.006, .110, .019, 91).done()
    for prongs in (2, 3):
        legs = [block('steel', .006, .025, .003, TRACE * (i - (prongs - 1) / 2), z=0) for i in range(prongs)]
        part(f'Chip{prongs}', legs, block('black', TRACE * prongs - .004, .018, .006, z=0))

    ends = [[block('brass', .013, .009, .005, 0, side * .022, z=0), screw((0, side * .023, .005), .003, turn=40 * side)]
            for side in (-1, 1)]
    part('Terminals', ends)
    part('WireWhole', tube('red', [(0, -.020, .003), (.001, -.011, .010), (-.001, .001, .013), (0, .012, .009),
                                   (0, .020, .003)], .0038))
    part('WireCut',
         [[tube('red', [(0, side * .020, .003), (0, side * .014, .009), (side * .003, side * .009, .015)], .0038),
           tube('copper', [(side * .003, side * .009, .015), (side * .005, side * .006, .019)], .0018, 6, 1)]
          for side in (-1, 1)])


def tic_tac_toe():
    bars = [tube('ivory', [on(*point[::way], .002 + .001 * way)
                           for point in ((at, -.072), (at + .001, 0), (at - .001, .072))], .0016, 6, 3)
            for at in (-.025, .025) for way in (1, -1)]
    for bar in bars:
        bar.data.transform(Matrix.Translation((0, -.014, 0)))
    Bench('TicTacToe', bars, resistor(.084, .000, True)).tape('Title', 0, .077, .130, .022, 2, .012).done()


def ticker():
    ribbon = [lead((x, -.002), (x + .002, -.009), (x, -.017), high=.006) for x in (-.010, -.005, 0, .005, .010)]
    bench = Bench('Ticker', display(0, .028, .160, .040, frame='graphite'), ribbon, resistor(.063, -.012),
                  can(-.073, -.012, .006))
    bench.tape('Title', -.005, .076, .120, .022, -2, .012)
    for name, x, turn in (('Power', -.058, 3), ('Scroll', 0, -2), ('Text', .058, 2)):
        bench.tape(name, x, -.074, .054, .018, turn, .009)
    bench.done()


start()
part('Board', board())
part('KeyBase', block('steel', .035, .035, .004, z=0, r=.002), solid('hole', disc(.0162, n=24), FLAT, at=(0, 0, .0042)),
     [block('steel', .004, .041, .0015, x, z=0, r=.0005) for x in (-.011, .011)])
part('KeyCap', solid('ivory', disc(.0145, n=24), rounded(.015, .002)))
part('KeyLamp', dome('lens', .0045, .007, (0, 0, 0), 12, 3))
part('Lamp', dome('lens', .0133, .011, (0, 0, 0)))
for prototype in (rhythm, music, gas_vent, oscilloscope, circuit, tic_tac_toe, ticker):
    prototype()
bake(alone=[o.name for o in bpy.context.scene.objects], rays=24, slot=False)
save('prototypes')
