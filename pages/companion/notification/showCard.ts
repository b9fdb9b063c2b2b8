import { bridge } from '#core/bridge/bridge.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { groupConversations } from '#direct/groups/groupConversations.ts';
import { chimeForMessage } from '#direct/screen/chimeForMessage.ts';
import { attentionId } from '#shell/attention/attention.ts';
import { quickLock } from '#shell/gates/quickLock.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { smallWindows } from '../mainWindow/smallWindows.ts';

/** Whoever has a small window before them reads new messages on a card. Answers false where a toast has to tell. */
export async function showCard({ use, attention }: Shell, conversationId?: string): Promise<boolean> {
  const companion = bridge()?.companion;
  const windows = [...use(smallWindows).getSnapshot().values()];
  const seen = windows.map(({ type }) => type).filter(type => type !== 'notification');
  if (!companion || !seen.length) return false;
  try {
    const { showNotifications, gamingNotificationPolicy } = await companion.getPreferences();
    // Who plays hears of direct messages at most, and who wants quiet then gets no toast either.
    if (seen.includes('gaming') && (!conversationId || gamingNotificationPolicy === 'mute')) return true;
    // A locked window's small ones show nothing, and its toasts only that there is something.
    if (!conversationId || !showNotifications || use(quickLock).getSnapshot()) return false;
    // Cards tell of conversations between two.
    const { groups } = use(groupConversations).getSnapshot();
    if (groups?.some(({ id }) => id === conversationId)) return false;
    await companion.openWindow({ type: 'notification', conversationId });
    // A conversation on the screen sounds by itself, also while something else is in front.
    const isOpen =
      attention.getSnapshot().shown.get(attentionId.directMessages(conversationId)) ||
      windows.some(one => one.type === 'chat' && one.conversationId === conversationId);
    if (!isOpen) chimeForMessage({ use }, false);
    return true;
  } catch (error) {
    loggingService.logWarn('There is no card for a message.', { error }, 'window');
    return false;
  }
}
