import { kept } from '#shell/kernel/kept.ts';
import { directCalls } from './directCalls.ts';

/** Calls somebody. A window that holds no microphone has another one do it. */
export const callPerson = kept('callPerson', ({ use }) => use(directCalls).call);
