import type { Translator } from '#i18n/locales/messages.ts';

type Say = (t: Translator<'community'>, name: string) => string | undefined;

/** What this application writes down by itself, in English and for every reader. What the row says anyway is left out. */
const written: readonly (readonly [RegExp, Say])[] = [
  [/^(?:Created|Updated|Deleted) (#\S+)$/, (_, name) => name],
  [/^Updated channel access override from community management\.$/, t => t('audit.reason.access')],
  [/^Created role (.+)$/, t => t('audit.reason.roleCreated')],
  [/^Duplicated role (.+)$/, (t, name) => t('audit.reason.roleCopied', { name })],
  [/^Deleted role (.+)$/, (t, name) => t('audit.reason.roleDeleted', { name })],
  [/^Reordered .+ and .+$/, t => t('audit.reason.roleOrder')],
  [/^Updated (?:role|roles for|assigned roles for) .+$/, () => undefined],
];

/** Why something was done, as far as it says more than what was done. People's own words stay as they are. */
export function readReason(reason: string, t: Translator<'community'>): string | undefined {
  for (const [pattern, say] of written) {
    const found = pattern.exec(reason);
    if (found) return say(t, found[1] ?? '');
  }
  return reason;
}
