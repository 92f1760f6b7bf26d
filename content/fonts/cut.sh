#!/bin/sh
# Cuts large fonts down to the letters that the game needs. Takes Debian's python3-fonttools and fonts-yusei-magic.
set -eu
cd "$(dirname "$0")"
fonts=${1:-/usr/share/fonts}

/usr/bin/python3 -m fontTools.subset "$fonts/truetype/yusei-magic/YuseiMagic-Regular.ttf" --no-hinting \
    --name-IDs='*' --unicodes=20-24F,2010-2026,20AC --output-file=YuseiMagic-Latin.ttf
