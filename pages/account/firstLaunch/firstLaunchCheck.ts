import { createStore } from '#core/state/store.ts';
import type { Standing } from '#shell/kernel/stage.ts';
import { isNewComputer } from '../setup/isNewComputer.ts';

const standing = createStore<Standing>(isNewComputer ? 'due' : 'passed');

/** Whoever has just chosen to make an account begins with its form. */
export const wantsAccount = createStore(false);

/** Whether the application is new on this computer, whoever uses it. */
export const firstLaunchCheck = { standing, pass: () => standing.set('passed') };
