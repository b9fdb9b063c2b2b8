import type { ReactNode } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { pictureAddress } from '../product/pictureAddress.ts';
import type { PlacedAd } from './placedAd.ts';
import './AdCard.css';

interface AdCardProps {
  advertiser: string;
  ad: Pick<PlacedAd, 'headline' | 'body' | 'picture' | 'callToAction'>;
  /** The button. Without one nothing in it can be pressed. */
  children?: ReactNode;
  label?: string;
}

/** What a business says in an ad, marked as such. */
export function AdCard({ advertiser, ad, children, label }: AdCardProps) {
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
        {children ?? <b>{t(`ads.action.${callToAction}`)}</b>}
      </figcaption>
    </figure>
  );
}
