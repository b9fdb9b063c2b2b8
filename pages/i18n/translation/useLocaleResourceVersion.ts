import { useCallback, useSyncExternalStore } from 'react';
import type { UiLanguageCode } from '../languages/uiLanguages.ts';
import { getLocaleResourceVersion, subscribeLocaleResources } from '../locales/localeResources.ts';

export function useLocaleResourceVersion(locale: UiLanguageCode): number {
  const subscribe = useCallback((listener: () => void) => subscribeLocaleResources(locale, listener), [locale]);
  return useSyncExternalStore(subscribe, () => getLocaleResourceVersion(locale));
}
