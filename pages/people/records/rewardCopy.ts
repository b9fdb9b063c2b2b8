import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

/** What the application says about rewards. */
export const rewardCopy = createTextGroup('profile', 'reward');

const rules = createTextGroup('profile', 'rewardRule');
const named = ['first_answers', 'good_host', 'helpful', 'on_air_6'] as const;
const titles = ['legend', 'star', 'podium'] as const;

/** What a reward is called. One whose rule is newer than this version bears the name of its badge, if that is known. */
export function rewardRuleLabel(rule: string, language: unknown, badgeName?: string): string {
  const copy = rules(language);
  const [, kind, detail = ''] = /^league_(place|prestige)_(\w+)$/.exec(rule) ?? [];
  if (kind === 'place') return copy.place({ place: detail });
  const known =
    kind === 'prestige' ? titles.find(title => title === detail) : named.find(badgeRule => badgeRule === rule);
  return known ? copy[known] : (badgeName ?? copy.reward);
}
