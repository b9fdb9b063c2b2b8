import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';

/** Says how many people a community has. */
export function useMemberCount(): (count: number) => string {
  const { t, locale } = useTranslation('community');
  const numbers = new Intl.NumberFormat(getUiLanguageTag(locale));
  return count => t('discovery.memberCount', { count, members: numbers.format(count) });
}
