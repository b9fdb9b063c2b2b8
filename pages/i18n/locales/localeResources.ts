import { cataloguePath, createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { NAMESPACES, type Namespace } from '../catalogues/namespaces.ts';
import { SUPPORTED_UI_LANGUAGES } from '../languages/uiLanguages.ts';
import { english } from './messages.ts';

type CatalogueModule = Partial<Record<Namespace, unknown>>;

const modules = import.meta.glob<CatalogueModule>(['./*/*.ts', '!./en/*.ts']);

const catalogueLoaders = SUPPORTED_UI_LANGUAGES.flatMap(locale =>
  NAMESPACES.flatMap(namespace => {
    const load = modules[`./${locale}/${namespace}.ts`];
    return load ? [[cataloguePath(locale, namespace), async () => (await load())[namespace]] as const] : [];
  }),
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
  loaders: Object.fromEntries(catalogueLoaders),
});
