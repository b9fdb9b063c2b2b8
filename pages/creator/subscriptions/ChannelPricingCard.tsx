import { useLoaded } from '#core/loading/useLoaded.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { channelSubscriptionService } from './channelSubscriptionService.ts';
import { OfferForm } from './parts/OfferForm.tsx';
import { OfferStanding } from './parts/OfferStanding.tsx';
import { subscriptionText } from './subscriptionText.ts';

/** Who pays for the person's channel, and for how much. */
export function ChannelPricingCard() {
  const { t, locale } = subscriptionText.useTexts();
  const { userId } = useShell();
  const { format } = new Intl.NumberFormat(getUiLanguageTag(locale));
  const counts = useLoaded(userId, channelSubscriptionService.count);
  const offer = useLoaded(userId, channelSubscriptionService.readPublisherPricing);
  return (
    <>
      <WhenLoaded loaded={counts} topic="subscriptionRefusal" skeleton={<Skeleton shape="card" />}>
        {({ total, ...tiers }) => (
          <Stats
            rows={[
              { label: t('subscriberCount'), value: format(total) },
              ...Object.entries(tiers).map(([label, count]) => ({ label, value: format(count) })),
            ]}
          />
        )}
      </WhenLoaded>
      <WhenLoaded loaded={offer} topic="subscriptionRefusal" skeleton={<Skeleton rows={4} />}>
        {data => (
          <>
            <OfferStanding offer={data} />
            <OfferForm offer={data} onSaved={saved => offer.update(() => saved)} onOutdated={offer.reload} />
          </>
        )}
      </WhenLoaded>
    </>
  );
}
