import { useEffect, useEffectEvent, useRef } from 'react';
import { cutText } from '#core/values/cutText.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';

declare global {
  interface Document {
    /** Speaks through the person's screen reader, after what that is saying. Older browsers lack it. */
    ariaNotify?(text: string): void;
  }
}

interface SpokenRow {
  readonly id: string;
  readonly message: { readonly body: string };
  readonly isOwn: boolean;
  /** The reader has blocked who wrote it. */
  readonly isHidden?: boolean;
}

interface Arrivals<Row> {
  /** What is added to the end was written just now. */
  readonly isAtNewest: boolean;
  nameOf(row: Row): string | undefined;
  /** Hears how much was read aloud. */
  onArrive?(count: number): void;
}

const longestReading = 500;

/**
 * Reads aloud what others write, to those who can't see it. The list itself can't be a live region: its rows come and go
 * while somebody scrolls.
 */
export function useSpokenArrivals<Row extends SpokenRow>(rows: readonly Row[], arrivals: Arrivals<Row>): void {
  const { isAtNewest } = arrivals;
  const { t } = useTranslation('messaging');
  const last = rows.at(-1)?.id;
  const before = useRef({ last, isAtNewest });
  const speak = useEffectEvent((arrived: readonly Row[]) => {
    for (const row of arrived) {
      const words = cutText(row.message.body, longestReading) || t('composer.attachment');
      document.ariaNotify?.([arrivals.nameOf(row), words].filter(Boolean).join(': '));
    }
    if (arrived.length) arrivals.onArrive?.(arrived.length);
  });
  useEffect(() => {
    const known = before.current;
    before.current = { last, isAtNewest };
    if (known.last === last || !known.isAtNewest || !isAtNewest) return;
    const place = rows.findLastIndex(({ id }) => id === known.last);
    // The one that was the last is gone.
    if (place < 0 && known.last !== undefined) return;
    speak(rows.slice(place + 1).filter(({ isOwn, isHidden }) => !isOwn && !isHidden));
  }, [rows, last, isAtNewest]);
}
