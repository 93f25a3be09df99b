// Lines end between phrases: no word is torn, and no last line has a single letter.
const phraseEnd = /[、。！？](?![」』）])|((?![おご])\p{sc=Hira}|[」』）])(?=[「『（]|[おご]?\p{sc=Han}|\p{sc=Kana})/gu;

function keepPhrases() {
  for (const paragraph of document.querySelectorAll('p, li')) {
    if (paragraph.childElementCount > 0) continue;
    const text = paragraph.textContent.trim().replace(/\s+/g, ' ');
    const phrases = text.replace(phraseEnd, '$&\n').trim().split('\n').map(words => {
      const phrase = document.createElement('span');
      phrase.style.display = 'inline-block';  // breaks all the same where it is wider than the page
      phrase.style.whiteSpace = 'pre-wrap';   // a blank at its end is seen
      phrase.textContent = words;
      return phrase;
    });
    paragraph.replaceChildren(...phrases);
  }
}
