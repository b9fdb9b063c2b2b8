/*
 * Sends an invite link to a friend as a direct message, once invite, friendship and session have
 * proved to be current. The returned `send` keeps one promise for each pair of invite and friend
 * and hands it to repeated calls. The inner `send` does the work in order: local checks, friends
 * refreshed, invite looked up again, conversation opened, message sent. Session and block list are
 * read again between these steps, since both can change while a request is under way. A failed
 * answer frees the pair for another try.
 */
import type { ReadableStore } from '#core/state/store.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type DirectMessageApi, directMessageApi } from '#direct/messages/directMessageApi.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { type FriendService, friendService } from '#people/relations/friendService.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { type CommunityInviteRecord, getLifecycleStatus } from './communityInvite.ts';
import { type CommunityInviteService, communityInviteService } from './communityInviteService.ts';
import { getInviteLink } from './inviteLink.ts';

interface FriendInvitation {
  readonly community: Pick<WorkspaceCommunity, 'id' | 'visibility'>;
  readonly invite: CommunityInviteRecord;
  readonly friendId: string;
  /** What stands above the link. */
  readonly text: string;
}

interface Needs {
  /**
   * Has to be the live object, not a copy: `hasEnded` is read again after requests.
   */
  readonly shell: Pick<Shell, 'userId' | 'hasEnded'>;
  readonly friends: Pick<FriendService, 'refresh'>;
  readonly blocked: ReadableStore<readonly string[]>;
  readonly invites: Pick<CommunityInviteService, 'getInviteByCode'>;
  readonly messages: DirectMessageApi;
}

const refusals = {
  accountChanged: failure('accountChanged', 'Your account changed. Reopen the invitation.'),
  refreshFailed: failure('refreshFailed', 'Friends could not be refreshed. Try again.'),
  inactive: failure('inactive', 'Create an active invitation and choose a friend.'),
  chooseCurrent: failure('chooseCurrent', 'Choose someone from your current friends.'),
  noLongerActive: failure('noLongerActive', 'This invitation is no longer active.'),
  relationshipChanged: failure('relationshipChanged', 'Your account or relationship changed. Reopen the invitation.'),
};

/** Why the sender itself refused. Other failures come from the services that it asks. */
export const isSenderRefusal = (code: string): code is keyof typeof refusals => code in refusals;

/** Sends a link to friends as direct messages: to each of them once, however often it is asked to. */
export function createInviteFriendSender({ shell, friends, blocked, invites, messages }: Needs) {
  // Successful answers stay here as long as the sender lives. The text isn't part of the key, so
  // sending the same invite to the same friend with other words returns the earlier conversation
  // and sends nothing.
  const sends = new Map<string, Promise<ServiceResult<string>>>();
  /** The same for every try, so that a message whose answer got lost isn't stored twice. */
  const messageIds = new Map<string, string>();
  // Reads the store at the time of the call, so somebody blocked during a request counts as
  // blocked at the next check.
  const isBlocked = (userId: string) => blocked.getSnapshot().includes(userId);

  async function send(
    { community, invite, friendId, text }: FriendInvitation,
    clientMessageId: string,
  ): Promise<ServiceResult<string>> {
    // Needs no request: the invite must belong to this community and have been created by the
    // current user.
    const isOwn = invite.communityId === community.id && invite.createdBy === shell.userId;
    if (!isOwn || community.visibility === 'secret' || getLifecycleStatus(invite) !== 'active')
      return refusals.inactive;
    const known = await friends.refresh();
    // Stands before the check of `known.ok`, so an ended session is reported as `accountChanged`
    // even if the refresh failed too.
    if (shell.hasEnded) return refusals.accountChanged;
    if (!known.ok) return known;
    // A refresh can succeed and still name relationships as outdated. Such a list doesn't prove
    // that the friendship still stands.
    if (known.data.outdated.includes('relationships')) return refusals.refreshFailed;
    const isFriend = known.data.friends.some(({ userId }) => userId === friendId);
    if (!isFriend || isBlocked(friendId)) return refusals.chooseCurrent;
    const current = await invites.getInviteByCode(invite.code);
    if (shell.hasEnded) return refusals.accountChanged;
    if (!current.ok) return current;
    // The code must still lead to the invite that was chosen, not merely to some invite.
    if (current.data.id !== invite.id) return refusals.noLongerActive;
    const opened = await messages.createOrOpenDirectConversation(friendId);
    if (!opened.ok) return opened;
    // The last check before the message leaves: opening the conversation took time, in which the
    // account may have ended or the friend been blocked.
    if (shell.hasEnded || isBlocked(friendId)) return refusals.relationshipChanged;
    const body = `${text}\n${getInviteLink(invite.code)}`;
    const sent = await messages.sendDirectMessage({ conversationId: opened.data, body, clientMessageId });
    // Success answers with `opened`, because callers expect the conversation's id and not the
    // message's.
    return sent.ok ? opened : sent;
  }

  return {
    /** Answers the id of the conversation in which the link stands. */
    send(invitation: FriendInvitation): Promise<ServiceResult<string>> {
      // Invite `i1` and friend `f1` give `i1:f1`, so the same invite can go to several friends
      // side by side.
      const key = `${invitation.invite.id}:${invitation.friendId}`;
      const earlier = sends.get(key);
      if (earlier) return earlier;
      const messageId = messageIds.get(key) ?? crypto.randomUUID();
      messageIds.set(key, messageId);
      const sending = send(invitation, messageId).then(answer => {
        // Runs after `sends.set` below, however fast the answer is, because `then` callbacks wait
        // for the current code to finish. The message id stays for the next try.
        if (!answer.ok) sends.delete(key);
        return answer;
      });
      sends.set(key, sending);
      return sending;
    },
  };
}

export const inviteFriendSender = kept('inviteFriendSender', shell =>
  createInviteFriendSender({
    shell,
    friends: shell.use(friendService),
    blocked: shell.use(blockedUserIds),
    invites: communityInviteService,
    messages: directMessageApi,
  }),
);
