import { useState } from 'react';
import { serverClock } from '#core/backend/serverClock.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';

const day = 86_400_000;
const spans = { always: undefined, week: 7 * day, month: 30 * day };
type Span = keyof typeof spans;

/** How far back shares are shown. `since` is taken when somebody chooses, so that all pages belong together. */
export function useShareSpan() {
  const { t } = useTranslation('sharing');
  const [{ value, since }, setRange] = useState<{ value: Span; since: string | null }>({
    value: 'always',
    since: null,
  });
  function choose(next: Span) {
    const length = spans[next];
    setRange({ value: next, since: length ? new Date(serverClock.now() - length).toISOString() : null });
  }
  const options = (['always', 'week', 'month'] as const).map(span => ({ value: span, label: t(`shares.${span}`) }));
  return { since, choose, choice: { value, options } };
}
