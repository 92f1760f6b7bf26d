"""What WeasyPrint 57 lacks for scripts that join, carry marks or run from right to left. Browsers need none of it."""

import re
from xml.etree.ElementTree import SubElement

from weasyprint import draw
from weasyprint.formatting_structure import boxes
from weasyprint.layout import inline
from weasyprint.layout.inline import remove_last_whitespace
from weasyprint.text.ffi import ffi, pango, units_to_double

RIGHT_TO_LEFT_MARK, WORD_JOINER, NO_BREAK_SPACE = "\u200f", "\u2060", "\u00a0"


def prepare(root):
    """For the document with this root element."""
    draw.draw_first_line = draw_line
    main = root.find("body/main")
    if root.get("dir") == "rtl":
        inline.remove_last_whitespace = end_line
        change_texts(main, keep_right_to_left)
        main.set("data-footer", keep_right_to_left(main.get("data-footer")))
    if root.get("lang").startswith(("ja", "ko", "zh")):
        for name in main.iterfind(".//div[@class='thumbs']/div/span"):
            stand_upright(name)
    if root.get("lang") == "ko":
        change_texts(main, keep_korean_words)
    if root.get("lang") == "ja":
        change_texts(main, keep_japanese_phrases)
    if root.get("lang").startswith("zh"):
        change_texts(main, keep_chinese_endings)


def keep_right_to_left(text):
    """Each piece of a line gets the direction of its first letter, which may be Latin, or none."""
    text = re.sub(r"(?<=[A-Za-z]) (?=[A-Za-z])", NO_BREAK_SPACE, text)
    return re.sub(r"(?:^|(?<=[ \n]))(?=[^ \n\u0590-\u06ff\u200f])", RIGHT_TO_LEFT_MARK, text)


def end_line(context, line):
    """From right to left, WeasyPrint's own leaves the room of a line's last blank in the middle of the line."""
    left = line.position_x
    remove_last_whitespace(context, line)
    if line.style["direction"] == "rtl":
        close_up(line, left)


def close_up(box, left):
    box.position_x = left
    x = box.content_box_x()
    for child in reversed(box.children):
        if not child.is_in_normal_flow():
            continue
        if isinstance(child, boxes.InlineBox):
            close_up(child, x)
        else:
            child.translate(dx=x - child.position_x)
        if isinstance(child, boxes.TextBox):
            child.pango_layout.text = child.text  # which has lost its blank
        x += child.margin_width()


def keep_korean_words(text):
    """In place of "word-break: keep-all"."""
    return re.sub(r"(?<![ \n])(?=[가-힣])|(?<=[가-힣])(?=[^ \n])", WORD_JOINER, text)


def keep_japanese_phrases(text):
    """In place of "word-break: auto-phrase": a phrase is a run of kanji or katakana, and the hiragana after it."""
    return re.sub(r"(?<![、。 \n])(?=[ぁ-ゖ])|(?<=[0-9々ァ-ヺー一-鿿])(?=[々ァ-ヺー一-鿿])", WORD_JOINER, text)


def keep_chinese_endings(text):
    """A line may end anywhere, but leaves no sentence's last letter alone."""
    return re.sub(r"(?<=[一-鿿])(?=[一-鿿](?:。|$))", WORD_JOINER, text)


def stand_upright(name):
    """In place of "writing-mode": the letters go one below the other, and only a long vowel's stroke is turned."""
    name.set("class", "upright")
    for letter in name.text.replace(" ", ""):
        SubElement(name, "b", {"class": "turned"} if letter == "ー" else {}).text = letter
    name.text = None


def change_texts(element, change):
    element.text = element.text and change(element.text)
    for child in element:
        if not child.tag.endswith("}svg"):
            change_texts(child, change)
        child.tail = child.tail and change(child.tail)


def draw_line(stream, box, _overflow, _ellipsis, x, y):
    """WeasyPrint's neither raises nor lowers marks, and tells the wrong letters to whoever searches Arabic or Hebrew."""
    size = box.style["font_size"]
    if size == 0 or not box.pango_layout.text:
        return []
    pango.pango_layout_set_single_paragraph_mode(box.pango_layout.layout, True)
    line, _ = box.pango_layout.get_first_line()
    stream.text_matrix(1, 0, 0, -1, x, y)
    run = line.runs[0]
    while run != ffi.NULL:
        draw_run(stream, run.data, box.pango_layout.text.encode(), size)
        run = run.next
    return []  # of emojis


def draw_run(stream, run, text, size):
    """Glyphs of one font and direction. A PDF measures along the line in thousandths of the size."""
    typeface = run.item.analysis.font
    font = stream.add_font(typeface)
    font.bbox = [-1000, -1000, 2000, 1500]
    stream.set_font_size(font.hash, size)
    scale = units_to_double(1000) / size

    shown = ""
    glyphs = run.glyphs.glyphs[0:run.glyphs.num_glyphs]
    for info in glyphs:
        glyph, place = info.glyph, info.geometry
        if glyph == pango.PANGO_GLYPH_EMPTY or glyph & pango.PANGO_GLYPH_UNKNOWN_FLAG:
            shown += f" {-place.width * scale:.0f} "
            continue
        if glyph not in font.widths:
            pango.pango_font_get_glyph_extents(typeface, glyph, ffi.NULL, stream.logical_rect)
            font.widths[glyph] = round(stream.logical_rect.width * scale)
        before = round(-place.x_offset * scale)
        after = round(font.widths[glyph] - place.width * scale) - before
        placed = f"{before or ''}<{glyph:04x}>{after or ''} "
        if place.y_offset:
            stream.stream.append(f"[{shown}] TJ {-units_to_double(place.y_offset):.3f} Ts [{placed}] TJ 0 Ts")
            shown = ""
        else:
            shown += placed
    stream.show_text(shown)
    if any(info.glyph in font.widths and info.glyph not in font.cmap for info in glyphs):
        note_letters(font, run, text[run.item.offset:run.item.offset + run.item.length])


def note_letters(font, run, text):
    """Tells the font which letters its glyphs stand for, where that is plain."""
    order = range(run.glyphs.num_glyphs)
    clusters = {}
    for i in reversed(order) if run.item.analysis.level % 2 else order:
        clusters.setdefault(run.glyphs.log_clusters[i], []).append(run.glyphs.glyphs[i].glyph)
    starts = sorted(clusters)
    for start, end in zip(starts, [*starts[1:], len(text)]):
        glyphs, letters = clusters[start], text[start:end].decode()
        if len(glyphs) in (1, len(letters)):
            for glyph, meaning in zip(glyphs, letters if len(glyphs) > 1 else [letters]):
                if glyph in font.widths:
                    font.cmap.setdefault(glyph, meaning)
