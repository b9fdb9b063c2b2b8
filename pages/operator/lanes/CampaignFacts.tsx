import { AdCard } from '#business/ads/AdCard.tsx';
import { campaignText, writeDays } from '#business/campaigns/campaignText.ts';
import { describeAudience } from '#business/campaigns/describeAudience.ts';
import { OutsideLink } from '#shell/links/OutsideLink.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { LaneRow } from './laneRecords.ts';
import { laneText } from './laneText.ts';

interface CampaignFactsProps {
  campaign: NonNullable<LaneRow<'campaignReviews'>['campaign']>;
}

/** A campaign as people would see it, where it would stand, and where it leads. */
export function CampaignFacts({ campaign: { advertiser, draft, picture, stream, reports } }: CampaignFactsProps) {
  const { t } = laneText.useTexts();
  const { t: tCampaign, locale } = campaignText.useTexts();
  const { cta: callToAction, destinationUrl, headline, body } = draft.creative;
  return (
    <>
      {reports > 0 && (
        <Notice tone="warning" icon="flag">
          {t('reported', { count: reports })}
        </Notice>
      )}
      <AdCard advertiser={advertiser} ad={{ headline, body, picture, callToAction }} />
      <KeyValue
        rows={[
          ...(destinationUrl
            ? [
                {
                  label: tCampaign('creative.destination'),
                  value: <OutsideLink href={destinationUrl}>{destinationUrl}</OutsideLink>,
                },
              ]
            : []),
          ...(stream ? [{ label: tCampaign('creative.stream'), value: <bdi>{stream}</bdi> }] : []),
          {
            label: tCampaign('placement'),
            value: draft.placements.map(place => tCampaign(`placement.${place}`)).join(' · ') || '—',
          },
          { label: tCampaign('step.audience'), value: describeAudience(draft.audience, locale) },
          { label: tCampaign('list.days'), value: writeDays(draft, locale) },
        ]}
      />
    </>
  );
}
