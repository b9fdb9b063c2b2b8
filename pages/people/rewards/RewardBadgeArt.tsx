import { useId } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { brandAssets } from '#ui/brand/brandAssets.ts';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { badgeArtwork, isBadgeKey, leaguePlaceArtwork, leagueTitleArtwork } from '#ui/people/badgeArtwork.ts';
import type { BadgeCatalogEntry } from '../badges/badgeSet.ts';
import { ProfileBadgeArt } from '../badges/ProfileBadgeArt.tsx';
import type { RewardGrant } from './rewardGrant.ts';

const titles = ['league_prestige_legend', 'league_prestige_star', 'league_prestige_podium'];

interface RewardBadgeArtProps {
  notice: RewardGrant;
  /** For one that this version has no picture of. */
  badge: BadgeCatalogEntry | undefined;
}

/** The badge that came with a reward. Decoration: what it is for stands beside it. */
export function RewardBadgeArt({ notice, badge }: RewardBadgeArtProps) {
  const { locale } = useTranslation('notifications');
  const idPrefix = `reward${useId().replaceAll(/\W/g, '')}`;
  const artwork = draw(notice, { idPrefix, locale });
  if (!artwork && badge) {
    return (
      <span>
        <ProfileBadgeArt kind={badge} size={136} isNamed />
      </span>
    );
  }
  if (!artwork) return <PageImage src={brandAssets.emblem} alt="" width={96} height={96} />;
  // biome-ignore lint/security/noDangerouslySetInnerHtml: the application draws this markup itself
  return <span aria-hidden="true" dangerouslySetInnerHTML={{ __html: artwork }} />;
}

function draw({ rule, period, effects }: RewardGrant, options: { idPrefix: string; locale: string }): string {
  const [, place] = /^league_place_([1-5])$/.exec(rule) ?? [];
  const [, year, month] = /^(\d{4})-(\d\d)$/.exec(period) ?? [];
  if (place && year) return leaguePlaceArtwork(Number(place), Number(month) - 1, Number(year), options);
  const level = titles.indexOf(rule) + 1;
  if (level) return leagueTitleArtwork(level, effects.prestigeCount ?? 1, options);
  const { badgeKey } = effects;
  return isBadgeKey(badgeKey) ? badgeArtwork(badgeKey, { ...options, variant: 'full', periodKey: period }) : '';
}
