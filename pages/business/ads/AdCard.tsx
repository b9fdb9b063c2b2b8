/*
 * Draws the face of an ad as a figure: picture, sponsor line, headline, text and the words of its
 * call to action. Those words are plain text here, not a control. Headline and text each take
 * their direction from what they say, whatever the direction of the page.
 */
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { pictureAddress } from '../product/pictureAddress.ts';
import type { PlannedAd } from './plannedAd.ts';
import './AdCard.css';

interface AdCardProps {
  advertiser: string;
  ad: PlannedAd;
  /**
   * Names the whole figure for assistive technology; without it the attribute is left out.
   */
  label?: string;
}

/** What people will see of an ad. Nothing in it can be pressed. */
export function AdCard({ advertiser, ad, label }: AdCardProps) {
  const { t } = useTranslation('monetization');
  const { headline, body, picture, callToAction } = ad;
  return (
    <figure className="business-ad" aria-label={label}>
      <span>{picture ? <PageImage src={pictureAddress(picture)} alt="" /> : <Icon name="image" size={24} />}</span>
      <figcaption>
        <small>
          {t('ads.sponsored')} · <bdi>{advertiser}</bdi>
        </small>
        <strong dir="auto">{headline}</strong>
        <p dir="auto">{body}</p>
        <b>{t(`ads.action.${callToAction}`)}</b>
      </figcaption>
    </figure>
  );
}
