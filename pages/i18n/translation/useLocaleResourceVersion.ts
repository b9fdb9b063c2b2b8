/*
 * Rerenders a component when the texts of its language change, by treating their version as an
 * external store.
 */
import { useCallback, useSyncExternalStore } from 'react';
import type { UiLanguageCode } from '#contract/languages.ts';
import * as pageResources from '../locales/localeResources.ts';

type Resources = Pick<typeof pageResources, 'getLocaleResourceVersion' | 'subscribeLocaleResources'>;

export function useLocaleResourceVersion(locale: UiLanguageCode, resources: Resources = pageResources): number {
  // React subscribes anew whenever this function is another one, so it stays the same between
  // renders.
  const subscribe = useCallback(
    (listener: () => void) => resources.subscribeLocaleResources(locale, listener),
    [resources, locale],
  );
  return useSyncExternalStore(subscribe, () => resources.getLocaleResourceVersion(locale));
}
