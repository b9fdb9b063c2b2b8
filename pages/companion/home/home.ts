import type { Pictured } from '#communities/branding/CommunityArt.tsx';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { DirectConversation } from '#direct/records/directConversation.ts';
import type { FriendRecord } from '#people/relations/friendState.ts';
import { loan } from '../lending/loan.ts';

export interface RunningRoom {
  /** The channel's name, or the other person's in a call. */
  readonly name: string;
  readonly communityName?: string | undefined;
  readonly people: readonly { readonly userId: string; readonly displayName: string }[];
  readonly muted: boolean;
  readonly deafened: boolean;
  readonly canSpeak: boolean;
  readonly canUseCamera: boolean;
  readonly cameraEnabled: boolean;
}

export interface HomeFacts {
  readonly person: Pick<WorkspaceMember, 'userId' | 'displayName' | 'status'>;
  readonly room: RunningRoom | null;
  /** What is unread comes first. */
  readonly conversations: readonly DirectConversation[];
  /** Those who are here. */
  readonly friends: readonly FriendRecord[];
  readonly communities: readonly (Pictured & { readonly unread: number })[];
}

/** What the small home window shows of the person's life. */
export const home = loan<
  HomeFacts,
  {
    toggleMute(): ServiceResult;
    toggleDeafen(): ServiceResult;
    toggleCamera(): ServiceResult;
    leaveRoom(): ServiceResult;
    openCommunity(communityId: string): Promise<ServiceResult>;
  }
>('home');
