import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { auth } from './en/auth.ts';
import { common } from './en/common.ts';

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
  english: { auth, common },
  load: async locale => (await import('./translations.ts')).loadTranslation(locale),
});
