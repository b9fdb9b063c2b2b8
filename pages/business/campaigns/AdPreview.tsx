import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { pictureAddress } from '../product/pictureAddress.ts';
import type { CampaignDraft, CampaignPicture } from './campaign.ts';
import { campaignText } from './campaignText.ts';
import './AdPreview.css';

interface AdPreviewProps {
  advertiser: string;
  creative: CampaignDraft['creative'];
  pictures: readonly CampaignPicture[];
}

/** An ad as people would see it. Nothing in it can be pressed. */
export function AdPreview({ advertiser, creative, pictures }: AdPreviewProps) {
  const { t } = campaignText.useTexts();
  const { t: tAds } = useTranslation('monetization');
  const delivery = pictures.find(({ id }) => id === creative.mediaAssetId)?.preview;
  return (
    <figure className="business-ad" aria-label={t('creative.preview')}>
      <span>{delivery ? <PageImage src={pictureAddress(delivery)} alt="" /> : <Icon name="image" size={24} />}</span>
      <figcaption>
        <small>
          {tAds('ads.sponsored')} · <bdi>{advertiser}</bdi>
        </small>
        <strong dir="auto">{creative.headline || t('creative.headline')}</strong>
        <p dir="auto">{creative.body || t('creative.body')}</p>
        <b>{t(`cta.${creative.cta}`)}</b>
      </figcaption>
    </figure>
  );
}
