import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { auth } from './en/auth.ts';
import { firstEnglish } from './firstEnglish.ts';

/** The one store of the page. It begins with the English that the first screen needs. */
export const {
  addEnglish,
  ensureLocaleResources,
  getNamespaceResource,
  getFallbackNamespaceResource,
  findNamespace,
  isLocaleResourcesLoaded,
  getLocaleResourceVersion,
  subscribeLocaleResources,
} = createLocaleResourceStore({
  english: { auth, common: firstEnglish },
  load: async locale => (await import('./translations.ts')).loadTranslation(locale),
});
