/**
 * A typed name for a list that features add to: the entries of a menu, the cards of a profile, the layers above the
 * window. It is declared beside the code that shows the list; those who add import only the name.
 */
export interface Slot<Entry> {
  readonly name: string;
  /** Never set: carries the type of the entries. */
  readonly entry?: Entry;
}

export interface Addition {
  readonly slot: Slot<unknown>;
  readonly order: number;
  readonly entry: unknown;
}

export const slot = <Entry>(name: string): Slot<Entry> => ({ name });

/** Lower orders come first. */
export const add = <Entry>(to: Slot<Entry>, order: number, entry: Entry): Addition => ({ slot: to, order, entry });
