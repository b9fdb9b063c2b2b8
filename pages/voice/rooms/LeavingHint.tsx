import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { voiceSession } from '../session/voiceSession.ts';
import { hasRoom } from './isInRoom.ts';
import { sayLeaving } from './sayLeaving.ts';

/** People are in one conversation at a time. Beside the way into another one they read that they would leave theirs. */
export function LeavingHint() {
  const { t } = useTranslation('voice');
  const hint = useShellValue(
    ({ use }) => use(voiceSession),
    voice => hasRoom(voice) && !voice.roomContext?.isWatching && sayLeaving(voice),
  );
  return hint && <small>{t(hint)}</small>;
}
