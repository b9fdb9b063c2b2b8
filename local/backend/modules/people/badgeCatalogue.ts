import { byLanguage, earning, names } from './badgeTexts.ts';

const looks = {
  plan_plus: ['plan', 'p-line', 'star'],
  plan_pro: ['plan', 'p-line', 'star'],
  honorary: ['honor', 'p-honor', 'sparkle'],
  founding_streamer: ['founding', 'p-teal', 'sparkle'],
  helpful: ['value', 'p-honor', 'heart'],
  six_months_on_air: ['value', 'p-navy', 'live'],
  first_answers: ['value', 'p-tealD', 'hand'],
  good_host: ['value', 'p-teal', 'calendar'],
  league_place: ['league_monthly', 'p-navy', 'trophy'],
} as const;

/** A badge as the product tells of it: "league_place_2" is the second place of `league_place`. */
export function describeBadge(badge_code: string) {
  const [, kind = badge_code, place] = /^(league_place)_([1-5])$/.exec(badge_code) ?? [];
  if (!Object.hasOwn(looks, kind)) return undefined;
  const name = kind as keyof typeof looks;
  const [family, style, icon] = looks[name];
  const earn_i18n = earning[name];
  return {
    badge_code,
    family,
    style,
    icon,
    rank_or_tier: place ? Number(place) : null,
    sold: false,
    name_i18n: byLanguage(language => names[name][language].replace('{place}', place ?? '')),
    description_i18n: earn_i18n,
    earn_i18n,
  };
}

/** What people can still work towards. */
export const earnable = ['first_answers', 'good_host', 'helpful', 'six_months_on_air'];
