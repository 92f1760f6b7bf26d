"""The sample's two sounds, on the game's kit:  python3 sounds.py"""
import sys
from pathlib import Path

HERE = Path(__file__).resolve().parent
sys.path.append(str(HERE / "../../../../content/sounds"))
from kit import curve, fall, low, peak, tone, write_ogg

bell = sum(gain * tone(1480 * ratio, 1.4) * fall(1.4, 1.4 / ratio)
           for ratio, gain in ((1, 1), (1.004, 0.6), (2.71, 0.5), (5.15, 0.2)))
horn = (sum(tone(hz, 0.6, (1, 0.8, 0.7, 0.5, 0.4, 0.3, 0.2)) for hz in (147, 185))
        * curve(0.6, (0, 0), (0.03, 1), (0.45, 0.9), (0.6, 0)))
write_ogg(HERE / "../content/sounds/bell.ogg", peak(bell, 0.4), 2)
write_ogg(HERE / "../content/sounds/horn.ogg", peak(low(horn, 1500), 0.6), 2)
