import { useBarrier } from '#communities/membership/useBarrier.ts';
import { joinCommunityDialog } from '#communities/menus/menuServices.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import type { ChannelRights } from '#communities/rules/channelAccess.ts';
import type { CommunityAccess } from '#communities/rules/communityPermissions.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { LockedComposer } from '../../composer/LockedComposer.tsx';
import { useDraftText } from '../../composer/useDraftText.ts';
import { communityMessagingCopy } from '../../copy/communityMessagingCopy.ts';

interface VisitorPaneProps {
  community: WorkspaceCommunity;
  channelId: string;
  access: CommunityAccess;
  sendBlockReason: NonNullable<ChannelRights['sendBlockReason']>;
}

/** Leads visitors into the community from where its members write. */
export function VisitorPane({ community, channelId, access, sendBlockReason }: VisitorPaneProps) {
  const { dialogs, use } = useShell();
  const { t, locale } = useTranslation('common');
  const { t: tCommunity } = useTranslation('community');
  const { t: tMessaging } = useTranslation('messaging');
  const { text } = useDraftText({ communityId: community.id, channelId });
  const barrier = useBarrier(community.id, access);
  const joining = use(joinCommunityDialog);
  const label = barrier
    ? tCommunity(`discovery.${barrier}`)
    : t(access.isByRequest ? 'address.request' : 'address.join');
  return (
    <LockedComposer
      label={tMessaging('channel.composerAria')}
      reason={communityMessagingCopy(locale, barrier === 'banReason' ? 'sendNotAllowed' : sendBlockReason)}
      text={text}
      actionLabel={joining ? label : undefined}
      onAction={joining ? () => void dialogs.open(joining, { communityId: community.id }) : undefined}
    />
  );
}
