import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useNames } from '#people/media/useNames.ts';
import { pastMembers } from '#people/members/pastMembers.ts';
import { useMember } from '#people/members/useMember.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

interface FeedAuthor {
  readonly member: WorkspaceMember | undefined;
  readonly name: string;
  readonly username: string;
  /** The name only stands in until somebody has answered. */
  readonly isAwaited: boolean;
}

/** Who wrote a post or a comment, also when none of the person's communities knows them. */
export function useFeedAuthor(authorId: string): FeedAuthor {
  const { t } = useTranslation('feed');
  const member = useMember(authorId);
  const isGone = useStoreValue(useShell().use(pastMembers), people => people.get(authorId) === null);
  const { displayName, username } = useNames(authorId, {
    displayName: member?.displayName ?? '',
    username: member?.username ?? '',
  });
  return { member, name: displayName || t('card.commentMember'), username, isAwaited: !displayName && !isGone };
}
