import { firstInvitation } from '#communities/members/firstInvitation.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { communityMessagingCopy } from '../../copy/communityMessagingCopy.ts';

interface NoMessagesProps {
  community: WorkspaceCommunity;
  typingText: string | undefined;
  canWrite: boolean;
}

/** Before anybody has written. Whoever is alone in the community can begin by inviting others. */
export function NoMessages({ community, typingText, canWrite }: NoMessagesProps) {
  const { t } = useTranslation('messaging');
  const { t: tCommunity } = useTranslation('community');
  const onInvite = firstInvitation(useShell(), community);
  return (
    <EmptyRoom
      scene="campfire"
      title={t('channel.emptyTitle')}
      text={typingText ?? (canWrite ? t('channel.emptyBody') : undefined)}
      verb={tCommunity('admin.invitePeople')}
      onAct={onInvite}
    />
  );
}

/** No message at hand fits the search. Further back there may be some. */
export function NothingFound({ onSearchOn }: { onSearchOn: (() => void) | undefined }) {
  const { t, locale } = useTranslation('messaging');
  return (
    <EmptyRoom
      scene="telescope"
      title={t('channel.emptySearchTitle')}
      text={t('channel.emptySearchBody')}
      verb={communityMessagingCopy(locale, 'searchOlder')}
      onAct={onSearchOn}
    />
  );
}
