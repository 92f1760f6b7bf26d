"""The light that passes over the screen with a touch hint: white, and clear towards its edges.  python3 sweep.py"""
import os, subprocess
from math import pi, sin

WIDE, HIGH = 4, 128
rows = [bytes([255, 255, 255, round(255 * sin(pi * y / (HIGH - 1)) ** 2)]) * WIDE for y in range(HIGH)]
subprocess.run(['convert', '-size', f'{WIDE}x{HIGH}', '-depth', '8', 'rgba:-', '-strip',
                os.path.join(os.path.dirname(os.path.abspath(__file__)), 'sweep.png')],
               input=b''.join(rows), check=True)
