"""Prints the manual's web page with WeasyPrint: typeset.py PAGE PDF

Each element of the class "page" becomes one sheet. They are laid out one by one, so that a page which a language has
filled too well can be set closer without the others. No font takes part but those of the page.
"""

import copy
import ctypes.util
import gc
import os
import sys
import tempfile
import warnings
from pathlib import Path
from xml.etree.ElementTree import Element, SubElement

gc.disable()  # what is made here lives until the end, and looking through it took a quarter of the time
os.environ["FONTCONFIG_FILE"] = str(Path(__file__).resolve().with_name("no-system-fonts.conf"))
ctypes.util.find_library = lambda name: None  # runs a compiler for each name that a library has on other systems
warnings.filterwarnings("ignore", "No fonts configured")
sys.path.sort(key=lambda folder: "local/lib/python" in folder)  # where pip puts what may not fit Debian's WeasyPrint

from cssselect2 import ElementWrapper
from weasyprint import CSS, HTML
from weasyprint.formatting_structure import boxes
from weasyprint.html import HTML_HANDLERS, handle_svg
from weasyprint.text.fonts import FontConfiguration

import scripts

# Lengths are in pixels, 96 to the inch. A page is laid out on a sheet that is longer than the Letter of print.css and
# then cut: at the end of a sheet WeasyPrint may drop the rest of a floating table without a word.
PAPER_WIDTH, PAPER_HEIGHT, SPARE_HEIGHT = 816, 1056, 2000
# A page that is too full even when set close gets smaller type, step by step.
SIZE_STEP, LEAST_SIZE = 2 / 3, 12.5
# Words that are wider than their place shrink on their own, but no further than to this share of their size.
LEAST_SHARE = 0.65
SLACK = 0.5


class NoRoom(Exception):
    pass


def set_drawings_aside(root):
    """Half of the elements are inside drawings, and WeasyPrint would work out a style for each that nothing reads."""
    tag, drawings = "{http://www.w3.org/2000/svg}svg", {}
    for element in root.iter(tag):
        drawings[element] = copy.copy(element)
        del element[:]
    HTML_HANDLERS[tag] = lambda element, *rest: handle_svg(drawings[element], *rest)


def sheets_of(book):
    """For each page a document that has nothing else in its body."""
    root = book.etree_element
    main = root.find("body/main")
    for section in main:
        for page in section:
            tree = Element("html", root.attrib)
            SubElement(tree, "head").append(root.find("head/title"))
            SubElement(SubElement(SubElement(tree, "body"), "main", main.attrib),
                       "section", section.attrib).append(page)
            sheet = copy.copy(book)
            sheet.etree_element = tree
            yield sheet


def root_of(page):
    return page._page_box.children[0]


def cut_to_length(page):
    page.height = PAPER_HEIGHT
    for footer in page._page_box.children[1:]:
        footer.translate(dy=-SPARE_HEIGHT)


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
    def __init__(self, book):
        self.fonts = FontConfiguration()
        self.styles = [CSS(string=style.text, font_config=self.fonts)
                       for style in book.etree_element.iterfind("head/style") if style.get("media") != "screen"]

    def lay_out(self, sheet, number):
        sheet.wrapper_element = ElementWrapper.from_html_root(sheet.etree_element)
        size = f"{PAPER_WIDTH}px {PAPER_HEIGHT + SPARE_HEIGHT}px"
        paper = CSS(string=f"@page {{ size: {size}; counter-reset: page {number} }}")
        # The fonts come cut down already.
        return sheet.render(stylesheets=[*self.styles, paper], font_config=self.fonts, optimize_size=())

    def fit(self, sheet, number):
        """The sheet as a document of one page."""
        html = sheet.etree_element
        while True:
            document = self.lay_out(sheet, number)
            if self.shrink_wide_words(document, number):
                document = self.lay_out(sheet, number)
            page = document.pages[0]
            if root_of(page).margin_height() <= page._page_box.height - SPARE_HEIGHT:
                cut_to_length(page)
                return document
            if html.get("class") != "close":
                html.set("class", "close")
                continue
            size = root_of(page).style["font_size"] - SIZE_STEP
            if size < LEAST_SIZE:
                raise NoRoom(f"page {number} has more text than fits on it")
            html.set("style", f"font-size: {size}px")

    @staticmethod
    def shrink_wide_words(document, number):
        """Says whether there were any."""
        root, sizes = root_of(document.pages[0]), {}
        for box, share in too_wide(root):
            texts = texts_in(box)
            if share < LEAST_SHARE:
                raise NoRoom(f"page {number} has no room for \"{' '.join(text.text for text in texts)}\"")
            for text in texts:
                size = 0.98 * share * text.style["font_size"] / root.style["font_size"]
                sizes[text.element] = min(size, sizes.get(text.element, size))
        for element, size in sizes.items():
            element.set("style", f"{element.get('style', '')}; font-size: {size:.3f}rem")
        return bool(sizes)


def typeset(page, pdf):
    book = HTML(string=page.read_text("utf-8"))
    scripts.prepare(book.etree_element)
    set_drawings_aside(book.etree_element)
    typesetter = Typesetter(book)
    documents = [typesetter.fit(sheet, number) for number, sheet in enumerate(sheets_of(book), 1)]
    documents[0].copy(document.pages[0] for document in documents).write_pdf(pdf)


if __name__ == "__main__":
    with tempfile.TemporaryDirectory() as tempfile.tempdir:
        try:
            typeset(Path(sys.argv[1]), sys.argv[2])
        except NoRoom as error:
            sys.exit(f"{sys.argv[2]}: {error}")
    os._exit(0)  # without taking a million objects apart
