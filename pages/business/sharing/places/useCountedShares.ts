import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { SharesSoFar } from '../productMessageReferenceService.ts';

/** "3 shares · 2 communities" */
export function useCountedShares() {
  const { t } = useTranslation('sharing');
  return ({ posts, communities }: SharesSoFar['counts']): string =>
    [t('shares.posts', { count: Number(posts) }), t('shares.communities', { count: Number(communities) })].join(' · ');
}
