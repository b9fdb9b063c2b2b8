import type { Pictured } from '#communities/branding/CommunityArt.tsx';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { DirectConversation } from '#direct/records/directConversation.ts';
import type { FriendRecord } from '#people/relations/friendState.ts';
import { loan } from '../lending/loan.ts';

export interface HomeFacts {
  readonly isOffline: boolean;
  readonly person: Pick<WorkspaceMember, 'userId' | 'displayName' | 'status' | 'statusText'>;
  /** Until it is done, nobody can say that there are no conversations. */
  readonly reading: 'waiting' | 'failed' | 'done';
  /** What is unread comes first, and then only as many as leave room for the rest. */
  readonly conversations: readonly DirectConversation[];
  /** Those who are here. */
  readonly friends: readonly FriendRecord[];
  readonly communities: readonly (Pictured & {
    readonly unread: number;
    /** Others have pages of their own, for which a small window has no room. */
    readonly hasChannels: boolean;
  })[];
}

/** What the small home window shows of the person's life. */
export const home = loan<
  HomeFacts,
  {
    openCommunity(communityId: string): Promise<ServiceResult>;
    readConversations(): Promise<ServiceResult>;
  }
>('home');
