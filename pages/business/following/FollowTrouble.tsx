import { useFailure } from '#core/loading/useFailure.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import type { useBusinessFollow } from './useBusinessFollow.ts';

/** Stands in for the button while nobody can say whether the person follows. */
export function FollowTrouble({ following }: Pick<ReturnType<typeof useBusinessFollow>, 'following'>) {
  const { t } = useTranslation('business');
  const { t: tCommon } = useTranslation('common');
  if (!useFailure(following)) return null;
  const action = { label: tCommon('action.tryAgain'), name: t('follow.reload'), onSelect: following.reload };
  return <Notice action={action}>{t('follow.failed')}</Notice>;
}
