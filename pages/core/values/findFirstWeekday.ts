/** With which day a week begins for readers of `tag`, counted from Sunday as 0. */
export function findFirstWeekday(tag: string): number {
  const info = new Intl.Locale(tag) as Intl.Locale & { getWeekInfo(): { firstDay: number } };
  return info.getWeekInfo().firstDay % 7;
}
