import { AdCard } from '../../ads/AdCard.tsx';
import type { AdCampaignDraft, AdCampaignMediaAsset } from '../campaign.ts';
import { campaignText } from '../campaignText.ts';

interface AdPreviewProps {
  advertiser: string;
  creative: AdCampaignDraft['creative'];
  pictures: readonly AdCampaignMediaAsset[];
}

/** An ad as people would see it, also while it isn't finished. */
export function CampaignPreview({ advertiser, creative, pictures }: AdPreviewProps) {
  const { t } = campaignText.useTexts();
  const ad = {
    headline: creative.headline || t('creative.headline'),
    body: creative.body || t('creative.body'),
    picture: pictures.find(({ id }) => id === creative.mediaAssetId)?.preview ?? null,
    callToAction: creative.cta,
  };
  return <AdCard label={t('creative.preview')} advertiser={advertiser} ad={ad} />;
}
