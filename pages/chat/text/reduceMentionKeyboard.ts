/**
 * Works out the next state of a list of suggestions from a key and the present state, changing
 * nothing itself; the caller carries out the action it names.
 */
export interface MentionListState {
  readonly open: boolean;
  readonly index: number;
  readonly count: number;
}

/** What a key does to the list of people that one may mention. */
export function reduceMentionKeyboard(
  key: string,
  { open, index, count }: MentionListState,
): { open: boolean; index: number; action: 'move' | 'select' | 'close' | 'none' } {
  if (!open || count < 1) return { open, index, action: 'none' };
  switch (key) {
    case 'ArrowDown':
      return { open, index: (index + 1) % count, action: 'move' };
    case 'ArrowUp':
      // The count is added because the remainder of a negative number is negative: from 0 of 3
      // this gives (0 - 1 + 3) % 3 = 2.
      return { open, index: (index - 1 + count) % count, action: 'move' };
    case 'Enter':
    case 'Tab':
      return { open: false, index, action: 'select' };
    case 'Escape':
      return { open: false, index: 0, action: 'close' };
    default:
      return { open, index, action: 'none' };
  }
}
