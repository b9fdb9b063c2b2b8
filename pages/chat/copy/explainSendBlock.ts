import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import type { ChannelRights } from '#communities/rules/channelAccess.ts';
import type { UiLanguageCode } from '#contract/languages.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { communityMessagingCopy } from './communityMessagingCopy.ts';

/** Why somebody can't write in a channel, in words. Undefined where they can. */
export function explainSendBlock(
  { sendBlockReason }: Pick<ChannelRights, 'sendBlockReason'>,
  { ownTimeout }: Pick<WorkspaceCommunity, 'ownTimeout'>,
  locale: UiLanguageCode,
): string | undefined {
  if (sendBlockReason !== 'sendNotAllowed' || !ownTimeout) {
    return sendBlockReason && communityMessagingCopy(locale, sendBlockReason);
  }
  const { until, reason } = ownTimeout;
  const time = dateTimeService.formatCompactDateTime(until, { locale });
  return communityMessagingCopy(locale, 'sendTimedOut', { time, reason });
}
