import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

/** What the application says about rewards. */
export const rewardCopy = createTextGroup('profile', 'reward');

const rules = createTextGroup('profile', 'rewardRule');

/** What a reward is called. One whose rule is newer than this version is just a reward. */
export function rewardRuleLabel(rule: string, language: unknown): string {
  const copy = rules(language);
  const [, kind, detail = ''] = /^league_(place|prestige)_(\w+)$/.exec(rule) ?? [];
  if (kind === 'place') return copy.place({ place: detail });
  const title = (['legend', 'star', 'podium'] as const).find(known => kind === 'prestige' && known === detail);
  return copy[title ?? 'reward'];
}
