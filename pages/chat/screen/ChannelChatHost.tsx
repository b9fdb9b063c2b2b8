import { useState } from 'react';
import { fallbackChannel } from '#shell/communities/fallbackCommunity.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import type { Place } from '#shell/navigation/places.ts';
import { Page } from '#ui/layout/Sheet.tsx';
import { useSavedMessages } from '../saved/useSavedMessages.ts';
import type { JumpTarget } from './ChannelMessages.tsx';
import { OpenChannel } from './OpenChannel.tsx';

const targetOf = (place: Place): JumpTarget | undefined =>
  place.view === 'community' && place.messageId ? { messageId: place.messageId } : undefined;

/** The channel that the person has chosen. Nothing passes from one into another, so each has a screen of its own. */
export function ChannelChatHost() {
  const { userId = null } = useShell();
  useSavedMessages(userId);
  const { community, channel } = useShellValue(
    shell => shell.workspace.selection,
    selection => selection,
  );
  const place = useShellValue(
    shell => shell.navigation,
    place => place,
  );
  const [seen, setSeen] = useState({ place, channelId: channel.id, target: targetOf(place) });
  if (seen.place !== place || seen.channelId !== channel.id) {
    // Whoever goes on to another channel leaves the link's message behind.
    setSeen({ place, channelId: channel.id, target: seen.place === place ? undefined : targetOf(place) });
  }
  // The list of channels beside it says why there is none.
  if (channel.id === fallbackChannel.id && community.structureStatus === 'ready')
    return <Page label={community.name} />;
  return <OpenChannel key={channel.id} community={community} channel={channel} target={seen.target} />;
}
