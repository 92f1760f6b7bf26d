#!/bin/sh
# Takes the projector's slides from the built game. Each fades to black at its foot, where the caption is written.
set -e
cd "$(dirname "$0")"
work=$(mktemp -d)
trap 'rm -r "$work"' EXIT

slide() {
    name=$1
    shift
    ../../build/vantorel --data-dir "$work" --size 752x480 --seed 3 --picture "$work/$name.png" "$@"
    convert "$work/$name.png" \( -size 752x130 gradient:none-black -size 752x40 xc:black -append \) \
        -gravity south -composite -quality 85 "$name.jpg"
}

slide bomb --scene gameplayScene --modules 5
slide wires --template modules/Wires --turn 12,8
slide keypad --template modules/Keypad --turn -12,8
slide timer --template bomb/Timer --turn 10,-6
