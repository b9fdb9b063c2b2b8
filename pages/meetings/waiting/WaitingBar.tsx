import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { meetingSession } from '../session/meetingSession.ts';
import './WaitingBar.css';

/** Leads back to the door of a meeting, as long as somebody waits there and looks at something else. */
export function WaitingBar({ compact }: { compact: boolean }) {
  const { t } = useTranslation('meetings');
  const { navigation } = useShell();
  const room = useShellValue(
    shell => shell.use(meetingSession),
    ({ context }) => context?.roomTitle,
  );
  const title = t('status.waiting.title');
  const open = () => void navigation.open('meeting');
  return (
    <div className="meetings-waiting-bar">
      {compact ? (
        <IconButton icon="users" label={title} onClick={open} />
      ) : (
        <ListRow start={<Icon name="users" size={18} />} title={room} detail={title} onClick={open} />
      )}
    </div>
  );
}
