import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { limitMarks } from '#core/values/limitMarks.ts';
import { plainName } from '#core/values/plainName.ts';
import type { FriendRecord, FriendState, FriendSuggestionRecord } from '../friendState.ts';

type Row = Readonly<Record<string, unknown>>;
const rowsOf = (value: unknown): Row[] => (Array.isArray(value) ? value.filter(isRecord) : []);
const text = (value: unknown, absent = '') => (typeof value === 'string' && value.trim() ? value : absent);

const statuses: Readonly<Record<string, WorkspaceMember['status']>> = {
  online: 'online',
  idle: 'idle',
  dnd: 'dnd',
  busy: 'dnd',
};

function readPerson(row: Row) {
  const avatarUrl = text(row.avatarUrl ?? row.avatar_url);
  return {
    userId: text(row.userId ?? row.user_id),
    displayName: text(row.displayName ?? row.display_name, 'Corvela user'),
    username: text(row.username, 'user'),
    ...(avatarUrl && { avatarUrl }),
  };
}

export function readRelationships(reply: unknown): Pick<FriendState, 'friends' | 'requests'> {
  const { friends, requests } = isRecord(reply) ? reply : {};
  return {
    friends: rowsOf(friends).map(row => ({
      ...readPerson(row),
      id: text(row.id),
      status: statuses[text(row.status)] ?? 'offline',
      statusText: text(row.statusText, 'Friend'),
      mutualCommunityCount: Number(row.mutualCommunityCount) || 0,
    })),
    requests: rowsOf(requests).map(row => ({
      ...readPerson(row),
      id: text(row.id),
      direction: row.direction === 'incoming' ? 'incoming' : 'outgoing',
      status: 'pending',
      createdAt: text(row.createdAt, new Date().toISOString()),
    })),
  };
}

/** What a profile that has just changed says of a friend. */
export const readFriendNews = (row: Row): Pick<FriendRecord, 'displayName' | 'username' | 'statusText'> => ({
  displayName: plainName(text(row.display_name, 'Corvela user')),
  username: text(row.username, 'user'),
  statusText: limitMarks(text(row.status_text, 'Friend')),
});

export const mapFriendSuggestionRows = (reply: unknown): FriendSuggestionRecord[] =>
  rowsOf(reply).map(row => ({
    ...readPerson(row),
    mutualCommunityCount: Number(row.mutual_community_count) || 0,
    followedByCurrentUser: row.followed_by_current_user === true,
  }));
