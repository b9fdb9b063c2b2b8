import { useEffect } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { writeMoney } from '#i18n/translation/writeMoney.ts';
import type { ProfilePieceProps } from '#people/profile/profilePlaces.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import './ChannelSubscribePanel.css';
import { channelSubscriptionService } from './channelSubscriptionService.ts';
import { channelSubscriptionText } from './channelSubscriptionText.ts';
import { subscriptionTiers } from './subscriptionPrices.ts';

async function readChannel(publisherId: string) {
  const [own, offer] = await Promise.all([
    channelSubscriptionService.read(publisherId),
    channelSubscriptionService.readPublisherOffer(publisherId),
  ]);
  if (!own.ok) return own;
  const { subscription, isPublisher } = own.data;
  const prices = isPublisher && offer?.available ? offer.prices : undefined;
  return { ok: true, data: { tier: subscription?.tier, prices } } as const;
}

/** What supporters of a channel have of it, and what that costs. Nothing for those who neither support it nor could. */
export function ChannelSubscribePanel({
  userId,
  isOwn,
  onKnown,
}: Pick<ProfilePieceProps, 'userId' | 'isOwn' | 'onKnown'>) {
  const { t, locale } = channelSubscriptionText.useTexts();
  const channel = useLoaded(isOwn ? undefined : userId, () => readChannel(userId));
  const isKnown = isOwn || channel.state !== 'waiting';
  useEffect(() => onKnown?.(isKnown), [onKnown, isKnown]);
  if (isOwn || channel.state !== 'there') return null;
  const { tier: own, prices } = channel.data;
  const shown = subscriptionTiers.filter(tier => prices || tier === own);
  if (!shown.length) return null;
  return (
    <section id="channel-subscriptions" className="creator-subscriptions" aria-labelledby="channel-subscriptions-title">
      <h2 id="channel-subscriptions-title">{t('title')}</h2>
      {shown.map(tier => (
        <SettingRow
          key={tier}
          label={`K${tier}`}
          hint={t(`benefit.K${tier}`)}
          control={
            <span>
              {tier === own && <Tag tone="accent">{t('active')}</Tag>}
              {prices && (
                <>
                  {writeMoney({ currency: 'TRY', minor: prices[tier] }, locale)} <small>· {t('monthly')}</small>
                </>
              )}
            </span>
          }
        />
      ))}
      {prices && <p>{t('paymentClosed')}</p>}
    </section>
  );
}
