import { useEffect, useMemo, useState } from 'react';
import { isCommunityKindEnabled } from '#core/config/releaseGates.ts';
import { afterPicture } from '#core/loading/afterPicture.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SidebarButton } from '#shell/frame/SidebarButton.tsx';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { createCommunityDialog } from '#shell/navigation/navigationServices.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Count } from '#ui/controls/Count.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { communityStore } from '../joined/communityStore.ts';
import { openCommunityMenu } from '../menus/communityMenu.ts';
import { openCommunity } from '../opening/openCommunity.ts';
import { communityIconImageUrl } from '../rules/communityMark.ts';
import { getCommunityAccess } from '../rules/communityPermissions.ts';
import { communityUnread } from '../unread/communityUnread.ts';
import { frequentCommunityStore, rankCommunities } from './frequentCommunityStore.ts';
import { useOpenCommunityId } from './useOpenCommunityId.ts';
import './FrequentCommunities.css';

/** What there is to show by how it went to load the list. */
const withoutAny = { idle: 'loading', loading: 'loading', ready: 'empty', failed: 'error' } as const;

/** The communities that the person opens most. In the compact sidebar there is no room for them. */
export function FrequentCommunities({ compact }: { compact: boolean }) {
  const { t } = useTranslation('navigation');
  const shell = useShell();
  const { userId } = shell;
  const [isOpen, setOpen] = useState(true);
  const openId = useOpenCommunityId();
  const frequency = shell.use(frequentCommunityStore);
  useEffect(() => (openId ? afterPicture(() => frequency.record(openId)) : undefined), [frequency, openId]);

  const joined = useShellValue(
    shell => shell.use(communityStore),
    communities =>
      communities.filter(one => isCommunityKindEnabled(one.kind) && getCommunityAccess(userId, one).isMember),
  );
  const visits = useStoreValue(frequency);
  const frequent = useMemo(() => rankCommunities(joined.toReversed(), visits), [joined, visits]);
  const unread = useStoreValue(shell.use(communityUnread), ({ communityUnreadById }) => communityUnreadById);
  const status = useStoreValue(shell.use(communityStore).listStatus);
  const state = frequent.length ? 'ready' : withoutAny[status];
  const isLoading = state === 'loading';
  if (compact && !isLoading) return null;

  const dialog = shell.use(createCommunityDialog);
  const create = dialog && (() => shell.dialogs.open(dialog, {}));
  const stop = { 'data-arrow-stop': true, size: 's' } as const;
  return (
    <section
      className="communities-frequent"
      aria-label={isLoading ? t('sidebar.communitiesLoading') : t('communities.joined')}
      aria-busy={isLoading}
      data-frequent-communities={state}
      data-frequent-loading-design="rows"
    >
      {!compact && (
        <h2 aria-label={t('sidebar.frequentCommunities')}>
          <button
            type="button"
            data-arrow-stop
            aria-expanded={isOpen}
            aria-controls="global-sidebar-frequent-list"
            onClick={() => setOpen(!isOpen)}
          >
            {t('sidebar.frequentCommunities')}
            <Icon name={isOpen ? 'chevronDown' : 'chevronRight'} size={12} />
          </button>
          {create && <IconButton {...stop} icon="plus" label={t('sidebar.createCommunity')} onClick={create} />}
          <IconButton
            {...stop}
            icon="eye"
            label={t('sidebar.viewCommunities')}
            onClick={() => void shell.navigation.open('communityHub')}
          />
        </h2>
      )}
      <div id="global-sidebar-frequent-list" hidden={!compact && !isOpen}>
        {isLoading && <Skeleton shape="line" rows={3} />}
        {frequent.map(community => (
          <SidebarButton
            key={community.id}
            className="sidebar-community"
            title={community.name}
            current={community.id === openId}
            aria-label={t('communities.open', { name: community.name })}
            aria-description={
              community.id in unread
                ? t('badge.unread', { destination: community.name, value: unread[community.id]! })
                : undefined
            }
            start={<PlaceMark community={{ ...community, avatarUrl: communityIconImageUrl(community) }} size={24} />}
            end={<Count value={unread[community.id] ?? 0} calm />}
            onClick={() => void openCommunity(shell, community.id)}
            onContextMenu={event => openCommunityMenu(shell, community, event)}
          >
            {community.name}
          </SidebarButton>
        ))}
        {state === 'error' && (
          <div role="alert" className="communities-frequent-note">
            {t('sidebar.communitiesFailed')}
            <Button size="s" data-arrow-stop onClick={() => shell.use(communityStore).reloadCommunities()}>
              {t('sidebar.communitiesRetry')}
            </Button>
          </div>
        )}
        {state === 'empty' && (
          <div className="communities-frequent-note">
            {t('communities.empty')}
            {create && (
              <Button size="s" icon="plus" data-arrow-stop onClick={create}>
                {t('sidebar.createCommunity')}
              </Button>
            )}
          </div>
        )}
      </div>
    </section>
  );
}
