import { useMemo } from 'react';
import { useChannelMessagePin } from '#chat/live/useChannelMessagePin.ts';
import { ChannelMessages } from '#chat/screen/ChannelMessages.tsx';
import type { WorkspaceChannel } from '#communities/records/workspaceCommunity.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { radioText } from '../parts/radioText.ts';
import type { Station } from '../parts/station.ts';
import { useIsMuted } from './useIsMuted.ts';

interface ListenerChatProps {
  station: Station;
  chat: WorkspaceChannel;
}

/** What the listeners of a station write to each other: a channel like any other, but without threads. */
export function ListenerChat({ station, chat }: ListenerChatProps) {
  const { t } = radioText.useTexts();
  const { community, access } = station;
  const pin = useChannelMessagePin(chat.id);
  const isMuted = useIsMuted(station);
  const channel = useMemo(
    () => (isMuted ? { ...chat, ownRights: { ...chat.ownRights, sendMessages: false, addReactions: false } } : chat),
    [chat, isMuted],
  );
  return (
    <>
      {isMuted && <Notice icon="micOff">{t('chat.muted')}</Notice>}
      <ChannelMessages
        community={community}
        channel={channel}
        access={access}
        searchQuery={undefined}
        target={undefined}
        pin={pin}
      />
    </>
  );
}
