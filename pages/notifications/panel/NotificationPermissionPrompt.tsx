import { isWebRuntime } from '#core/backend/pageRuntime.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { notificationPermission, permissionPrompt } from '../inbox/notificationPermission.ts';
import { notificationPermissionOnboardingStore } from '../inbox/notificationPermissionOnboarding.ts';
import { notificationPromptCopy } from './rows/notificationPromptCopy.ts';
import './NotificationPermissionPrompt.css';

const outcomes = ['granted', 'denied', 'default'] as const;

/** Asks beside the work, not in its way. */
export function NotificationPermissionPrompt() {
  const { t, locale } = useTranslation('notifications');
  const { use } = useShell();
  const prompt = use(permissionPrompt);
  const trigger = useStoreValue(prompt);
  if (!trigger) return null;
  const isWeb = isWebRuntime();
  const copy = notificationPromptCopy(locale);

  async function allow() {
    prompt.set(null);
    const answer = await use(notificationPermission).request();
    notificationPermissionOnboardingStore.markPermissionRequested(answer);
    if (isWeb) pushToast(copy[outcomes.find(outcome => outcome === answer) ?? 'unsupported']);
  }
  function dismiss() {
    prompt.set(null);
    notificationPermissionOnboardingStore.dismiss();
  }
  return (
    <section role="dialog" aria-labelledby="notification-permission-title" className="notifications-permission">
      <Icon name="bell" size="lg" />
      <h2 id="notification-permission-title">{isWeb ? copy.title : t(`permission.title.${trigger}`)}</h2>
      <p>{isWeb ? copy[trigger] : t(`permission.body.${trigger}`)}</p>
      <div>
        <Tag>{t('permission.mentions')}</Tag>
        <Tag>{t('permission.directMessages')}</Tag>
        <Tag>{t('permission.importantUpdates')}</Tag>
      </div>
      <footer>
        <Button onClick={dismiss}>{t('permission.notNow')}</Button>
        <Button kind="primary" onClick={allow}>
          {t('permission.allow')}
        </Button>
      </footer>
    </section>
  );
}
