import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import type { DirectConversation } from '../../records/directConversation.ts';

export type Filter = 'all' | 'unread' | 'requests';

type InboxRow =
  | { readonly id: string; readonly heading: 'pinned' | 'recent' }
  | { readonly id: string; readonly heading?: undefined; readonly conversation: DirectConversation };

/** What strangers ask waits apart: nothing of it mixes with what the person has agreed to. */
export function listRows(conversations: readonly DirectConversation[], filter: Filter, query: string) {
  const present = conversations.filter(({ archivedAt }) => !archivedAt);
  const requests = present.filter(({ acceptanceState }) => acceptanceState === 'pending');
  const accepted = present.filter(({ acceptanceState }) => acceptanceState !== 'pending');
  const unread = accepted.filter(({ unreadCount }) => unreadCount > 0);
  const chosen = { all: accepted, unread, requests }[filter];
  const found = chosen.filter(
    ({ participantName, participantUsername, lastMessagePreview }) =>
      !query ||
      [participantName, participantUsername, lastMessagePreview].some(text => toPlainLetters(text).includes(query)),
  );
  const pinned = found
    .filter(({ pinnedAt }) => pinnedAt)
    .sort((one, other) => other.pinnedAt!.localeCompare(one.pinnedAt!));
  const recent = found.filter(({ pinnedAt }) => !pinnedAt);
  const group = (heading: 'pinned' | 'recent', members: readonly DirectConversation[]): InboxRow[] =>
    members.length
      ? [{ id: heading, heading }, ...members.map(conversation => ({ id: conversation.id, conversation }))]
      : [];
  return {
    rows: [...group('pinned', pinned), ...group('recent', recent)],
    unread: unread.length,
    requests: requests.length,
  };
}
