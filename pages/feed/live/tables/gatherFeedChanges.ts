import type { FeedTable } from './feedRealtimeTablePolicy.ts';

export interface RowChange {
  readonly table: FeedTable;
  readonly type: 'INSERT' | 'UPDATE' | 'DELETE';
  readonly sourceId?: string | undefined;
}

const quietTime = 400;

/**
 * Hands on at once what concerns one known entry, each deletion once. Everything else only says that the feed isn't what
 * it was: a burst of it is told as one, when it is over.
 */
export function gatherFeedChanges(tell: (change: RowChange | 'return') => void) {
  const deleted = new Set<string>();
  let waiting: RowChange | 'return' | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function settle(): void {
    deleted.clear();
    const last = waiting;
    waiting = undefined;
    if (last) tell(last);
  }

  return {
    add(change: RowChange | 'return'): void {
      clearTimeout(timer);
      timer = setTimeout(settle, quietTime);
      if (change === 'return') {
        waiting = change;
        return;
      }
      const { table, type, sourceId } = change;
      const key = `${table.table}:${sourceId}`;
      if (sourceId && type === 'DELETE') {
        if (!deleted.has(key)) tell(change);
        deleted.add(key);
      } else if (sourceId && (type === 'UPDATE' || table.isEntry)) {
        deleted.delete(key);
        tell(change);
      } else if (waiting !== 'return') waiting = change;
    },
    stop: (): void => clearTimeout(timer),
  };
}
