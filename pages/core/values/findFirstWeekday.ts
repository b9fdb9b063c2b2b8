/** Asking takes long, and every list that writes a time asks for the same. */
const known = new Map<string, number>();

/** With which day a week begins for readers of `tag`, counted from Sunday as 0. */
export function findFirstWeekday(tag: string): number {
  const day = known.get(tag) ?? readFirstWeekday(tag);
  known.set(tag, day);
  return day;
}

function readFirstWeekday(tag: string): number {
  const info = new Intl.Locale(tag) as Intl.Locale & { getWeekInfo(): { firstDay: number } };
  return info.getWeekInfo().firstDay % 7;
}
