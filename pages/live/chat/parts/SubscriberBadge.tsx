import { useEffect } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { badgeImageKey } from '#creator/subscriptions/channelBadgeImages.ts';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { Badge } from '#ui/people/Badge.tsx';
import { liveNowText } from '../../texts/liveNowText.ts';
import type { BadgeImages } from './badgeImages.ts';

interface SubscriberBadgeProps {
  tier: number;
  milestone: number;
  images: BadgeImages;
}

/** How somebody supports the channel. A year is the longest that counts. */
export function SubscriberBadge({ tier, milestone, images }: SubscriberBadgeProps) {
  const { t } = liveNowText.useTexts();
  useEffect(() => images.follow(), [images]);
  const image = useStoreValue(images, known => known.get(badgeImageKey(tier, milestone)));
  const months = milestone === 12 ? '12+' : String(milestone);
  return (
    <Badge
      tier={tier}
      milestone={milestone}
      image={image === undefined ? undefined : <PageImage src={image} alt="" />}
      label={`K${tier} · ${months}`}
      description={t('chat.badge', { tier: `K${tier}`, count: milestone, months })}
    />
  );
}
