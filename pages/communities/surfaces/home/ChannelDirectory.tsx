import { useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { notificationPolicyStateService } from '#notifications/routing/notificationPolicyStateService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Count, Dot } from '#ui/controls/Count.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { channelIcons } from '../../channels/channelIcons.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { titleOfCategory } from '../../rules/channelCategories.ts';
import type { CommunityAccess } from '../../rules/communityPermissions.ts';
import { findChannels } from '../../rules/findChannels.ts';

interface ChannelDirectoryProps {
  community: WorkspaceCommunity;
  access: CommunityAccess;
  searchable?: boolean;
  onOpen(channel: WorkspaceChannel): void;
}

/** The channels with what they are about. */
export function ChannelDirectory({ community, access, searchable, onOpen }: ChannelDirectoryProps) {
  const { t } = useTranslation('community');
  const { t: tFeed } = useTranslation('feed');
  const { t: tMessaging } = useTranslation('messaging');
  const { mutedChannelIds } = useStoreValue(useShell().use(notificationPolicyStateService));
  const [search, setSearch] = useState('');
  const isSearching = search.trim() !== '';
  const found = findChannels(community.categories, access, search, ({ name, topic = '' }, category) =>
    [titleOfCategory(category, t), name, topic].join('\n'),
  );
  const categories = found.filter(({ channels }) => channels.length > 0);
  return (
    <>
      {searchable && (
        <SearchInput placeholder={tFeed('prototype.searchChannels')} value={search} onChange={setSearch} />
      )}
      {categories.map(category => (
        <section key={category.id}>
          <h2>{titleOfCategory(category, t)}</h2>
          {category.channels.map(channel => {
            const unread = channel.unread === true && !mutedChannelIds.includes(channel.id);
            return (
              <ListRow
                key={channel.id}
                start={<Icon name={channelIcons[channel.type]} size={18} />}
                title={channel.name}
                detail={channel.topic ?? tMessaging(`channel.kind.${channel.type}`)}
                unread={unread}
                end={
                  channel.mentions ? (
                    <Count value={channel.mentions} label={t('channel.mentions', { count: channel.mentions })} />
                  ) : (
                    unread && <Dot label={t('channel.unread')} />
                  )
                }
                onClick={() => onOpen(channel)}
              />
            );
          })}
        </section>
      ))}
      {categories.length === 0 && (
        <EmptyRoom
          scene={isSearching ? 'telescope' : 'campfire'}
          title={isSearching ? tFeed('prototype.noChannelResults') : t('sidebar.noVisibleChannels')}
          text={isSearching ? tFeed('prototype.noChannelResultsCopy') : t('sidebar.channelsVisibleHint')}
        />
      )}
    </>
  );
}
