import type { UiLanguageCode } from '#i18n/languages/uiLanguages.ts';
import { accountCenterLinks } from '#shell/links/accountCenterLinks.ts';

/** The public page that explains the league. Turkish is the language of the bare address. */
export const leagueAddress = (locale: UiLanguageCode): string =>
  `${accountCenterLinks.origin}${locale === 'tr' ? '' : `/${locale}`}/support-league/rewards`;
