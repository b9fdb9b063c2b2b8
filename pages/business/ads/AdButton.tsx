/*
 * Renders the one action that an ad asks for and reports its use as a click on the delivery. The
 * call to action picks the branch: following the advertiser, visiting its site or, for what
 * remains, watching a stream. Reports are sent without waiting for them, so a failed report never
 * holds a person up. A visit may first pass through a notice, which shares its consent record and
 * its way of opening with the button.
 */
import { useState } from 'react';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { externalLinkService } from '#shell/links/externalLinkService.ts';
import { Button } from '#ui/controls/Button.tsx';
import { FollowButton } from '../following/FollowButton.tsx';
import { useFollowing } from '../following/useFollowing.ts';
import { SellerNotice } from '../leaving/SellerNotice.tsx';
import { sellerConsent } from '../leaving/sellerConsent.ts';
import type { SellerDestination } from '../product/publishedProduct.ts';
import type { PlacedAd } from './placedAd.ts';
import { placedAdService } from './placedAdService.ts';

/** What an ad wants people to do. Each way counts as a click once somebody has gone it. */
export function AdButton({ ad }: { ad: PlacedAd }) {
  const { t } = useTranslation('monetization');
  const { navigation } = useShell();
  const { callToAction, destination, liveSessionId } = ad;
  if (callToAction === 'follow') return <FollowAdvertiser ad={ad} />;
  // Without a destination there is nothing to visit, so no button appears; the same holds below
  // for an ad without a live session.
  if (callToAction === 'visit_site') return destination && <VisitButton ad={ad} destination={destination} />;
  if (!liveSessionId) return null;
  return (
    <Button
      icon="play"
      onClick={() => {
        void placedAdService.tell(ad.deliveryId, 'CLICK');
        void navigation.open({ view: 'live', liveSessionId });
      }}
    >
      {t('ads.action.watch')}
    </Button>
  );
}

function FollowAdvertiser({ ad }: { ad: PlacedAd }) {
  const { following, change } = useFollowing(ad.advertiser.businessAccountId);
  const isFollowed = following.state === 'there' && following.data.data.following;
  async function follow() {
    // Only a press that starts following is reported. The same button also ends it, and that is no
    // click on the ad.
    if (!isFollowed) void placedAdService.tell(ad.deliveryId, 'CLICK');
    await change();
  }
  return (
    <div className="business-ad-follow">
      <FollowButton following={following} kind="default" change={follow} />
    </div>
  );
}

/** People are told once for each domain that they leave the application. */
function VisitButton({ ad, destination }: { ad: PlacedAd; destination: SellerDestination }) {
  const { t } = useTranslation('monetization');
  const { userId: subjectId } = useShell();
  // Undefined means that no notice is shown; otherwise it says whether the notice appears because
  // opening failed.
  const [asking, setAsking] = useState<{ isFailed: boolean }>();
  const { domain, domainRevision, url } = destination;
  const organizationId = ad.advertiser.businessAccountId;
  // The domain is put in lower case so that two spellings of it share one consent. The same record
  // is checked here and handed to the notice.
  const consent = { subjectId, organizationId, domain: domain.toLowerCase(), domainRevision };

  async function open(): Promise<ServiceResult> {
    // The click is told only after the link has opened, so a failed attempt isn't counted. The
    // notice opens through this function too and therefore counts in the same way.
    const opened = await externalLinkService.openExternalUrl(url);
    if (!opened.ok) return failure(opened.reason);
    void placedAdService.tell(ad.deliveryId, 'CLICK');
    return { ok: true, data: undefined };
  }
  // Without consent the notice comes up and nothing is opened yet. With it the link opens at once,
  // and the notice appears only to show that this failed.
  async function visit() {
    if (!sellerConsent.has(consent)) setAsking({ isFailed: false });
    else if (!(await open()).ok) setAsking({ isFailed: true });
  }
  return (
    <>
      <Button icon="externalLink" onClick={visit}>
        {t('ads.action.visit_site')}
      </Button>
      {asking && (
        <SellerNotice
          {...asking}
          domain={domain}
          thing={ad.headline}
          consent={consent}
          onOpen={open}
          onClose={() => setAsking(undefined)}
        />
      )}
    </>
  );
}
