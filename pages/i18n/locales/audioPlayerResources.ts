import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { audioPlayer } from './en/late/audioPlayer.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/audioPlayer.ts', '!./en/late/audioPlayer.ts']);

export type AudioPlayerTexts = typeof audioPlayer;

/** What the player says. It loads with the first thing that people can play. */
export const audioPlayerResources = createLocaleResourceStore({
  english: { audioPlayer },
  load: async locale => (await files[`./${locale}/late/audioPlayer.ts`]?.()) ?? {},
});
