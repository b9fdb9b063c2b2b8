import { useState } from 'react';
import { cutText } from '#core/values/cutText.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Heard } from '#ui/controls/Heard.tsx';
import type { MessageRow } from '../rows/messageRow.ts';

interface HeardArrivalsProps {
  rows: readonly MessageRow[];
  /** What is added to the end was written just now, and not loaded by scrolling down or found by a search. */
  isAtNewest: boolean;
}

/** So many stay at hand, for somebody who goes back to them. */
const remembered = 5;
const longestReading = 500;

/** Says to assistive technology what others write. The list itself can't: its rows come and go while somebody scrolls. */
export function HeardArrivals({ rows, isAtNewest }: HeardArrivalsProps) {
  const { t } = useTranslation('messaging');
  const last = rows.at(-1)?.id;
  const [heard, setHeard] = useState({ last, arrivals: [] as readonly MessageRow[] });
  if (last !== heard.last) {
    const known = rows.findLastIndex(({ id }) => id === heard.last);
    const added = isAtNewest && known >= 0 ? rows.slice(known + 1) : [];
    const arrivals = [...heard.arrivals, ...added.filter(({ isOwn, isHidden }) => !isOwn && !isHidden)];
    setHeard({ last, arrivals: arrivals.slice(-remembered) });
  }
  return (
    <div role="log" aria-label={t('redesign.timelineAria')}>
      {heard.arrivals.map(({ id, message, member }) => (
        <Heard key={id}>
          {member?.displayName}: {cutText(message.body, longestReading) || t('composer.attachment')}
        </Heard>
      ))}
    </div>
  );
}
