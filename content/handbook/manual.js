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

addEventListener('scroll', markCurrentChapter, {passive: true});
markCurrentChapter();
