import { useState, useSyncExternalStore } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import { fallbackChannel, fallbackWorkspaceCommunity } from '#communities/joined/fallbackCommunity.ts';
import { useAfterPicture } from '#core/loading/useAfterPicture.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import type { Place } from '#shell/navigation/places.ts';
import { Page } from '#ui/layout/Sheet.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import type { JumpTarget } from '../messages/jumpTarget.ts';
import { useSavedMessages } from '../saved/useSavedMessages.ts';
import { ChatMain } from './parts/ChatMain.tsx';

const targetOf = (place: Place): JumpTarget | undefined =>
  place.view === 'community' && place.messageId ? { messageId: place.messageId, replyId: place.replyId } : undefined;

/** The channel that the person has chosen. Nothing passes from one into another, so each has a screen of its own. */
export function ChannelChatHost() {
  const { navigation } = useShell();
  // Only the menus of messages need them.
  useSavedMessages(useAfterPicture());
  const { community, channel } = useShellValue(shell => shell.use(communityStore).selection);
  // The record itself: whoever opens the same link again wants to be led there again.
  const place = useSyncExternalStore(navigation.subscribe, navigation.getSnapshot);
  const [seen, setSeen] = useState({ place, channelId: channel.id, target: targetOf(place) });
  if (seen.place !== place || seen.channelId !== channel.id) {
    // Whoever goes on to another channel leaves the link's message behind.
    setSeen({ place, channelId: channel.id, target: seen.place === place ? undefined : targetOf(place) });
  }
  if (channel.id === fallbackChannel.id && community.id !== fallbackWorkspaceCommunity.id) {
    const isLoading = (community.structureStatus ?? 'loading') === 'loading';
    // The list of channels beside it says why there is none.
    return (
      <Page label={community.name}>
        <div className="chat-list-empty">{isLoading && <Skeleton shape="message" rows={8} />}</div>
      </Page>
    );
  }
  return <ChatMain key={channel.id} community={community} channel={channel} target={seen.target} />;
}
