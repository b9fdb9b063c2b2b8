import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';

/** Counts how often the person has begun or stopped to follow a business, so that all that shows it reads it again. */
export const followsChanged = kept('businessFollowsChanged', () => createStore(0));
