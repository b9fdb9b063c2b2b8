import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { AvatarStack } from '#ui/people/AvatarStack.tsx';
import { isInRoom } from '../rooms/isInRoom.ts';
import { voiceSession } from '../session/voiceSession.ts';
import type { VoiceParticipant } from '../session/voiceSnapshot.ts';
import './RoomWatchers.css';

const nobody: readonly VoiceParticipant[] = [];

/** Who watches the screen that is shared in the person's room, or only in that of a channel, and hears what is said there. */
export function RoomWatchers({ channelId }: { channelId?: string }) {
  const { t } = useTranslation('voice');
  const watchers = useShellValue(
    shell => shell.use(voiceSession),
    voice => (channelId === undefined || isInRoom(voice, channelId) ? voice.watchers : nobody),
  );
  if (!watchers.length) return null;
  const members = watchers.map(({ identity, name }) => ({ userId: identity, displayName: name }));
  return (
    <p className="voice-watchers">
      <AvatarStack members={members} size={24} />
      <strong>{t('room.watching', { count: watchers.length })}</strong>
      <span>{watchers.map(({ name }) => name).join(', ')}</span>
    </p>
  );
}
