import type { UiLanguageCode } from '#contract/languages.ts';
import { accountCenterLinks } from '#shell/links/accountCenterLinks.ts';

/** The public page that explains the league. Turkish is the language of the bare address. */
export const leagueAddress = (locale: UiLanguageCode): string =>
  `${accountCenterLinks.origin}${locale === 'tr' ? '' : `/${locale}`}/support-league/rewards`;
