import type { UiLanguageCode } from '#contract/languages.ts';
import { appConfiguration } from '#core/config/appConfiguration.ts';

/** A page of the service's web site in the reader's language. Turkish is that of the bare address. */
export const publicPage = (path: string, locale: UiLanguageCode): string =>
  `${appConfiguration.appOrigin}${locale === 'tr' ? '' : `/${locale}`}${path}`;
