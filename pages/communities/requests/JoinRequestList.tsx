import { useState } from 'react';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { openProfile } from '#people/opening/openProfile.ts';
import { toStranger } from '#people/records/toStranger.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { WhenFailed } from '#shell/notices/WhenFailed.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { communityStore } from '../joined/communityStore.ts';
import { type JoinRequest, joinRequestService } from './joinRequestService.ts';
import type { JoinRequests } from './useJoinRequests.ts';
import './JoinRequestList.css';

interface JoinRequestListProps {
  communityId: string;
  requests: JoinRequests;
  /** Whether people have to ask before they join. */
  isByRequest: boolean;
  onLeave(): void;
  /** Missing for those who can't invite anybody. */
  openInvite: (() => void) | undefined;
}

/** Those who would like to join, for whoever lets people in. Nothing is there while nobody waits. */
export function JoinRequestList({ communityId, requests, isByRequest, onLeave, openInvite }: JoinRequestListProps) {
  const { t } = useTranslation('community');
  const shell = useShell();
  const [answered, setAnswered] = useState<string>();
  if (requests.state === 'failed' && requests.error.code === 'NOT_OFFERED' && isByRequest) {
    return (
      <Notice
        className="communities-join-requests"
        {...(openInvite && { action: { label: t('admin.invitePeople'), onSelect: openInvite } })}
      >
        {t('joinRequests.notOffered')}
      </Notice>
    );
  }
  if (requests.state === 'failed') return <WhenFailed loaded={requests} />;
  if (requests.state !== 'there' || !requests.data.length) return null;

  async function reply({ userId, displayName: name }: JoinRequest, accept: boolean) {
    setAnswered(userId);
    const answer = await joinRequestService.answer(communityId, userId, accept);
    setAnswered(undefined);
    if (answer.ok) {
      // Nobody can be answered twice while the list is read again.
      requests.update(all => all.filter(request => request.userId !== userId));
      pushToast(t(accept ? 'joinRequests.accepted' : 'joinRequests.declined', { name }), 'success');
    } else pushFailure(answer.error);
    requests.reload();
    if (answer.ok && accept) await shell.use(communityStore).reloadCommunity(communityId);
  }
  return (
    <section className="communities-join-requests">
      <GroupHeading count={requests.data.length}>{t('joinRequests.title')}</GroupHeading>
      <ul>
        {requests.data.map(request => {
          const { userId, displayName, username, createdAt } = request;
          return (
            <li key={userId}>
              <MemberAvatar member={toStranger(userId, request)} size={40} imageAlt="" />
              <div>
                <button
                  type="button"
                  onClick={() => {
                    onLeave();
                    void openProfile(shell, userId, request);
                  }}
                >
                  {displayName}
                </button>
                <small>
                  @{username} ·{' '}
                  <time dateTime={createdAt}>{dateTimeService.formatNotificationTimestamp(createdAt)}</time>
                </small>
              </div>
              <Button size="s" disabled={answered !== undefined} onClick={() => reply(request, false)}>
                {t('joinRequests.decline')}
              </Button>
              <Button
                size="s"
                kind="soft"
                busy={answered === userId}
                disabled={answered !== undefined}
                onClick={() => void reply(request, true)}
              >
                {t('joinRequests.accept')}
              </Button>
            </li>
          );
        })}
      </ul>
    </section>
  );
}
