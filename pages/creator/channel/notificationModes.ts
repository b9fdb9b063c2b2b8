/** In the order in which they are offered. */
export const liveBroadcasterNotificationModes = ['all_live', 'scheduled_only', 'important_only', 'off'] as const;
export type LiveBroadcasterNotificationMode = (typeof liveBroadcasterNotificationModes)[number];

/** Words under which some choices were stored once. */
const former: Readonly<Record<string, LiveBroadcasterNotificationMode>> = {
  all: 'all_live',
  community_member_only: 'important_only',
};

export function normalizeLiveBroadcasterNotificationMode(stored?: string | null): LiveBroadcasterNotificationMode {
  const word = stored?.trim().toLowerCase() ?? '';
  const mode = liveBroadcasterNotificationModes.find(mode => mode === word);
  return mode ?? (Object.hasOwn(former, word) ? former[word]! : 'all_live');
}
