import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { meetingSession } from '../../session/meetingSession.ts';

/** Whoever prepares for a meeting stays in the room or call that they are in, and may have forgotten it. */
export function HeardElsewhere() {
  const { t } = useTranslation('meetings');
  const room = useShellValue(
    shell => shell.use(voiceSession),
    ({ status, canSpeak, muted, roomContext }) => (status === 'connected' && canSpeak && !muted ? roomContext : null),
  );
  const meetsAt = useShellValue(
    shell => shell.use(meetingSession),
    ({ context }) => context?.channelId,
  );
  if (!room || room.channelId === meetsAt) return null;
  return (
    <p className="meetings-ticket-fact" role="status">
      <Icon name="microphone" size={18} />
      {room.channelName ? t('entry.stillHeard', { room: room.channelName }) : t('entry.stillHeardInCall')}
    </p>
  );
}
