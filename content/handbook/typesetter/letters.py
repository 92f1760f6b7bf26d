"""How letters get into the PDF. Until 65, WeasyPrint tells the wrong ones to whoever searches Arabic or Hebrew, and 57
neither raises nor lowers marks."""

from weasyprint import draw
from weasyprint.text.ffi import ffi, pango

UNITS = 1024  # to the pixel


def mend(version):
    place = getattr(draw, "text", draw)
    draw_line = draw_with_marks if version == 57 else place.draw_first_line

    def draw_and_tell(stream, box, *rest):
        if not box.text.strip():
            return []
        pango.pango_layout_set_single_paragraph_mode(box.pango_layout.layout, True)
        tell_letters(stream, box.pango_layout)
        return draw_line(stream, box, *rest)

    place.draw_first_line = draw_and_tell


def runs_of(layout):
    """The pieces of its line that have one font and direction."""
    line, _ = layout.get_first_line()
    run = line.runs[0]
    while run != ffi.NULL:
        yield run.data
        run = run.next


def glyphs_of(run):
    return run.glyphs.glyphs[0:run.glyphs.num_glyphs]


def is_drawn(glyph):
    return glyph != pango.PANGO_GLYPH_EMPTY and not glyph & pango.PANGO_GLYPH_UNKNOWN_FLAG


def tell_letters(stream, layout):
    """Tells the fonts which letters their glyphs stand for, where that is plain."""
    text = layout.text.encode()
    for run in runs_of(layout):
        known = stream.add_font(run.item.analysis.font).cmap
        glyphs = [info.glyph for info in glyphs_of(run)]
        if all(glyph in known for glyph in glyphs):
            continue
        clusters = {}
        for i in reversed(range(len(glyphs))) if run.item.analysis.level % 2 else range(len(glyphs)):
            clusters.setdefault(run.glyphs.log_clusters[i], []).append(glyphs[i])
        starts = sorted(clusters)
        for start, end in zip(starts, [*starts[1:], run.item.length]):
            letters = text[run.item.offset + start:run.item.offset + end].decode()
            if len(clusters[start]) in (1, len(letters)):
                for glyph, meaning in zip(clusters[start], letters if len(clusters[start]) > 1 else [letters]):
                    if is_drawn(glyph):
                        known.setdefault(glyph, meaning)


def draw_with_marks(stream, box, _overflow, _ellipsis, x, y):
    size = box.style["font_size"]
    if size > 0:
        stream.text_matrix(1, 0, 0, -1, x, y)
        for run in runs_of(box.pango_layout):
            draw_run(stream, run, size)
    return []  # of emojis


def draw_run(stream, run, size):
    """A PDF measures along the line in thousandths of the size."""
    typeface = run.item.analysis.font
    font = stream.add_font(typeface)
    font.bbox = [-1000, -1000, 2000, 1500]
    stream.set_font_size(font.hash, size)
    scale = 1000 / UNITS / size

    shown = ""
    for info in glyphs_of(run):
        glyph, place = info.glyph, info.geometry
        if not is_drawn(glyph):
            shown += f" {-place.width * scale:.0f} "
            continue
        if glyph not in font.widths:
            pango.pango_font_get_glyph_extents(typeface, glyph, ffi.NULL, stream.logical_rect)
            font.widths[glyph] = round(stream.logical_rect.width * scale)
        before = round(-place.x_offset * scale)
        after = round(font.widths[glyph] - place.width * scale) - before
        placed = f"{before or ''}<{glyph:04x}>{after or ''} "
        if place.y_offset:
            stream.stream.append(f"[{shown}] TJ {-place.y_offset / UNITS:.3f} Ts [{placed}] TJ 0 Ts")
            shown = ""
        else:
            shown += placed
    stream.show_text(shown)
