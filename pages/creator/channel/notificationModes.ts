/** In the order in which they are offered. */
export const LIVE_BROADCASTER_NOTIFICATION_MODES = ['all_live', 'scheduled_only', 'important_only', 'off'] as const;
export type LiveBroadcasterNotificationMode = (typeof LIVE_BROADCASTER_NOTIFICATION_MODES)[number];

/** Words under which some choices were stored once. */
const former: Readonly<Record<string, LiveBroadcasterNotificationMode>> = {
  all: 'all_live',
  community_member_only: 'important_only',
};

export function normalizeLiveBroadcasterNotificationMode(stored?: string | null): LiveBroadcasterNotificationMode {
  const word = stored?.trim().toLowerCase() ?? '';
  const mode = LIVE_BROADCASTER_NOTIFICATION_MODES.find(mode => mode === word);
  return mode ?? (Object.hasOwn(former, word) ? former[word]! : 'all_live');
}
