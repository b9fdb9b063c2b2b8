import { useRef } from 'react';
import { AdMenu } from '#business/ads/AdMenu.tsx';
import { placedAdService } from '#business/ads/placedAdService.ts';
import { useImpression } from '#business/ads/useImpression.ts';
import type { PlacedAdProps } from '#business/ads/usePlacedAd.ts';
import { pictureAddress } from '#business/product/pictureAddress.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';

/** A stream to which a business invites people. */
export function SponsoredStream({ ad, onGone }: PlacedAdProps) {
  const { t } = useTranslation('feed');
  const { t: tAds } = useTranslation('monetization');
  const { navigation } = useShell();
  const card = useRef<HTMLDivElement>(null);
  useImpression(card, ad);
  const { deliveryId, headline, picture, liveSessionId, advertiser } = ad;
  const business = { id: advertiser.businessAccountId, name: advertiser.displayName };
  if (!liveSessionId) return null;

  function watch(liveSessionId: string) {
    void placedAdService.tell(deliveryId, 'CLICK');
    void navigation.open({ view: 'live', liveSessionId });
  }
  return (
    <div ref={card} className="feed-live-ad">
      <button type="button" className="feed-live-card" onClick={() => watch(liveSessionId)}>
        <span className="feed-live-picture">
          {picture ? <PageImage src={pictureAddress(picture)} alt="" /> : <PlaceMark community={business} size={72} />}
          <b>{t('live.badge')}</b>
        </span>
        <span className="feed-live-foot">
          <PlaceMark community={business} size={28} />
          <span>
            <strong>{headline}</strong>
            <small>
              {tAds('ads.sponsored')} · <bdi>{business.name}</bdi>
            </small>
          </span>
        </span>
      </button>
      <AdMenu ad={ad} onGone={onGone} />
    </div>
  );
}
