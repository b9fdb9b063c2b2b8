import { useEffect, useEffectEvent } from 'react';
import { useDeskState } from './useDeskState.ts';

/** What the overview leaves for the desk to which it leads: the record that the person has chosen there. */
export interface WantedRecord {
  readonly wantedId?: string | undefined;
}

/** Opens that record as soon as the desk's list has it. */
export function useWantedRecord<Item>(
  items: readonly Item[],
  idOf: (item: Item) => string,
  open: (item: Item) => void,
): void {
  const [{ wantedId }, change] = useDeskState<WantedRecord>({});
  const found = wantedId === undefined ? undefined : items.find(one => idOf(one) === wantedId);
  const show = useEffectEvent((item: Item) => {
    change({ wantedId: undefined });
    open(item);
  });
  useEffect(() => {
    if (found) show(found);
  }, [found]);
}
