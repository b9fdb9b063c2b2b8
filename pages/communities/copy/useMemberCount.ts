import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';

/** Says how many people a community has. */
export function useMemberCount(): (count: number) => string {
  const { t, locale } = useTranslation('community');
  return count => t('discovery.memberCount', { count, members: writeNumber(count, locale) });
}
