import type { KitSection } from '#ui/kit/kitSection.ts';
import { badgeArtwork, leaguePlaceArtwork, leagueTitleArtwork } from './badgeArtwork.ts';
import './badges.kit.css';

const options = (idPrefix: string) => ({ idPrefix, locale: 'en', label: true });
const artworks = [
  ...[1, 2, 3, 4, 5].map(place => leaguePlaceArtwork(place, 2, 2026, options(`place${place}`))),
  ...[1, 2, 3].map(level => leagueTitleArtwork(level, 4 - level, options(`title${level}`))),
  ...[
    'plan_plus',
    'plan_pro',
    'honorary',
    'founding_community',
    'founding_streamer',
    'helpful',
    'channel_subscription',
  ].map(key => badgeArtwork(key, options(key))),
  badgeArtwork('helpful', { ...options('full'), variant: 'full', periodKey: '2026-03' }),
];

const Artwork = () => (
  <div className="ui-kit-badges">
    {artworks.map(markup => (
      // biome-ignore lint/security/noDangerouslySetInnerHtml: the kit draws this markup itself
      <span key={markup} dangerouslySetInnerHTML={{ __html: markup }} />
    ))}
  </div>
);

export const section: KitSection = { title: 'Badge artwork', order: 435, Sample: Artwork };
