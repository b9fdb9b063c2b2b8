import { useEffect, useEffectEvent } from 'react';
import { useDeskState } from './useDeskState.ts';

/** What the overview leaves for the desk to which it leads: the record that the person has chosen there. */
export interface WantedRecord {
  readonly wantedId?: string | undefined;
  /** The record itself, where the desk's list may not reach it. */
  readonly wanted?: object | undefined;
}

/** Opens that record when the desk's list is there, without which `items` has to be undefined. Later it isn't wanted any more. */
export function useWantedRecord<Item>(
  items: readonly Item[] | undefined,
  idOf: (item: Item) => string,
  open: (item: Item) => void,
): void {
  const [{ wantedId, wanted }, change] = useDeskState<WantedRecord>({});
  const isDue = wantedId !== undefined && items !== undefined;
  const show = useEffectEvent(() => {
    const found = items?.find(one => idOf(one) === wantedId) ?? (wanted as Item | undefined);
    change({ wantedId: undefined, wanted: undefined });
    if (found) open(found);
  });
  useEffect(() => {
    if (isDue) show();
  }, [isDue]);
}
