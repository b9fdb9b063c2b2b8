import { useEffect, useMemo } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { borrow } from './borrow.ts';
import type { Actions, Loan } from './loan.ts';

/** Reads something of the main window in a small one: `const { standing, act } = useLent(conversation, id)`. */
export function useLent<State, Does extends Actions>(loan: Loan<State, Does>, id = '') {
  const borrowed = useMemo(() => borrow(loan, id), [loan, id]);
  useEffect(() => borrowed.start(), [borrowed]);
  return { standing: useStoreValue(borrowed), act: borrowed.act };
}
