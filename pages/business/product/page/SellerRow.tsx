import { useEffect, useEffectEvent } from 'react';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { VerifiedBadge } from '#ui/people/VerifiedBadge.tsx';
import { FollowButton } from '../../following/FollowButton.tsx';
import { FollowTrouble } from '../../following/FollowTrouble.tsx';
import { useBusinessFollow } from '../../following/useBusinessFollow.ts';
import type { PublishedProduct } from '../publishedProduct.ts';
import './SellerRow.css';

interface SellerRowProps {
  seller: PublishedProduct['identity'];
  onOpen(): void;
  /** The business has no public page any more, and so none of its products. */
  onGone(): void;
}

/** Who sells it. */
export function SellerRow({ seller, onOpen, onGone }: SellerRowProps) {
  const { t } = useTranslation('business');
  const { t: tProfile, locale } = useTranslation('profile');
  const { organizationId: id, businessDisplayName: name, businessSlug, verifiedBusiness } = seller;
  const { following, followers: count, change } = useBusinessFollow(id);
  const isGone = 'error' in following && following.error?.code === 'BUSINESS_PROFILE_UNAVAILABLE';
  const tellGone = useEffectEvent(onGone);
  useEffect(() => {
    if (isGone) tellGone();
  }, [isGone]);
  const followers = count !== undefined && `${writeNumber(count, locale)} ${tProfile('count.followers', { count })}`;
  return (
    <div className="business-seller-row">
      <PlaceMark community={{ id, name }} size={36} />
      <div>
        <button type="button" onClick={onOpen}>
          {name}
        </button>
        {verifiedBusiness && <VerifiedBadge kind="community" label={t('verified.title')} size="xs" />}
        <small>{[`@${businessSlug}`, followers].filter(Boolean).join(' · ')}</small>
      </div>
      <FollowButton following={following} change={change} size="s" kind="soft" />
      <FollowTrouble following={following} />
    </div>
  );
}
