import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { getCommunityAccess, hasCommunityPermission } from '#communities/rules/communityPermissions.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import type { MenuItem } from '#ui/layers/MenuPopup.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { liveScreenShareService } from '../../shares/liveScreenShareService.ts';
import type { LiveShareSession } from '../../shares/liveShare.ts';
import type { LiveNowTranslator } from '../../texts/liveNowText.ts';

const loadDialog = async () => (await import('./LiveWatchReportDialog.tsx')).LiveWatchReportDialog;

export const reportStream = ({ dialogs }: Shell, sessionId: string): void =>
  void dialogs.open(loadDialog, { sessionId });

/**
 * For those who look after the community, and not against its owner. They act at once: what has to end has to end now.
 */
export function listModeration(
  shell: Shell,
  community: WorkspaceCommunity | undefined,
  { id, broadcasterUserId }: LiveShareSession,
  t: LiveNowTranslator,
): MenuItem[] {
  const access = community && getCommunityAccess(shell.userId, community);
  const isOwners = community?.ownerId === broadcasterUserId && !access?.isOwner;
  const canModerate =
    access &&
    !isOwners &&
    (['manageVoiceRoom', 'moderateMessages'] as const).some(key => hasCommunityPermission(access, key));
  if (!canModerate) return [];
  const act = async (request: Promise<ServiceResult>, done: string, topic?: string) => {
    const answer = await request;
    if (answer.ok) pushToast(done, 'success');
    else pushFailure(answer.error, topic);
  };
  const service = liveScreenShareService;
  return [
    {
      icon: 'shield',
      label: t('watch.moderationCase'),
      onSelect: () =>
        void act(
          service.moderatorOpenLiveModerationCase(id, 'Moderator opened a live moderation case from Watch'),
          t('watch.moderationCaseOpened'),
        ),
    },
    {
      icon: 'close',
      tone: 'danger',
      label: t('watch.endForViewers'),
      onSelect: () =>
        void act(
          service.moderatorForceEndLiveShare(id, 'Moderator ended the live stream from Watch'),
          t('watch.endedByModeration'),
        ),
    },
    {
      icon: 'ban',
      tone: 'danger',
      label: t('watch.removeBroadcaster'),
      onSelect: () =>
        void act(
          service.moderatorRemoveLiveBroadcaster(id, 'Moderator removed the broadcaster from Watch'),
          t('watch.broadcasterRemoved'),
          'removeRefusal',
        ),
    },
  ];
}
