import type { UiLanguageCode } from '#contract/languages.ts';
import { openOutside } from '#shell/links/openOutside.ts';
import { publicPage } from '#shell/links/publicPage.ts';

/** The league is a page of the service: nobody else knows its standings. */
export const openSupportLeague = (locale: UiLanguageCode): void =>
  void openOutside(publicPage('/support-league', locale));
