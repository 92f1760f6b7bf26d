#!/bin/sh
# Cuts large fonts down to the letters that the game needs. Run it after a change of the Chinese, Japanese or Korean
# words, when --check-content misses a glyph. The same letters give the same bytes.
# Takes Debian's python3-fonttools, fonts-apropal, fonts-yusei-magic, fonts-fantasque-sans, fonts-go, fonts-noto-cjk
# and fonts-symbola.
set -eu
cd "$(dirname "$0")"
fonts=${1:-/usr/share/fonts}
export LC_ALL=C.UTF-8

cut_down() {
    from=$1 to=$2
    shift 2
    /usr/bin/python3 -m fontTools.subset "$fonts/$from" --output-file="$to" --no-hinting --name-IDs='*' "$@"
}

latin=20-24F,2010-2026,20AC
european=$latin,2BC,1E9E,400-4FF,2116
cut_down truetype/yusei-magic/YuseiMagic-Regular.ttf YuseiMagic-Latin.ttf --unicodes=$latin
cut_down truetype/fantasque-sans/Normal/TTF/FantasqueSansMono-BoldItalic.ttf Fantasque-BoldItalic.ttf \
    --unicodes=$european --layout-features=
cut_down fonts-go/Go-Mono.ttf GoMono-Regular.ttf --unicodes=$european
cut_down fonts-go/Go-Mono-Bold.ttf GoMono-Bold.ttf --unicodes=$european
# For the names that players give: emoji.
cut_down truetype/ancient-scripts/Symbola_hint.ttf Symbola-Emoji.ttf \
    --unicodes=231A-23FF,2600-27BF,2B05-2B55,1F1E6-1F1FF,1F300-1F6FF,1F900-1FAFF --layout-features=

# For the title, whose model models/scripts/plate.py makes.
cut_down opentype/apropal/Apropal-Bold.otf Apropal-Name.otf --text=VANTOREL

# A language's code, its place and name in the collection, and its small alphabets, which are kept whole.
# Latin letters and digits are left to the font that the text names.
cut_east_asian() {
    letters=$(cat ../languages/"$1"/*.json | grep -oP '[^\x{0}-\x{1FFF}]' | sort -u | tr -d '\n')
    for weight in Regular Bold; do
        cut_down opentype/noto/NotoSansCJK-$weight.ttc "NotoSans$3-$weight.otf" --font-number="$2" \
            --text="$letters" --unicodes="20,A0,3000-3002,3008-3011,FF01,FF08,FF09,FF0C,FF1A,FF1B,FF1F,$4" \
            --layout-features= --drop-tables+=vhea,vmtx,VORG,BASE
        /usr/bin/python3 number_glyphs.py "NotoSans$3-$weight.otf"
    done
}

cut_east_asian ja 0 JP 3005,3041-3096,30A1-30FC
cut_east_asian ko 1 KR 3131-3163
cut_east_asian zh-CN 2 SC 2014,2018,2019,201C,201D,2026
cut_east_asian zh-TW 3 TC 2014,2026,3105-3129
