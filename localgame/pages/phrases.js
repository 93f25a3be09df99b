// No last line of a single letter: the last phrase of each paragraph stays together.
function keepPhrases() {
  for (const paragraph of document.querySelectorAll('p, li')) {
    const words = paragraph.textContent, start = words.search(/([おご]?\p{sc=Han}+[^\p{sc=Han}、]*|[^\p{sc=Han}、]+)$/u);
    if (start < 0 || paragraph.childElementCount > 0) continue;
    const end = document.createElement('span');
    end.style.display = 'inline-block';  // breaks all the same where it is wider than the page
    end.textContent = words.slice(start);
    paragraph.textContent = words.slice(0, start);
    paragraph.append(end);
  }
}
