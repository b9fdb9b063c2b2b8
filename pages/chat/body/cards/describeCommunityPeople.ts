import type { Translator } from '#i18n/locales/messages.ts';
import type { CommunityPreview } from '../../links/linkPreview.ts';

/** Whom the reader knows there, or how many are there right now. Nothing where no faces stand beside it. */
export function describeCommunityPeople(
  {
    mutuals,
    mutualCount,
    onlineCount,
    onlineMembers,
  }: Pick<CommunityPreview, 'mutuals' | 'mutualCount' | 'onlineCount' | 'onlineMembers'>,
  t: Translator<'common'>,
): string | undefined {
  const [a = '', b = ''] = mutuals.map(({ displayName }) => displayName.split(' ')[0]!);
  if (mutualCount > 2) return t('preview.mutualMore', { a, b, n: mutualCount - 2 });
  if (mutualCount === 2) return t('preview.mutualTwo', { a, b });
  if (mutualCount === 1) return t('preview.mutualOne', { name: a });
  return onlineMembers.length ? t('preview.onlineNow', { count: onlineCount ?? 0 }) : undefined;
}
