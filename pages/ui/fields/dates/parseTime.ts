/** Reads "18:30", "1830", "830", "18 Uhr", "3pm", "6.30 p.m." or "6", and what the language itself writes for "am" and "pm". */
export function parseTime(text: string, locale: string): { hour: number; minute: number } | null {
  const [, hours, minutes = '0', rest = ''] = /^\s*(\d{1,2}?)(?:\D?(\d{2}))?\s*(\D*)$/.exec(text) ?? [];
  if (!hours) return null;
  const [morning, afternoon] = halvesOfDay(locale);
  const half = [
    ['am', 'a', morning],
    ['pm', 'p', afternoon],
  ].findIndex(words => words.includes(plain(rest)));
  const hour = half < 0 ? Number(hours) : (Number(hours) % 12) + 12 * half;
  return hour < 24 && Number(minutes) < 60 ? { hour, minute: Number(minutes) } : null;
}

const plain = (word: string) => word.replace(/[\s.]/g, '').toLowerCase();

function halvesOfDay(locale: string): string[] {
  const format = new Intl.DateTimeFormat(locale, { hour: 'numeric', hour12: true, timeZone: 'UTC' });
  return [1, 13].map(hour => {
    const parts = format.formatToParts(Date.UTC(2000, 0, 1, hour));
    return plain(parts.find(({ type }) => type === 'dayPeriod')!.value);
  });
}
