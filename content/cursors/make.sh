#!/bin/sh
# Draws the pointer's eight glance arrows with ImageMagick: the first points down, each next one 45 degrees
# anticlockwise.
cd "$(dirname "$0")" || exit 1
for i in 0 1 2 3 4 5 6 7; do
    convert -size 256x256 xc:none -fill '#f2f0e8' -stroke '#121314' -strokewidth 12 \
        -draw "translate 128,128 rotate $((-45 * i)) stroke-linejoin round
               polygon 0,108 -72,12 -26,12 -26,-84 26,-84 26,12 72,12" \
        -resize 32x32 -strip "PNG32:arrow$i.png"
done

# The dot of gaze and remote.
convert -size 256x256 xc:'#12131400' -fill '#121314c0' -draw 'circle 128,128 128,12' \
    -fill '#fffaf0' -draw 'circle 128,128 128,52' -resize 64x64 -strip PNG32:crosshair.png
