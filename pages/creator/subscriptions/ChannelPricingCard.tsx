import { useLoaded } from '#core/loading/useLoaded.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { ChannelSubscriberCount } from './ChannelSubscriberCount.tsx';
import { channelSubscriptionService } from './channelSubscriptionService.ts';
import { OfferForm } from './parts/OfferForm.tsx';
import { OfferStanding } from './parts/OfferStanding.tsx';

/** Who pays for the person's channel, and for how much. */
export function ChannelPricingCard() {
  const offer = useLoaded(useShell().userId, channelSubscriptionService.readPublisherPricing);
  return (
    <>
      {/* One failure says enough. */}
      {offer.state !== 'failed' && <ChannelSubscriberCount />}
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
