import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { dubbing } from './en/late/dubbing.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/dubbing.ts', '!./en/late/dubbing.ts']);

export type DubbingTexts = typeof dubbing;

/** The texts of the voice in which creators are dubbed, which load with it. */
export const dubbingResources = createLocaleResourceStore({
  english: { dubbing },
  load: async locale => (await files[`./${locale}/late/dubbing.ts`]?.()) ?? {},
});
