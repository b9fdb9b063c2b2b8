import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { isInRoom } from '../rooms/isInRoom.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { ownRoom } from './ownRoom.ts';

interface InviteButtonProps {
  channelId: string;
  kind?: 'quiet' | 'soft';
}

/** Asks others into a room, as long as the person is in it. */
export function InviteButton({ channelId, kind = 'quiet' }: InviteButtonProps) {
  const { t } = useTranslation('voice');
  const { use, dialogs } = useShell();
  const isThere = useShellValue(
    shell => shell.use(voiceSession),
    voice => isInRoom(voice, channelId),
  );
  if (!isThere) return null;
  function choose() {
    const room = ownRoom(use(voiceSession).getSnapshot());
    if (room) dialogs.open(async () => (await import('./InviteDialog.tsx')).InviteDialog, { room });
  }
  return (
    <Button kind={kind} size="s" icon="userPlus" onClick={choose}>
      {t('room.invite')}
    </Button>
  );
}
