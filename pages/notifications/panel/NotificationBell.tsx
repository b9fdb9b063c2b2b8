import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Count } from '#ui/controls/Count.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { notificationCenter } from '../inbox/notificationCenter.ts';
import { countUnread } from '../inbox/notificationItem.ts';

export function NotificationBell() {
  const { t } = useTranslation('common');
  const { t: tFeed } = useTranslation('feed');
  const { t: tNavigation } = useTranslation('navigation');
  const { overlays, use } = useShell();
  const unread = useStoreValue(use(notificationCenter), countUnread);
  const isOpen = useShellValue(
    shell => shell.overlays,
    ({ areNotificationsOpen }) => areNotificationsOpen,
  );
  return (
    <span className="shell-bell">
      <IconButton
        icon="bell"
        className="titlebar-notification-button"
        label={t('chrome.notifications')}
        aria-expanded={isOpen}
        aria-description={
          unread ? tNavigation('badge.unread', { destination: tFeed('notif.title'), value: unread }) : undefined
        }
        onClick={overlays.toggleNotifications}
      />
      <Count value={unread} />
    </span>
  );
}
