import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { notificationCenter } from '../inbox/notificationCenter.ts';
import { countUnread } from '../inbox/notificationItem.ts';

/** Isn't there while nothing is unread. */
export function MarkAllRead() {
  const { t } = useTranslation('feed');
  const center = useShell().use(notificationCenter);
  const hasUnread = useStoreValue(center, inbox => countUnread(inbox) > 0);
  return (
    hasUnread && (
      <Button kind="quiet" size="s" onClick={center.markAllRead}>
        {t('notif.markAllRead')}
      </Button>
    )
  );
}
