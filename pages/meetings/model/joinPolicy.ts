import type { UiLanguageCode } from '#contract/languages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';

export const joinPolicies = ['members', 'open', 'invite_only', 'approval_required'] as const;
export type JoinPolicy = (typeof joinPolicies)[number];

/** Who can come in. */
export function namePolicy(policy: JoinPolicy, locale: UiLanguageCode): string {
  if (policy === 'members') return createTranslator('common', locale)('communityAdmin.members');
  if (policy === 'invite_only') return createTranslator('events', locale)('type.invite_only');
  return createTranslator('community', locale)(`rooms.policy.${policy}`);
}
