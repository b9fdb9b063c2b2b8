/*
 * Draws one campaign for the operator who decides about it: first the ad as a card, then a list of
 * facts. Wording for placements, audience and days comes from the campaign helpers, in the
 * language of `campaignText`. Destination and stream get a row just when there is one, so the list
 * has three to five rows.
 */
import { AdCard } from '#business/ads/AdCard.tsx';
import { campaignText, writeDays, writePlacements } from '#business/campaigns/campaignText.ts';
import { describeAudience } from '#business/campaigns/describeAudience.ts';
import { OutsideLink } from '#shell/links/OutsideLink.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import type { LaneRow } from '../laneRecords.ts';

interface CampaignFactsProps {
  /**
   * A campaign that is unreadable arrives as null. Callers have to rule that out first, as
   * `isShown` does in the panel.
   */
  campaign: NonNullable<LaneRow<'campaignReviews'>['campaign']>;
}

/** A campaign as people would see it, where it would stand, and where it leads. */
export function CampaignFacts({ campaign: { advertiser, draft, picture, stream } }: CampaignFactsProps) {
  const { t, locale } = campaignText.useTexts();
  const { cta: callToAction, destinationUrl, headline, body } = draft.creative;
  return (
    <>
      <AdCard advertiser={advertiser} ad={{ headline, body, picture, callToAction }} />
      <KeyValue
        rows={[
          ...(destinationUrl
            ? [
                {
                  label: t('creative.destination'),
                  value: <OutsideLink href={destinationUrl}>{destinationUrl}</OutsideLink>,
                },
              ]
            : []),
          ...(stream ? [{ label: t('creative.stream'), value: <bdi>{stream}</bdi> }] : []),
          { label: t('placement'), value: writePlacements(draft, locale) },
          { label: t('step.audience'), value: describeAudience(draft.audience, locale) },
          { label: t('list.days'), value: writeDays(draft, locale) },
        ]}
      />
    </>
  );
}
