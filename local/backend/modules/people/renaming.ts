const dayMs = 86_400_000;
const daysBetween = 30;
const mostInAYear = 3;
/** As long as this a former name stays whoever's it was, and leads on. */
const daysKept = 30;

const after = (time: string, days: number) => new Date(Date.parse(time) + days * dayMs).toISOString();
const age = (time: string) => (Date.now() - Date.parse(time)) / dayMs;

export const isStillKept = (givenUpAt: string): boolean => age(givenUpAt) < daysKept;

/** When somebody may change a public name again, from when they gave up its former ones. */
export function renamingAfter(givenUp: string[]) {
  const last = givenUp.toSorted().at(-1);
  const used = givenUp.filter(time => age(time) < 365).length;
  const isTooSoon = last !== undefined && age(last) < daysBetween;
  const isOverLimit = used >= mostInAYear;
  return {
    changeAllowed: !isTooSoon && !isOverLimit,
    refusal: isTooSoon ? 'COOLDOWN' : isOverLimit ? 'YEARLY_LIMIT' : null,
    nextAllowedAt: last === undefined ? null : after(last, isOverLimit ? 365 : daysBetween),
    serverNow: new Date().toISOString(),
    renamesUsed: used,
    renamesRemaining: Math.max(0, mostInAYear - used),
    renameLimit: mostInAYear,
  };
}

/** The name given up last, as long as it is kept. */
export function lastFormer(names: readonly { name: string; given_up_at: string }[], current: string | null) {
  const last = names
    .filter(({ name, given_up_at }) => name !== current && isStillKept(given_up_at))
    .toSorted((a, b) => b.given_up_at.localeCompare(a.given_up_at))[0];
  return last ? { name: last.name, until: after(last.given_up_at, daysKept) } : { name: null, until: null };
}
