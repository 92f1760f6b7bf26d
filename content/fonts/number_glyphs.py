"""Gives the glyphs of a CID-keyed font the numbers of their places, as other fonts have them. Many PDF readers look for
the numbers that the glyphs had before the font was cut down, and find nothing."""

import sys

from fontTools.fontBuilder import FontBuilder
from fontTools.pens.t2CharStringPen import T2CharStringPen
from fontTools.ttLib import TTFont

font = TTFont(sys.argv[1], recalcTimestamp=False)
glyphs, outlines = font.getGlyphSet(), {}
for name in font.getGlyphOrder():
    pen = T2CharStringPen(glyphs[name].width, glyphs)
    glyphs[name].draw(pen)
    outlines[name] = pen.getCharString()
names, (about,) = font["CFF "].cff.fontNames, font["CFF "].cff
kept = {key: getattr(about, key) for key in ("Notice", "FullName", "FamilyName", "Weight")}
FontBuilder(font=font).setupCFF(names[0], kept, outlines, {})
font.save(sys.argv[1])
