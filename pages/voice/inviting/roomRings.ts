import { communityStore } from '#communities/joined/communityStore.ts';
import { findWorkspaceChannel } from '#communities/joined/workspaceChannels.ts';
import { getVoiceRights } from '#communities/rules/channelAccess.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { pastMembers } from '#people/members/pastMembers.ts';
import { findPerson } from '#people/opening/openProfile.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { kept } from '#shell/kernel/kept.ts';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import { unlockVoiceAudioContext } from '../devices/voiceAudioContext.ts';
import type { CallInvitationState, CallInvitations, OutgoingVoiceCall } from '../ringing/callInvitations.ts';
import { createRings } from '../ringing/createRings.ts';
import { roomControls } from '../rooms/roomControls.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { announcedCalls } from './announcedCalls.ts';
import { explainRefusedRing } from './explainRefusedRing.ts';
import { keepMissedRings } from './keepMissedRings.ts';
import { noteMissedRing } from './noteMissedRing.ts';
import { ownRoom } from './ownRoom.ts';
import { type HeardRing, type RingAnswer, type RoomRing, voiceCallInviteService } from './voiceCallInviteService.ts';

const ringingMs = 30_000;

interface RoomRingState extends CallInvitationState {
  /** Whom the person has asked lately, the newest first. Several may ring at once. */
  readonly asked: readonly RoomRing[];
}

export interface RoomRings extends ReadableStore<RoomRingState>, Omit<CallInvitations, keyof ReadableStore<never>> {
  /** Asks somebody into the room that the person is in. */
  ring(target: RoomRing['target'], room: RoomRing['room']): Promise<void>;
}

const nothing: RoomRingState = { incoming: null, outgoing: null, asked: [] };

const isRinging = ({ status }: Pick<OutgoingVoiceCall, 'status'>) => status === 'ringing';

/** Who asks the person into a voice room, and whom they ask. */
export const roomRings = kept('roomRings', (shell): RoomRings => {
  const { userId, use } = shell;
  const state = createStore(nothing);
  const session = use(voiceSession);
  /** What is on its way to those who are rung, and until when it rings there. */
  const running = new Map<string, { sent?: Promise<unknown>; end: ReturnType<typeof setTimeout> }>();
  let readSelf: Parameters<CallInvitations['start']>[0] = () => ({ id: userId, name: '' });

  const change = (changes: Partial<RoomRingState>) => state.update(now => ({ ...now, ...changes }));
  const rings = createRings(shell, change);
  const showOutgoing = (outgoing: OutgoingVoiceCall | null) => rings.showOutgoing(outgoing, showNextOutgoing);

  function showNextOutgoing(): void {
    showOutgoing(state.getSnapshot().asked.find(isRinging) ?? null);
  }

  const findRinging = (inviteId: string) =>
    state.getSnapshot().asked.find(ring => ring.inviteId === inviteId && isRinging(ring));

  /** Once it is known how a ring has ended, that stays. */
  function settle(inviteId: string, status: RoomRing['status'], failureMessage?: string): void {
    const ring = findRinging(inviteId);
    if (!ring) return;
    clearTimeout(running.get(inviteId)?.end);
    const settled = { ...ring, status, failureMessage };
    const { asked, outgoing } = state.getSnapshot();
    change({ asked: asked.map(one => (one === ring ? settled : one)) });
    if (outgoing?.inviteId === inviteId) showOutgoing(settled);
  }

  function withdraw({ inviteId, target }: Pick<RoomRing, 'inviteId' | 'target'>, status: 'canceled' | 'timeout'): void {
    if (!findRinging(inviteId)) return;
    settle(inviteId, status);
    // It must not overtake the invitation.
    void running.get(inviteId)?.sent?.then(() => voiceCallInviteService.cancel(target.id, inviteId));
  }

  async function ring(target: RoomRing['target'], room: RoomRing['room']): Promise<void> {
    const { asked } = state.getSnapshot();
    if (asked.some(one => one.target.id === target.id && isRinging(one))) return;
    const inviteId = crypto.randomUUID();
    const now = serverClock.now();
    const [createdAt, expiresAt] = [now, now + ringingMs].map(time => new Date(time).toISOString()) as [string, string];
    const own: RoomRing = { inviteId, target, room, status: 'ringing', createdAt, expiresAt };
    running.set(inviteId, { end: setTimeout(withdraw, ringingMs, own, 'timeout') });
    change({ asked: [own, ...asked.filter(one => one.target.id !== target.id)] });
    // People see whom they ring as soon as they have pressed.
    showOutgoing(own);
    const allowed = await voiceCallInviteService.authorize(room, target.id);
    // Whoever has changed their mind meanwhile rings nobody.
    if (shell.hasEnded || !findRinging(inviteId)) return;
    const sent = allowed.ok ? voiceCallInviteService.invite(own, readSelf()) : Promise.resolve(allowed);
    running.get(inviteId)!.sent = sent;
    const answer = await sent;
    if (answer.ok || shell.hasEnded) return;
    settle(inviteId, 'failed', explainRefusedRing(answer.error));
  }

  /** Anybody can send anything: where it leads and who asks stand in what the person already knows of both. */
  async function hearRing({ inviteId, callerId, communityId, channelId, expiresAt }: HeardRing): Promise<void> {
    const isOver = () =>
      !(Date.parse(expiresAt) > serverClock.now()) || use(blockedUserIds).getSnapshot().includes(callerId);
    const community = use(communityStore).find(communityId);
    if (!community) return;
    const channel = findWorkspaceChannel(community, channelId);
    const mayEnter =
      channel?.type === 'voice' && getVoiceRights(getCommunityAccess(userId, community), channel).canJoin;
    if (!mayEnter || callerId === userId || isOver()) return;
    if (!findPerson(shell, callerId)) await use(pastMembers).look([callerId]);
    const caller = findPerson(shell, callerId);
    if (!caller || shell.hasEnded || isOver() || state.getSnapshot().incoming?.inviteId === inviteId) return;
    const wait = Math.min(ringingMs, Date.parse(expiresAt) - serverClock.now());
    // The newest takes the place of another one.
    forget(state.getSnapshot().incoming?.inviteId);
    const incoming = {
      inviteId,
      caller: { id: callerId, name: caller.displayName, avatarUrl: caller.avatarUrl },
      room: { kind: 'community', communityId, communityName: community.name, channelId, channelName: channel.name },
      createdAt: new Date().toISOString(),
      expiresAt,
    } as const;
    rings.showIncoming(incoming, () => forget(inviteId), wait);
  }

  function forget(inviteId: string | undefined, isAnswered = false): void {
    const { incoming } = state.getSnapshot();
    if (!incoming || incoming.inviteId !== inviteId) return;
    rings.showIncoming(null);
    if (!isAnswered) void noteMissedRing(shell, incoming);
  }

  function hearAnswer({ inviteId, status, responderId }: RingAnswer): void {
    const ring = findRinging(inviteId);
    if (!ring) use(announcedCalls).tell(inviteId);
    else if (ring.target.id === responderId) settle(inviteId, status);
  }

  function respond(status: RingAnswer['status']) {
    const { incoming } = state.getSnapshot();
    if (!incoming) return null;
    if (status === 'accepted') unlockVoiceAudioContext();
    const { inviteId, caller, room } = incoming;
    forget(inviteId, true);
    void voiceCallInviteService.answer(caller.id, inviteId, status, readSelf());
    // It also rings in the person's other windows and on their other devices.
    void voiceCallInviteService.cancel(userId, inviteId, true);
    return room;
  }

  return {
    getSnapshot: state.getSnapshot,
    subscribe: state.subscribe,
    ring,
    accept: async () => respond('accepted'),
    decline: async () => respond('declined') !== null,
    async cancel() {
      const { outgoing } = state.getSnapshot();
      if (outgoing) withdraw(outgoing, 'canceled');
    },
    dismissOutgoing: showNextOutgoing,
    enter(room) {
      if (room.kind !== 'community') return;
      const { communityId, communityName, channelId, channelName } = room;
      void openDeepLink(shell, { type: 'community', communityId, channelId });
      void use(roomControls).join({ id: communityId, name: communityName }, { id: channelId, name: channelName });
    },
    start(readUser) {
      readSelf = readUser;
      const stopKeeping = keepMissedRings(shell);
      const leave = voiceCallInviteService.listen(userId, {
        onInvite: ring => void hearRing(ring),
        onAnswer: hearAnswer,
        onCall: use(announcedCalls).tell,
        onCancel(inviteId, isAnswered) {
          if (state.getSnapshot().incoming?.inviteId === inviteId) forget(inviteId, isAnswered);
          else use(announcedCalls).tell(inviteId);
        },
      });
      // Nobody is asked into a room that the one who asks has left.
      const leaveSession = session.subscribe(() => {
        const here = ownRoom(session.getSnapshot())?.channelId;
        for (const ring of state.getSnapshot().asked) if (ring.room.channelId !== here) withdraw(ring, 'canceled');
      });
      return () => {
        rings.stop();
        for (const { end } of running.values()) clearTimeout(end);
        stopKeeping();
        leave();
        leaveSession();
        state.set(nothing);
      };
    },
  };
});
