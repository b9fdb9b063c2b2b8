import type { WorkspaceMember } from '#core/people/workspaceMember.ts';

/** Somebody as the lists of friends know them. */
export interface FriendPerson {
  readonly userId: string;
  readonly displayName: string;
  readonly username: string;
  readonly avatarUrl?: string;
}

export interface FriendRecord extends FriendPerson {
  readonly id: string;
  readonly status: WorkspaceMember['status'];
  readonly statusText: string;
  readonly mutualCommunityCount: number;
}

/** Answered ones are gone from the lists. */
export interface FriendRequestRecord extends FriendPerson {
  readonly id: string;
  readonly direction: 'incoming' | 'outgoing';
  readonly status: 'pending';
  readonly createdAt: string;
}

export interface FriendSuggestionRecord extends FriendPerson {
  readonly mutualCommunityCount: number;
  readonly followedByCurrentUser: boolean;
}

export interface FriendState {
  readonly friends: readonly FriendRecord[];
  readonly requests: readonly FriendRequestRecord[];
  readonly suggestions: readonly FriendSuggestionRecord[];
  /** Whether it is known who there is: until then the lists are empty for want of an answer. */
  readonly reading: 'waiting' | 'failed' | 'there';
  /** What couldn't be read lately, and is older than the rest. */
  readonly outdated: readonly ('relationships' | 'suggestions')[];
}

export const noFriends: FriendState = {
  friends: [],
  requests: [],
  suggestions: [],
  reading: 'waiting',
  outdated: [],
};

/** The lists without these people. */
export function leaveOut(state: FriendState, userIds: readonly string[]): FriendState {
  const isShown = ({ userId }: { readonly userId: string }) => !userIds.includes(userId);
  if (!userIds.length) return state;
  return {
    ...state,
    friends: state.friends.filter(isShown),
    requests: state.requests.filter(isShown),
    suggestions: state.suggestions.filter(isShown),
  };
}

/** For whatever takes a member: their card, their menu, a mention. */
export const toMember = (friend: FriendRecord): WorkspaceMember => ({
  ...friend,
  avatarSeed: friend.userId,
  roleId: '',
});
