import { createListeners } from '#core/state/listeners.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { ProfileActivityCardSet } from './profileCards.ts';

/** Whom the person has just begun to show a part of their profile to, for the page on which it stands. */
export const chosenAudiences = kept('chosenAudiences', () => createListeners<ProfileActivityCardSet['cards']>());
