import type { ComponentProps } from 'react';
import { messageDraftService } from '#chat/messages/messageDraftService.ts';
import { PathGroup } from '#ui/layout/PathGroup.tsx';
import type { WorkspaceCategory } from '../../records/workspaceCommunity.ts';
import { ChannelEntry } from './ChannelEntry.tsx';

interface ChannelCategoryGroupProps extends Pick<ComponentProps<typeof ChannelEntry>, 'onSelect' | 'onContextMenu'> {
  userId: string;
  communityId: string;
  category: WorkspaceCategory;
  isOpen: boolean;
  activeChannelId: string;
  peopleInVoice: ReadonlyMap<string, number>;
  onToggle(): void;
}

export function ChannelCategoryGroup(props: ChannelCategoryGroupProps) {
  const { userId, communityId, category, isOpen, activeChannelId, peopleInVoice, onToggle, ...entry } = props;
  const hasDraft = (channelId: string) => messageDraftService.hasDraft({ ownerUserId: userId, communityId, channelId });
  return (
    <PathGroup title={category.name} open={isOpen} onToggle={onToggle}>
      {category.channels.map(channel => (
        <ChannelEntry
          key={channel.id}
          {...entry}
          channel={channel}
          isActive={channel.id === activeChannelId}
          hasDraft={hasDraft(channel.id)}
          peopleInVoice={peopleInVoice.get(channel.id) ?? 0}
        />
      ))}
    </PathGroup>
  );
}
