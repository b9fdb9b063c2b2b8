import type { ReadableStore } from '#core/state/store.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { type Addition, add, slot } from '#shell/kernel/slot.ts';

/** What the main window does for a small one. Arguments and answers cross as copies, so they are plain data or files. */
export type Actions = Record<string, (...args: never[]) => ServiceResult | Promise<ServiceResult>>;

/** A typed name for something of the main window that small windows can show. Both sides import only the name. */
export interface Loan<State, Does extends Actions> {
  readonly name: string;
  /** Never set: carry the types. */
  readonly state?: State;
  readonly actions?: Does;
}

export const loan = <State, Does extends Actions = Record<never, never>>(name: string): Loan<State, Does> => ({ name });

/** Its state is plain data too, and undefined as long as nothing is known. */
export interface Lent<State, Does extends Actions> extends ReadableStore<State | undefined> {
  readonly actions: Does;
  /** Runs when the last look at it has ended. */
  end?(): void;
}

type Make<State, Does extends Actions> = (shell: Shell, id: string) => Lent<State, Does>;

interface Lender {
  readonly name: string;
  load(): Promise<Make<unknown, Actions>>;
}

export const lends = slot<Lender>('lends');

/** Offers something to small windows. Its code loads when the first of them asks. */
export const lendAs = <State, Does extends Actions>(
  { name }: Loan<State, Does>,
  load: () => Promise<Make<State, Does>>,
): Addition => add(lends, 0, { name, load });
