/*
 * Sets one placed ad among the posts, with the mark of its advertiser and a menu through which it
 * can be removed. The article's ref is what the impression hook watches.
 */
import { useRef } from 'react';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { AdButton } from './AdButton.tsx';
import { AdCard } from './AdCard.tsx';
import { AdMenu } from './AdMenu.tsx';
import { useImpression } from './useImpression.ts';
import type { PlacedAdProps } from './usePlacedAd.ts';
import './SponsoredPost.css';

/** An ad among the posts at home. */
export function SponsoredPost({ ad, onGone }: PlacedAdProps) {
  const card = useRef<HTMLElement>(null);
  useImpression(card, ad);
  // The mark expects a community, so the advertiser's account id and name are passed in that
  // shape.
  const { businessAccountId: id, displayName: name } = ad.advertiser;
  return (
    <article ref={card} className="business-sponsored" data-arrow-stop>
      <PlaceMark community={{ id, name }} size={42} />
      <AdCard advertiser={name} ad={ad}>
        <AdButton ad={ad} />
      </AdCard>
      <AdMenu ad={ad} onGone={onGone} />
    </article>
  );
}
