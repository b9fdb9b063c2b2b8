import { useLoaded } from '#core/loading/useLoaded.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { channelSubscriptionService } from './channelSubscriptionService.ts';
import { channelSubscriptionText } from './channelSubscriptionText.ts';

/** How many pay for the person's channel, in all and for each tier. */
export function ChannelSubscriberCount() {
  const { t, locale } = channelSubscriptionText.useTexts();
  const counts = useLoaded(useShell().userId, channelSubscriptionService.counts);
  return (
    <WhenLoaded loaded={counts} topic="subscriptionRefusal" skeleton={<Skeleton shape="stats" rows={1} />}>
      {({ total, ...tiers }) => (
        <Stats
          rows={[
            { label: t('subscriberCount'), value: writeNumber(total, locale) },
            ...Object.entries(tiers).map(([label, count]) => ({ label, value: writeNumber(count, locale) })),
          ]}
        />
      )}
    </WhenLoaded>
  );
}
