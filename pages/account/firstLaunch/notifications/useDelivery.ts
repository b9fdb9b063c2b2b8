import { useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { NativeNotificationResult } from '#notifications/toasts/nativeNotificationService.ts';
import { deviceNotifications } from './deviceNotifications.ts';

const outcomes = {
  permission: { done: 'notifications.permissionEnabled', failed: 'notifications.permissionFailed' },
  test: { done: 'notifications.testSent', failed: 'notifications.testFailed' },
} as const;

/** What the system does with notifications, and the two things that people can try. One at a time. */
export function useDelivery() {
  const { t } = useTranslation('firstLaunch');
  const found = useLoaded('status', async () => ({ ok: true, data: await deviceNotifications.refreshStatus() }));
  const [doing, setDoing] = useState<keyof typeof outcomes>();
  const [outcome, setOutcome] = useState<{
    isGood: boolean;
    key: (typeof outcomes)[keyof typeof outcomes]['done' | 'failed'];
  }>();

  async function attempt(deed: keyof typeof outcomes, answer: () => Promise<NativeNotificationResult>) {
    setDoing(deed);
    setOutcome(undefined);
    const { ok: isGood } = await answer();
    found.reload();
    setDoing(undefined);
    setOutcome({ isGood, key: outcomes[deed][isGood ? 'done' : 'failed'] });
  }
  return {
    status: found.state === 'there' ? found.data : deviceNotifications.getStatus(),
    doing,
    outcome,
    forget: () => setOutcome(undefined),
    ask: () => void attempt('permission', deviceNotifications.requestPermission),
    test: () =>
      void attempt('test', () =>
        deviceNotifications.showTestNotification(t('notifications.testTitle'), t('notifications.testBody')),
      ),
  };
}
