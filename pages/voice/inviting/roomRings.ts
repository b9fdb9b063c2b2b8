import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { kept } from '#shell/kernel/kept.ts';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import { unlockVoiceAudioContext } from '../devices/voiceAudioContext.ts';
import { afterReading } from '../ringing/afterReading.ts';
import type { CallInvitationState, CallInvitations, OutgoingCallInvitation } from '../ringing/callInvitations.ts';
import { roomControls } from '../rooms/roomControls.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { ownRoom } from './ownRoom.ts';
import { type RoomRing, roomRingService } from './roomRingService.ts';

/** The backend ends a ring after 30 seconds. Without a connection nobody hears of that. */
const longestMs = 33_000;

interface RoomRingState extends CallInvitationState {
  /** Whom the person has asked lately, the newest first. Several may ring at once. */
  readonly asked: readonly RoomRing[];
}

export interface RoomRings extends ReadableStore<RoomRingState>, Omit<CallInvitations, keyof ReadableStore<never>> {
  /** Asks somebody into the room that the person is in. */
  ring(target: RoomRing['target'], room: RoomRing['room']): Promise<void>;
}

const nothing: RoomRingState = { incoming: null, outgoing: null, asked: [] };

const isRinging = ({ status }: Pick<OutgoingCallInvitation, 'status'>) => status === 'ringing';

/** Who asks the person into a voice room, and whom they ask. */
export const roomRings = kept('roomRings', (shell): RoomRings => {
  const { userId, use } = shell;
  const state = createStore(nothing);
  const session = use(voiceSession);
  let lastTurn = 0;
  /** The latest ring on its way: nobody can take it back before the backend knows it. */
  let sent: Promise<unknown> | undefined;
  let stopReading: (() => void) | undefined;
  let ringsUntil: ReturnType<typeof setTimeout> | undefined;

  const change = (changes: Partial<RoomRingState>) => state.update(now => ({ ...now, ...changes }));

  function showOutgoing(outgoing: OutgoingCallInvitation | null): void {
    stopReading?.();
    change({ outgoing });
    if (outgoing && outgoing.status !== 'ringing') stopReading = afterReading(shell, showNextOutgoing);
  }

  function showNextOutgoing(): void {
    showOutgoing(state.getSnapshot().asked.find(isRinging) ?? null);
  }

  /** Lays what the backend knows over what is shown: another window or device may have answered. */
  function observe(rings: readonly RoomRing[]): void {
    const { incoming, outgoing } = state.getSnapshot();
    const rung = rings.find(({ status, target }) => status === 'ringing' && target.id === userId);
    if (rung?.inviteId !== incoming?.inviteId) change({ incoming: rung ?? null });
    const asked = rings.filter(({ caller }) => caller.id === userId);
    change({ asked });
    const shown = asked.find(({ inviteId }) => inviteId === outgoing?.inviteId);
    if (shown && shown.status !== outgoing?.status) showOutgoing(shown);
    else if (!shown && (!outgoing || isRinging(outgoing))) showNextOutgoing();
    clearTimeout(ringsUntil);
    if (rings.some(isRinging)) ringsUntil = setTimeout(() => observe([]), longestMs);
  }

  /** An answer that was overtaken by a later one would bring back what is over. */
  async function take<Answer extends ServiceResult<readonly RoomRing[]>>(request: Promise<Answer>): Promise<Answer> {
    const turn = ++lastTurn;
    const answer = await request;
    if (answer.ok && turn === lastTurn && !shell.hasEnded) observe(answer.data);
    return answer;
  }

  async function respond(response: 'accepted' | 'declined') {
    const { incoming } = state.getSnapshot();
    if (!incoming) return null;
    if (response === 'accepted') unlockVoiceAudioContext();
    const { ok } = await take(roomRingService.answer(incoming.inviteId, response));
    return ok && !shell.hasEnded ? incoming.room : null;
  }

  async function cancel(): Promise<void> {
    await sent;
    const { outgoing } = state.getSnapshot();
    if (outgoing?.status === 'ringing') await take(roomRingService.cancel(outgoing.inviteId));
  }

  return {
    getSnapshot: state.getSnapshot,
    subscribe: state.subscribe,
    async ring(target, room) {
      const createdAt = new Date().toISOString();
      const ring = { inviteId: crypto.randomUUID(), target, room, createdAt, expiresAt: createdAt };
      // People see whom they ring as soon as they have pressed.
      showOutgoing({ ...ring, status: 'ringing' });
      const asked = take(roomRingService.ring(room.channelId, target.id));
      sent = asked;
      const answer = await asked;
      if (answer.ok || shell.hasEnded) return;
      const { code } = answer.error;
      const isDenied = code === 'ROOM_RING_DENIED';
      const t = createTranslator('voice', localizationService.getLanguage());
      showOutgoing({
        ...ring,
        status: code === 'DM_CALL_BUSY' ? 'busy' : 'failed',
        failureMessage: t(isDenied ? 'notice.inviteDenied' : 'notice.inviteUnavailable'),
      });
    },
    accept: () => respond('accepted'),
    decline: async () => (await respond('declined')) !== null,
    cancel,
    dismissOutgoing: showNextOutgoing,
    enter(room) {
      if (room.kind !== 'community') return;
      const { communityId, communityName, channelId, channelName } = room;
      void openDeepLink(shell, { type: 'community', communityId, channelId });
      void use(roomControls).join({ id: communityId, name: communityName }, { id: channelId, name: channelName });
    },
    start() {
      const check = () => void take(roomRingService.list());
      const leave = roomRingService.subscribe(userId, check);
      // Nobody is asked into a room that the one who asks has left.
      let lastRoom = ownRoom(session.getSnapshot())?.channelId;
      const leaveSession = session.subscribe(() => {
        const room = ownRoom(session.getSnapshot())?.channelId;
        const { outgoing } = state.getSnapshot();
        const hasLeft = lastRoom !== undefined && room !== lastRoom;
        if (hasLeft && outgoing?.room.kind === 'community' && outgoing.room.channelId === lastRoom) void cancel();
        lastRoom = room;
      });
      return () => {
        stopReading?.();
        clearTimeout(ringsUntil);
        leave();
        leaveSession();
        state.set(nothing);
      };
    },
  };
});
