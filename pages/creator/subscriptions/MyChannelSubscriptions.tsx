import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { channelSubscriptionService } from './channelSubscriptionService.ts';
import { channelSubscriptionText } from './channelSubscriptionText.ts';
import type { ActiveChannelSubscription } from './subscriptionRecords.ts';

/** The channels that the person pays for. */
export function MyChannelSubscriptions() {
  const { t } = channelSubscriptionText.useTexts();
  const shell = useShell();
  const subscriptions = useLoaded(shell.userId, channelSubscriptionService.list);

  async function cancel({ publisherId }: ActiveChannelSubscription, name: string) {
    const words = { verb: t('cancelRenewal'), refusal: t('cancel'), tone: 'danger' } as const;
    // Nobody can subscribe again here, so whoever has pressed beside the right one has to see it.
    const question = { title: t('cancelTitle'), body: `${name}. ${t('cancelBody')}` };
    if (!(await askToConfirm(shell, { ...question, ...words }))) return;
    const answer = await channelSubscriptionService.cancel(publisherId);
    if (!answer.ok) {
      pushFailure(answer.error, 'subscriptionChange');
      // Only the answer may be lost.
      return subscriptions.reload();
    }
    subscriptions.update(all =>
      all.map(one => (one.publisherId === publisherId ? { ...one, renewalCancelled: true } : one)),
    );
  }
  return (
    <section>
      <h3>{t('title')}</h3>
      <WhenLoaded
        loaded={subscriptions}
        topic="subscriptionRefusal"
        skeleton={<Skeleton rows={2} />}
        empty={<p>{t('empty')}</p>}
      >
        {all =>
          all.map(one => {
            const { publisherId, publisherName, tier, periodEndsAt, renewalCancelled } = one;
            const name = `${publisherName ?? t('active')} · K${tier}`;
            const until = t('until', { date: dateTimeService.formatEventDay(periodEndsAt) });
            return (
              <SettingRow
                key={publisherId}
                label={name}
                hint={renewalCancelled ? `${until}. ${t('renewalCancelled')}` : until}
                control={
                  !renewalCancelled && (
                    <Button aria-label={`${t('cancelRenewal')}: ${name}`} onClick={() => cancel(one, name)}>
                      {t('cancelRenewal')}
                    </Button>
                  )
                }
              />
            );
          })
        }
      </WhenLoaded>
    </section>
  );
}
