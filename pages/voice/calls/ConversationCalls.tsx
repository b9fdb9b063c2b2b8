import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { RunningTime } from '#ui/media/RunningTime.tsx';
import { useRoomState } from '../rooms/useRoomState.ts';
import { CallControls } from './CallControls.tsx';
import { directCalls } from './directCalls.ts';
import { useCall } from './useCall.ts';
import './ConversationCalls.css';

/** In the head of a conversation: the ways to call, or the call that goes on there. */
export function ConversationCalls({ conversationId, userId }: { conversationId: string; userId: string }) {
  const { use } = useShell();
  const { t } = useTranslation('voice');
  const { t: tMessaging } = useTranslation('messaging');
  const { isReturning } = useRoomState();
  const current = useCall();
  const begin = (type: 'voice' | 'video') => void use(directCalls).call(conversationId, userId, type);
  if (current?.call.conversationId !== conversationId) {
    return (
      <>
        <IconButton icon="phone" label={tMessaging('redesign.voiceCall')} onClick={() => begin('voice')} />
        <IconButton icon="camera" label={tMessaging('redesign.videoCall')} onClick={() => begin('video')} />
      </>
    );
  }
  const { call, isInRoom } = current;
  return (
    <fieldset className="voice-call-strip" aria-label={t('call.direct')}>
      <span role="timer">
        {isReturning ? t('panel.reconnecting') : <RunningTime since={call.connectedAt ?? call.startedAt} />}
      </span>
      <CallControls isInRoom={isInRoom} />
    </fieldset>
  );
}
