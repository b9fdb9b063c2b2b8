import { createListeners } from '#core/state/listeners.ts';
import { kept } from '#shell/kernel/kept.ts';

/**
 * Hears when the other's application says that something has become of a call between two. Anybody can say that: only the
 * backend knows whether it is true.
 */
export const announcedCalls = kept('announcedCalls', () => createListeners<string>());
