/*
 * Puts audio into the palette's search where audio is offered, and loads the search code only when
 * a search is run.
 */
import { isAudioOffered } from '#core/config/isAudioOffered.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { paletteSources } from '#shell/surfaces/paletteSources.ts';

export const feature: Feature = {
  name: 'audioSearch',
  adds: isAudioOffered
    ? [add(paletteSources, 30, async (...search) => (await import('./searchAudio.tsx')).searchAudio(...search))]
    : [],
};
