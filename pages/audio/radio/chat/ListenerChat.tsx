import { useMemo } from 'react';
import { findOwnRules } from '#communities/records/communityTypeSettings.ts';
import type { WorkspaceChannel } from '#communities/records/workspaceCommunity.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { AudioChat } from '../../frame/AudioChat.tsx';
import { radioText } from '../parts/radioText.ts';
import type { Station } from '../parts/station.ts';
import { useIsMuted } from './useIsMuted.ts';
import './ListenerChat.css';

interface ListenerChatProps {
  station: Station;
  chat: WorkspaceChannel;
}

/** Where the listeners of a station talk. Whom the hosts have muted only reads. */
export function ListenerChat({ station, chat }: ListenerChatProps) {
  const { t } = radioText.useTexts();
  const { community, access } = station;
  const isMuted = useIsMuted(station);
  const channel = useMemo(
    () => (isMuted ? { ...chat, ownRights: { ...chat.ownRights, sendMessages: false, addReactions: false } } : chat),
    [chat, isMuted],
  );
  const rules = findOwnRules(community.typeSettings);
  return (
    <>
      {rules && (
        <p className="audio-rules" dir="auto">
          {rules}
        </p>
      )}
      {isMuted && <Notice icon="micOff">{t('chat.muted')}</Notice>}
      <AudioChat community={community} access={access} chat={channel} />
    </>
  );
}
