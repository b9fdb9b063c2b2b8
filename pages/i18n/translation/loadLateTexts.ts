import type { Catalogue } from '../catalogues/catalogue.ts';
import { localizationService } from '../languages/localizationService.ts';
import { createLateTexts } from './createLateTexts.ts';

/**
 * Awaited where they are made, late texts hold back the screens that read them until the reader's language is there: nobody
 * reads English for a moment. What the start itself needs can't wait for that.
 */
export async function loadLateTexts<Texts extends Catalogue>(
  ...[name, resources]: Parameters<typeof createLateTexts<Texts>>
): Promise<ReturnType<typeof createLateTexts<Texts>>> {
  const texts = createLateTexts<Texts>(name, resources);
  await texts.load(localizationService.getLanguage());
  return texts;
}
