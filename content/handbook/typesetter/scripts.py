"""What WeasyPrint lacks for scripts that join, carry marks or run from right to left. Browsers need none of it."""

import re
from xml.etree.ElementTree import SubElement

from weasyprint import __version__
from weasyprint.formatting_structure import boxes
from weasyprint.layout import inline
from weasyprint.layout.inline import remove_last_whitespace

import letters

RIGHT_TO_LEFT_MARK, WORD_JOINER, NO_BREAK_SPACE = "\u200f", "\u2060", "\u00a0"


def prepare(root):
    """For the document with this root element."""
    version = int(__version__.split(".")[0])
    if version < 65:
        letters.mend(version)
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
