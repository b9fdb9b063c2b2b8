import { useState } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Tabs } from '#ui/choices/Tabs.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { ErrorRetryCard } from '#ui/notices/ErrorStateCard.tsx';
import { notificationCenter } from '../inbox/notificationCenter.ts';
import { NotificationRow } from './rows/NotificationRow.tsx';
import { listInTab } from './rows/notificationRows.ts';
import { useFriendRequests } from './rows/useFriendRequests.tsx';
import { WelcomeCard } from './WelcomeCard.tsx';

const tabs = ['all', 'mentions', 'requests'] as const;

/** Everything that the notifications tell, by what it is about. */
export function News() {
  const { t } = useTranslation('feed');
  const center = useShell().use(notificationCenter);
  const inbox = useStoreValue(center);
  const [tab, setTab] = useState<(typeof tabs)[number]>('all');
  const { answersTo, failure } = useFriendRequests();
  const listed = listInTab(inbox.items, tab);
  const isEmpty = !listed.length && !inbox.isLoading && !inbox.readFailed;
  const isNew = useIsWithoutCommunity() && !inbox.items.length;
  return (
    <>
      <Tabs
        className="shell-route-tabs"
        label={t('notif.filters')}
        value={tab}
        onChange={setTab}
        options={tabs.map(value => ({ value, label: t(`prototype.notification.${value}`) }))}
      />
      {failure}
      {inbox.readFailed && <ErrorRetryCard onRetry={center.retryRemoteRead} />}
      {!listed.length && inbox.isLoading && <Skeleton rows={6} />}
      {isEmpty && isNew && <WelcomeCard />}
      {isEmpty && !isNew && (
        <EmptyRoom
          scene="letterbox"
          title={t(tab === 'all' ? 'notif.emptyAll' : 'notif.emptyTab')}
          text={t('notif.emptyHint')}
        />
      )}
      {listed.map(item => (
        <NotificationRow key={item.id} item={item} {...answersTo(item)} />
      ))}
    </>
  );
}

function useIsWithoutCommunity(): boolean {
  const { userId, use } = useShell();
  const isLoaded = useStoreValue(use(communityStore).listStatus) === 'ready';
  const isMember = useStoreValue(use(communityStore), all =>
    all.some(community => getCommunityAccess(userId, community).isMember),
  );
  return isLoaded && !isMember;
}
