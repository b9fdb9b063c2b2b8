import { getUiLanguageTag, type UiLanguageCode } from '#i18n/languages/uiLanguages.ts';
import type { Economics } from '../programRecords.ts';

export const writePrice = ({ amountMinor, currency }: Economics['price'], locale: UiLanguageCode): string =>
  // As text, since the largest amounts would lose their last digits as a number.
  new Intl.NumberFormat(getUiLanguageTag(locale), { style: 'currency', currency }).format(
    `${amountMinor}E-2` as Intl.StringNumericLiteral,
  );
