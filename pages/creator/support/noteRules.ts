export const longestNote = 160;
export const mostWords = 20;

const markup = /<\/?[a-z!][^>]*>/i;
/** Also without a scheme: `example.org/help`. A bare name has to end as most do, since people forget blanks: "Nice.Go on". */
const link = /\b(?:https?:|www\.)|\b[\p{L}\d-]+\.(?:[a-z]{2,}\/|(?:com|net|org|info|io|app|dev|gg|tv)(?![\p{L}\d]))/iu;

export const tidyNote = (body: string): string => body.normalize('NFC').replaceAll(/\s+/g, ' ').trim();

export const countWords = (body: string): number => tidyNote(body).split(' ').filter(Boolean).length;

/** Why a tidy note can't stand on the wall, in the words of the backend. */
export function findNoteFault(body: string): string | undefined {
  if (!body) return 'NOTE_EMPTY';
  if (body.length > longestNote) return 'NOTE_TOO_LONG';
  if (countWords(body) > mostWords) return 'NOTE_WORD_LIMIT';
  if (markup.test(body)) return 'NOTE_HTML_DENIED';
  return link.test(body) ? 'NOTE_LINKS_DENIED' : undefined;
}
