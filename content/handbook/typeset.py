"""Prints the manual's web page with WeasyPrint: typeset.py WEB_FOLDER PDF

Each element of the class "page" becomes one sheet. They are laid out one by one, so that a page which a language has
filled too well can be set closer without the others. No font takes part but those of the folder.
"""

import copy
import ctypes.util
import gc
import math
import os
import re
import sys
import tempfile
import warnings
from pathlib import Path
from types import SimpleNamespace
from xml.etree.ElementTree import Element, SubElement

gc.disable()  # what is made here lives until the end, and looking through it took a quarter of the time
os.environ["FONTCONFIG_FILE"] = str(Path(__file__).resolve().with_name("no-system-fonts.conf"))
ctypes.util.find_library = lambda name: None  # runs a compiler for each name that a library has on other systems
warnings.filterwarnings("ignore", "No fonts configured")

from cssselect2 import ElementWrapper
from weasyprint import CSS, HTML, svg
from weasyprint.css.properties import INITIAL_VALUES
from weasyprint.draw import draw_first_line
from weasyprint.formatting_structure import boxes
from weasyprint.text.fonts import FontConfiguration
from weasyprint.text.line_break import split_first_line

# The classes of print.css that a page is tried with, until it fits.
SETTINGS = ["", "close", "close smaller", "close smaller2", "close smaller3"]
# Words that are wider than their place shrink on their own, but no further than to this share of their size.
LEAST_SHARE = 0.7
SLACK = 0.5  # in pixels

RIGHT_TO_LEFT_MARK, WORD_JOINER, NO_BREAK_SPACE = "\u200f", "\u2060", "\u00a0"


def keep_right_to_left(text):
    """WeasyPrint takes the direction of each piece of a line from its first letter, which may be Latin or none."""
    text = re.sub(r"(?<=[A-Za-z]) (?=[A-Za-z])", NO_BREAK_SPACE, text)
    return re.sub(r"(?:^|(?<=[ \n]))(?=[^ \n\u0590-\u06ff\u200f])", RIGHT_TO_LEFT_MARK, text)


def keep_korean_words(text):
    """WeasyPrint has no "word-break: keep-all"."""
    return re.sub(r"(?<=\S)(?=[가-힣])|(?<=[가-힣])(?=[(A-Za-z0-9])", WORD_JOINER, text)


def change_texts(element, change):
    element.text = element.text and change(element.text)
    for child in element:
        if not child.tag.endswith("}svg"):
            change_texts(child, change)
        child.tail = child.tail and change(child.tail)


def draw_word(drawing, node, font_size):
    """A drawing's centred text, in one piece. WeasyPrint goes letter by letter, which neither joins nor turns them."""
    style = INITIAL_VALUES | {
        "font_family": node.get("font-family").split(", "), "font_size": font_size, "font_weight": 700}
    layout, _, _, width, _, _ = split_first_line(node.text, style, drawing.context, math.inf, 0)
    layout.reactivate(style)
    x, y = drawing.point(node.get("x"), node.get("y"), font_size)
    drawing.stream.push_state()
    drawing.stream.begin_text()
    drawing.fill_stroke(node, font_size, text=True)
    draw_first_line(drawing.stream, SimpleNamespace(pango_layout=layout, style=style), "none", "none", x - width / 2, y)
    drawing.stream.end_text()
    drawing.stream.pop_state()


def sheets_of(book):
    """For each page a document that has nothing else in its body."""
    root = book.etree_element
    main = root.find("body/main")
    for section in main:
        for page in section:
            tree = Element("html", root.attrib)
            SubElement(tree, "head").append(root.find("head/title"))
            SubElement(SubElement(SubElement(tree, "body"), "main", main.attrib), "section", section.attrib).append(page)
            sheet = copy.copy(book)
            sheet.etree_element = tree
            yield sheet


def children_of(box):
    # What is placed absolutely stands in the tree as a placeholder.
    return [getattr(child, "_box", child) for child in getattr(box, "children", ())]


def too_wide(box):
    """Each line and table below the box that sticks out, with the share of it that there is room for."""
    for child in children_of(box):
        is_table = getattr(child, "is_table_wrapper", False)
        if (is_table or isinstance(child, boxes.LineBox)) and child.width > box.width + SLACK:
            yield child, box.width / child.width
        yield from too_wide(child)


def texts_in(box):
    return [inner for inner in box.descendants() if isinstance(inner, boxes.TextBox)]


class Typesetter:
    def __init__(self, book, folder):
        self.fonts = FontConfiguration()
        links = book.etree_element.iterfind("head/link[@rel='stylesheet']")
        self.styles = [CSS(filename=folder / link.get("href"), font_config=self.fonts)
                       for link in links if link.get("media") != "screen"]

    def lay_out(self, sheet, number):
        sheet.wrapper_element = ElementWrapper.from_html_root(sheet.etree_element)
        folio = CSS(string=f"@page {{ counter-reset: page {number} }}")
        # The fonts come cut down already.
        return sheet.render([*self.styles, folio], font_config=self.fonts, optimize_size=())

    def fit(self, sheet, number):
        """The sheet as a document of one page."""
        for setting in SETTINGS:
            sheet.etree_element.set("class", setting)
            document = self.lay_out(sheet, number)
            if self.shrink_wide_words(document, number):
                document = self.lay_out(sheet, number)
            if len(document.pages) == 1:
                return document
        sys.exit(f"Page {number} has more text than fits on it")

    @staticmethod
    def shrink_wide_words(document, number):
        """Says whether there were any."""
        sizes = {}
        for root in (page._page_box.children[0] for page in document.pages):
            for box, share in too_wide(root):
                texts = texts_in(box)
                if share < LEAST_SHARE:
                    sys.exit(f"Page {number} has no room for \"{' '.join(text.text for text in texts)}\"")
                for text in texts:
                    size = 0.98 * share * text.style["font_size"] / root.style["font_size"]
                    sizes[text.element] = min(size, sizes.get(text.element, size))
        for element, size in sizes.items():
            element.set("style", f"{element.get('style', '')}; font-size: {size:.3f}rem")
        return bool(sizes)


def typeset(folder, pdf):
    svg.TAGS["text"] = draw_word
    book = HTML(string=(folder / "index.html").read_text("utf-8"), base_url=str(folder / "index.html"))
    root = book.etree_element
    if root.get("dir") == "rtl":
        change_texts(root.find("body"), keep_right_to_left)
    if root.get("lang") == "ko":
        change_texts(root.find("body"), keep_korean_words)

    typesetter = Typesetter(book, folder)
    documents = [typesetter.fit(sheet, number) for number, sheet in enumerate(sheets_of(book), 1)]
    documents[0].copy(document.pages[0] for document in documents).write_pdf(pdf)


if __name__ == "__main__":
    with tempfile.TemporaryDirectory() as tempfile.tempdir:
        typeset(Path(sys.argv[1]), sys.argv[2])
    os._exit(0)  # without taking a million objects apart
