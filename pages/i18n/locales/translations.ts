import type { Namespace } from '../catalogues/namespaces.ts';
import type { UiLanguageCode } from '../languages/uiLanguages.ts';

const modules = import.meta.glob<Partial<Record<Namespace, unknown>>>(['./*/*.ts', '!./en/*.ts']);

/** One catalogue of another language. Apart from the rest of the store, as most people never need the long list. */
export const loadTranslation = async (locale: UiLanguageCode, namespace: Namespace): Promise<unknown> =>
  (await modules[`./${locale}/${namespace}.ts`]?.())?.[namespace];
