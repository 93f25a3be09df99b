// No last line of a single letter: the last phrase of each paragraph stays together.
function keepPhrases() {
  for (const paragraph of document.querySelectorAll('p, li')) {
    const words = paragraph.textContent, start = words.search(/[おご]?\p{sc=Han}+[^\p{sc=Han}]*$/u);
    if (start < 0 || paragraph.childElementCount > 0) continue;
    const end = document.createElement('span');
    end.style.whiteSpace = 'nowrap';
    end.textContent = words.slice(start);
    paragraph.textContent = words.slice(0, start);
    paragraph.append(document.createElement('wbr'), end);
  }
}
