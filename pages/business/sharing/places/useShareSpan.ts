import { useState } from 'react';
import { serverClock } from '#core/backend/serverClock.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';

const day = 86_400_000;
const spans = { always: undefined, week: 7 * day, month: 30 * day };
export type ShareSpan = keyof typeof spans;

function begin(value: ShareSpan) {
  const length = spans[value];
  return { value, since: length ? new Date(serverClock.now() - length).toISOString() : null };
}

/** How far back shares are shown. `since` is taken when somebody chooses, so that all pages belong together. */
export function useShareSpan(first: ShareSpan = 'always') {
  const { t } = useTranslation('sharing');
  const [{ value, since }, setRange] = useState(() => begin(first));
  const choose = (next: ShareSpan) => setRange(begin(next));
  const options = (['always', 'week', 'month'] as const).map(span => ({ value: span, label: t(`shares.${span}`) }));
  return { since, choose, choice: { value, options } };
}
