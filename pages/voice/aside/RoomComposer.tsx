import { type KeyboardEvent, type SubmitEvent, useRef } from 'react';
import { useDraftText } from '#chat/composer/useDraftText.ts';
import { useStrayKeys } from '#chat/composer/useStrayKeys.ts';
import { useTypingSignal } from '#chat/composer/useTypingSignal.ts';
import { explainSendBlock } from '#chat/copy/explainSendBlock.ts';
import { TypingLine, useTypingText } from '#chat/list/TypingLine.tsx';
import { useTypingIndicators } from '#chat/live/useTypingIndicators.ts';
import { sendMessage } from '#chat/sending/sendMessage.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { getChannelRights } from '#communities/rules/channelAccess.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { isInRoom } from '../rooms/isInRoom.ts';
import { voiceSession } from '../session/voiceSession.ts';

interface RoomComposerProps {
  community: WorkspaceCommunity;
  channel: WorkspaceChannel;
}

/**
 * As narrow as it is, it shows all that it says. Only those who are in the room write beside it; others keep what they
 * have typed until they are.
 */
export function RoomComposer({ community, channel }: RoomComposerProps) {
  const shell = useShell();
  const { t } = useTranslation('voice');
  const { t: tMessaging, locale } = useTranslation('messaging');
  const { t: tLive } = useTranslation('live');
  const place = { communityId: community.id, channelId: channel.id };
  const { text, write, clear } = useDraftText(place);
  const { typingNames, sendTypingStart, sendTypingStop } = useTypingIndicators(place);
  const typing = useTypingSignal({ onStart: sendTypingStart, onStop: sendTypingStop });
  const rights = getChannelRights(getCommunityAccess(shell.userId, community), channel);
  const refusal = explainSendBlock(rights, community, locale);
  const name = tMessaging('channel.composerPlaceholder', { channel: channel.name });
  const field = useRef<HTMLTextAreaElement>(null);
  useStrayKeys(field);

  function send(event: SubmitEvent) {
    event.preventDefault();
    const body = text.trim();
    if (!body) return;
    if (!isInRoom(shell.use(voiceSession).getSnapshot(), channel.id)) return pushToast(t('room.joinToWrite'));
    if (!sendMessage(shell, place, { body })) return;
    clear(text);
    typing.stop();
  }
  function sendOnEnter(event: KeyboardEvent<HTMLTextAreaElement>) {
    if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return;
    event.preventDefault();
    event.currentTarget.form?.requestSubmit();
  }
  return (
    <form onSubmit={send}>
      <TypingLine text={useTypingText(typingNames)} />
      <TextArea
        ref={field}
        rows={1}
        aria-label={name}
        placeholder={refusal ?? name}
        disabled={refusal !== undefined}
        value={text}
        onChange={next => {
          write(next);
          typing.edit(next);
        }}
        onKeyDown={sendOnEnter}
        end={<IconButton type="submit" icon="send" size="s" label={tLive('chat.send')} disabled={!text.trim()} />}
      />
    </form>
  );
}
