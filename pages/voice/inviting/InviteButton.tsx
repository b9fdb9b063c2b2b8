import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { isInRoom } from '../rooms/isInRoom.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { useInviting } from './useInviting.ts';

interface InviteButtonProps {
  channelId: string;
  kind?: 'quiet' | 'soft';
}

/** Asks others into a room, as long as the person is in it. */
export function InviteButton({ channelId, kind = 'quiet' }: InviteButtonProps) {
  const { t } = useTranslation('voice');
  const choose = useInviting();
  const isThere = useShellValue(
    shell => shell.use(voiceSession),
    voice => isInRoom(voice, channelId),
  );
  if (!isThere) return null;
  return (
    <Button kind={kind} size="s" icon="userPlus" onClick={choose}>
      {t('room.invite')}
    </Button>
  );
}
