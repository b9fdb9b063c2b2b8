import { cataloguePath, createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { NAMESPACES } from '../catalogues/namespaces.ts';
import { SUPPORTED_UI_LANGUAGES } from '../languages/uiLanguages.ts';
import { english } from './messages.ts';

const loaders = SUPPORTED_UI_LANGUAGES.filter(locale => locale !== 'en').flatMap(locale =>
  NAMESPACES.map(namespace => [
    cataloguePath(locale, namespace),
    async () => (await import('./translations.ts')).loadTranslation(locale, namespace),
  ]),
);

/** The one store of the page. */
export const {
  ensureLocaleResources,
  getNamespaceResource,
  getFallbackNamespaceResource,
  isLocaleResourcesLoaded,
  getLocaleResourceVersion,
  subscribeLocaleResources,
} = createLocaleResourceStore({
  fallbackModules: Object.fromEntries(
    NAMESPACES.map(namespace => [cataloguePath('en', namespace), english[namespace]]),
  ),
  loaders: Object.fromEntries(loaders),
});
