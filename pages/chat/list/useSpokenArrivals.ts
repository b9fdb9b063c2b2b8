import { useEffect, useRef } from 'react';
import { cutText } from '#core/values/cutText.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { MessageRow } from './messageRow.ts';

declare global {
  interface Document {
    /** Speaks through the person's screen reader, after what that is saying. Older browsers lack it. */
    ariaNotify?(text: string): void;
  }
}

const longestReading = 500;

/**
 * Reads aloud what others write, to those who can't see it. The list itself can't be a live region: its rows come and go
 * while somebody scrolls. `isAtNewest` tells that what is added to the end was written just now.
 */
export function useSpokenArrivals(rows: readonly MessageRow[], isAtNewest: boolean): void {
  const { t } = useTranslation('messaging');
  const last = rows.at(-1)?.id;
  const before = useRef({ last, isAtNewest });
  useEffect(() => {
    const known = before.current;
    before.current = { last, isAtNewest };
    if (known.last === last || !known.isAtNewest || !isAtNewest) return;
    const place = rows.findLastIndex(({ id }) => id === known.last);
    // The one that was the last is gone.
    if (place < 0 && known.last !== undefined) return;
    for (const { message, member, isOwn, isHidden } of rows.slice(place + 1)) {
      if (isOwn || isHidden) continue;
      const words = cutText(message.body, longestReading) || t('composer.attachment');
      document.ariaNotify?.([member?.displayName, words].filter(Boolean).join(': '));
    }
  }, [rows, last, isAtNewest, t]);
}
