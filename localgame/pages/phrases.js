// Lines end between phrases: no word is torn, and no last line has a single letter.
const phraseEnd = /[、。！？](?![」』）])|((?![おご])\p{sc=Hira}|[」』）])(?=[「『（]|[おご]?\p{sc=Han}|\p{sc=Kana})/gu;

function keepPhrases() {
  for (const paragraph of document.querySelectorAll('p, li')) {
    if (paragraph.childElementCount > 0) continue;
    const phrases = paragraph.textContent.trim().replace(phraseEnd, '$&\n').trim().split('\n').map(words => {
      const phrase = document.createElement('span');
      phrase.style.display = 'inline-block';  // breaks all the same where it is wider than the page
      phrase.textContent = words;
      return phrase;
    });
    paragraph.replaceChildren(...phrases);
  }
}
