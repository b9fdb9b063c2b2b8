import type { UiLanguageCode } from '#contract/languages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import type { JoinPolicy, RoomMode } from '../meetingRoom.ts';

export const roomIcons: Readonly<Record<RoomMode, IconName>> = { voice: 'voice', meeting: 'video', stage: 'users' };

/** Who can come in. */
export function namePolicy(policy: JoinPolicy, locale: UiLanguageCode): string {
  if (policy === 'members') return createTranslator('common', locale)('communityAdmin.members');
  if (policy === 'invite_only') return createTranslator('events', locale)('type.invite_only');
  return createTranslator('community', locale)(`rooms.policy.${policy}`);
}
