/** Reads "18:30", "1830", "830", "18 Uhr", "18 h 30", "3pm", "6.30 p.m." or "6", and what the language itself writes for "am" and "pm". */
export function parseTime(text: string, locale: string): { hour: number; minute: number } | null {
  const [, hours, minutes = '0', rest = ''] = /^\s*(\d{1,2}?)(?:\s*\D?\s*(\d{2}))?\s*(\D*)$/.exec(text) ?? [];
  const named = plain(rest);
  // "8 in the evening" isn't eight in the morning, and neither is "8 this evening".
  const isInWords = nameHalves(locale, 'long').some(name => named.endsWith(name.split(/[\s’]/).at(-1)!));
  if (!hours || isInWords) return null;
  const halves = nameHalves(locale).map(plain);
  const half = [
    ['am', 'a', halves[1]],
    ['pm', 'p', halves[13]],
  ].findIndex(words => words.includes(named));
  const hour = half < 0 ? Number(hours) : (Number(hours) % 12) + 12 * half;
  return hour < 24 && Number(minutes) < 60 ? { hour, minute: Number(minutes) } : null;
}

const plain = (word: string) => word.replace(/[\s.]/g, '').toLowerCase();

/** What each hour has in place of "am" and "pm", or in words, such as "in the evening". */
function nameHalves(locale: string, dayPeriod?: 'long'): string[] {
  const format = new Intl.DateTimeFormat(locale, { hour: 'numeric', hour12: true, dayPeriod, timeZone: 'UTC' });
  return Array.from({ length: 24 }, (_, hour) => {
    const parts = format.formatToParts(Date.UTC(2000, 0, 1, hour));
    return parts.find(({ type }) => type === 'dayPeriod')!.value;
  });
}
