// Comforts only: the chapter list works without this script.
'use strict';

const chapters = [...document.querySelectorAll('nav a')].map(link => ({link, section: document.querySelector(link.hash)}));

for (const {link, section} of chapters) {
  const drawing = section.querySelector('.module svg');
  if (drawing) link.prepend(drawing.cloneNode(true));
}

function markCurrentChapter() {
  const current = chapters.findLast(({section}) => section.getBoundingClientRect().top < innerHeight / 3) ?? chapters[0];
  for (const {link} of chapters) link.ariaCurrent = link === current.link ? 'location' : null;
}

// A word that is wider than its place shrinks, as in print.
function fitWords() {
  const content = document.createRange();
  for (const place of document.querySelectorAll('h1, h2, th, .grid td, .card, .board b')) {
    place.style.fontSize = '';
    const {fontSize, paddingLeft, paddingRight} = getComputedStyle(place);
    const room = place.clientWidth - parseFloat(paddingLeft) - parseFloat(paddingRight);
    content.selectNodeContents(place);
    const {width} = content.getBoundingClientRect();
    if (width > room + 1) place.style.fontSize = parseFloat(fontSize) * room / width + 'px';
  }
}

document.fonts.ready.then(fitWords);
addEventListener('resize', fitWords);

addEventListener('scroll', markCurrentChapter, {passive: true});
markCurrentChapter();
