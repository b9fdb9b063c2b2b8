import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { StageTile } from '#ui/stage/StageTile.tsx';
import { voiceSession } from '../../session/voiceSession.ts';

/** Drawn anew only when something about this one person changes. */
export function PersonTile({ identity }: { identity: string }) {
  const { t } = useTranslation('voice');
  const person = useShellValue(
    shell => shell.use(voiceSession),
    ({ participants }) => participants.find(one => one.identity === identity),
  );
  if (!person) return null;
  const { name, isLocal, isSpeaking, isMicrophoneEnabled } = person;
  const isHeard = isSpeaking && isMicrophoneEnabled;
  return (
    <StageTile
      member={{ userId: identity, displayName: name }}
      label={isLocal ? t('room.you') : name}
      status={t(isHeard ? 'room.speaking' : isMicrophoneEnabled ? 'room.connected' : 'room.muted')}
      speaking={isHeard}
      muted={!isMicrophoneEnabled}
    />
  );
}
