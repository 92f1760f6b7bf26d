// Comforts only: the chapter list works without this script.
'use strict';

const chapters = [...document.querySelectorAll('nav a')]
  .map(link => ({link, section: document.querySelector(link.hash)}));

// Only a drawing with a role tells a screen reader more than the words around it.
for (const drawing of document.querySelectorAll('svg:not([role])')) drawing.setAttribute('aria-hidden', 'true');

for (const {link, section} of chapters) {
  const drawing = section.querySelector('.module svg');
  if (drawing) link.prepend(drawing.cloneNode(true));
}

function markCurrentChapter() {
  const begun = chapters.filter(({section}) => section.getBoundingClientRect().top < innerHeight / 3);
  const current = begun.pop() || chapters[0];
  for (const {link} of chapters)
    if (link === current.link) link.setAttribute('aria-current', 'location');
    else link.removeAttribute('aria-current');
}

// A word that is wider than its place shrinks, as in print.
function fitWords() {
  const content = document.createRange();
  const places = 'h1, h2, th, figcaption, .grid td, .edition td, .timer td, .pictured td, .card, ' +
    '.board b, .passwords p';
  // The list of chapters is as wide as the page, and so comes last.
  for (const place of [...document.querySelectorAll(places), ...document.querySelectorAll('nav a')]) {
    place.style.fontSize = '';
    const {fontSize, paddingLeft, paddingRight} = getComputedStyle(place);
    const room = Math.max(1, place.clientWidth - parseFloat(paddingLeft) - parseFloat(paddingRight));
    content.selectNodeContents(place);
    // Where the reader has text enlarged, a size does not come out as it is set, and the first try is too large.
    for (let size = parseFloat(fontSize), tries = 3; tries > 0; --tries) {
      const {width} = content.getBoundingClientRect();
      if (width <= room + 1) break;
      size *= room / width;
      place.style.fontSize = size + 'px';
    }
  }
}

// In print, only the typesetter can tell which pages are too full. For a browser, all are set close.
document.documentElement.className = 'close';

addEventListener('scroll', markCurrentChapter, {passive: true});
markCurrentChapter();

document.fonts.ready.then(fitWords);
addEventListener('resize', fitWords);
// Some browsers enlarge the text of an open page. The oldest phones don't have this.
if (window.ResizeObserver) new ResizeObserver(fitWords).observe(document.querySelector('main'));
