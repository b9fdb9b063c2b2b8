import { dateTimeService } from '#core/settings/dateTimeService.ts';
import type { Translator } from '#i18n/locales/messages.ts';
import type { MemberModerationState } from '../memberManagementService.ts';

/** Since or until when it holds, and why. */
export function describeRestriction(
  { type, reason, expiresAt, createdAt }: MemberModerationState,
  t: Translator<'community'>,
): string {
  const time = dateTimeService.formatCompactDateTime(expiresAt ?? createdAt);
  return `${type === 'ban' ? t('moderation.bannedOn', { time }) : t('moderation.timeoutUntil', { time })} · ${reason}`;
}
