/*
 * Draws one category of the channel list as a group that opens and closes, with an entry for each
 * channel. The entries may come late: a group outside the first picture waits until it is open and
 * near the view, or until its timer has run out. With the reorder controls on, entries get
 * wrappers for dragging, and the heading of a stored category can be dragged and takes drops as
 * well. The group changes no structure itself: drops, moves and the wish for a new channel go up
 * through the callbacks.
 */
import {
  type ComponentProps,
  type MouseEvent,
  useCallback,
  useDeferredValue,
  useEffect,
  useRef,
  useState,
} from 'react';
import { messageStore } from '#chat/history/messageStore.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { notificationPolicyStateService } from '#notifications/routing/notificationPolicyStateService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { ActiveVoiceRoom } from '#shell/navigation/badgeFacts.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { dragOf, useDrop } from '#ui/layout/dragging.ts';
import { PathGroup } from '#ui/layout/PathGroup.tsx';
import { useNearView } from '#ui/lists/useNearView.ts';
import type { ChannelSpot } from '../../channels/bringChannel.ts';
import type { WorkspaceCategory, WorkspaceChannel, WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { isClosedChannel } from '../../rules/channelAccess.ts';
import { type Direction, isStoredCategory, titleOfCategory } from '../../rules/channelCategories.ts';
import { ChannelEntry } from './ChannelEntry.tsx';
import { MovableChannel } from './MovableChannel.tsx';

interface ChannelCategoryGroupProps extends Pick<ComponentProps<typeof ChannelEntry>, 'onSelect' | 'onContextMenu'> {
  communityId: string;
  category: WorkspaceCategory;
  roles: WorkspaceCommunity['roles'];
  isOpen: boolean;
  /** The first picture may show it. */
  isSeenFirst: boolean;
  activeChannelId: string;
  /** By channel, where somebody is. */
  voiceRooms: ReadonlyMap<string, ActiveVoiceRoom>;
  canCreateChannel: boolean;
  /**
   * Puts the wrappers for dragging around the entries. Without it they are drawn bare, and the
   * heading is no place to drop on either.
   */
  showReorderControls: boolean;
  onToggle(): void;
  onCategoryContextMenu(event: MouseEvent, category: WorkspaceCategory): void;
  onCreateChannel(categoryId: string): void;
  onMoveChannel(categoryId: string, channelId: string, direction: Direction): void;
  /** Somebody has dragged a channel there. */
  onBringChannel(channelId: string, spot: ChannelSpot): void;
  /** Somebody has dragged a category to the place of another. */
  onBringCategory(categoryId: string, placeId: string): void;
}

/** So long most people are busy with what they came for, in milliseconds. */
const arrival = 3_000;

export function ChannelCategoryGroup(props: ChannelCategoryGroupProps) {
  const { communityId, category, roles, isOpen, isSeenFirst, activeChannelId, voiceRooms, onSelect, onContextMenu } =
    props;
  const { canCreateChannel, showReorderControls, onToggle, onCreateChannel, onMoveChannel, onBringChannel } = props;
  const { t } = useTranslation('community');
  const { id, name, channels } = category;
  // A category that isn't stored has no button for new channels, no heading to drag and no place
  // buttons, whatever the person may do elsewhere.
  const isStored = isStoredCategory(category);
  const { use } = useShell();
  // The group reads the whole list, but hands each entry a plain boolean. When one channel is
  // muted, the memo of the other entries holds as long as their remaining props are the same.
  const { mutedChannelIds } = useStoreValue(use(notificationPolicyStateService));
  // Goes to every entry as onPress. A new function at each drawing would defeat the memo of
  // ChannelEntry and draw the whole group again.
  const prepare = useCallback(
    ({ id: channelId, type }: WorkspaceChannel) => {
      // Begins when the pointer goes down, before the click selects the channel. Nobody waits for
      // the promise, so the press isn't held up; voice channels are left out.
      if (type !== 'voice') void use(messageStore).prepareChannel({ communityId, channelId });
    },
    [use, communityId],
  );
  const list = useRef<HTMLDivElement>(null);
  // While the group is closed this watch is off, so its entries then wait for the timer unless the
  // first picture may show them.
  const isNear = useNearView(list, { margin: 800, once: true, disabled: !isOpen });
  const [isLater, setLater] = useState(false);
  useEffect(() => {
    // The third argument is handed to the callback, so this calls setLater(true). The cleanup
    // stops the timer if the group goes before that.
    const timer = setTimeout(setLater, arrival, true);
    return () => clearTimeout(timer);
  }, []);
  // Of hundreds of channels, the first picture waits only for those that it shows, and the first keys and clicks for none.
  const isDrawn = useDeferredValue(isSeenFirst || isNear || isLater, isSeenFirst);
  // Both are needed: a place among the categories means something only for a stored one. The hook
  // below runs in either case, as hooks must, but its handlers reach the heading only when this
  // holds.
  const isArranged = showReorderControls && isStored;
  const drop = useDrop(
    {
      // A channel dropped on the heading becomes the first: with a and b in the category, nextId
      // is a. In an empty category channels[0] is missing and nextId is undefined.
      channel: channelId => onBringChannel(channelId, { categoryId: id, nextId: channels[0]?.id }),
      category: categoryId => props.onBringCategory(categoryId, id),
    },
    'onto',
  );
  const add = canCreateChannel && isStored && (
    <IconButton icon="plus" size="s" label={t('structure.createIn', { name })} onClick={() => onCreateChannel(id)} />
  );
  // The inner div is there even while no entry is drawn, because nearness is measured on it. It
  // also gives the styles the number of channels from the start.
  return (
    <PathGroup
      title={titleOfCategory(category, t)}
      open={isOpen}
      onToggle={onToggle}
      action={add}
      heading={
        isArranged
          ? { ...drop, ...dragOf('category', id), onContextMenu: event => props.onCategoryContextMenu(event, category) }
          : undefined
      }
    >
      <div ref={list} className="communities-channels" style={{ '--count': channels.length }}>
        {isDrawn &&
          channels.map((channel, place) => {
            // The same entry serves all three cases below. Its own key counts where it is returned
            // bare; inside a wrapper, the wrapper is the list item and needs the key.
            const entry = (
              <ChannelEntry
                key={channel.id}
                communityId={communityId}
                channel={channel}
                isActive={channel.id === activeChannelId}
                isMuted={mutedChannelIds.includes(channel.id)}
                isClosed={isClosedChannel(channel, { roles })}
                voiceRoom={voiceRooms.get(channel.id)}
                onPress={prepare}
                onSelect={onSelect}
                onContextMenu={onContextMenu}
              />
            );
            if (!showReorderControls) return entry;
            if (!isStored) {
              // It has no order of its own. Whoever drags one of these gives it a category.
              return (
                <div key={channel.id} {...dragOf('channel', channel.id)}>
                  {entry}
                </div>
              );
            }
            // Place and count are those within this category, so the buttons lead a channel past
            // its neighbours here, while a drop may bring one from another category.
            return (
              <MovableChannel
                key={channel.id}
                channelId={channel.id}
                name={channel.name}
                place={place}
                count={channels.length}
                onMove={direction => onMoveChannel(id, channel.id, direction)}
                onDrop={(channelId, side) => {
                  // A spot is named by the channel that follows it. With a, b and c, a drop before
                  // b gives b, and one after b gives c. After c the index runs past the end, so
                  // nextId is undefined: nothing follows.
                  const next = side === 'before' ? channel : channels[place + 1];
                  onBringChannel(channelId, { categoryId: id, nextId: next?.id });
                }}
              >
                {entry}
              </MovableChannel>
            );
          })}
      </div>
    </PathGroup>
  );
}
