#!/bin/sh
# The photographs on the tutorials' pages, taken by the game itself and aged.  photos.sh PATH/TO/vantorel
set -e
game=$1 here=$(dirname "$0") work=$(mktemp -d)
trap 'rm -r "$work"' EXIT

photo() {
    name=$1 crop=$2
    shift 2
    "$game" --picture "$work/shot.png" --size 1520x880 --data-dir "$work/data" "$@"
    convert "$work/shot.png" -gravity center -crop "$crop" +repage -resize 608x352 -gamma 1.45 -modulate 100,45 \
        +level-colors '#1c130c,#fff0d2' -strip -quality 82 "$here/$name.jpg"
}

photo briefing 1520x880+0+0 --scene showcase
photo handling 1216x704+0+10 --template bomb/Wordless --turn -28,16
