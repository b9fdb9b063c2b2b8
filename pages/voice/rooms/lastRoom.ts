import { createStore } from '#core/state/store.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { kept } from '#shell/kernel/kept.ts';
import { buildVoiceRoomName } from '../credentials/roomNames.ts';
import { voiceSession } from '../session/voiceSession.ts';
import type { VoiceSessionSnapshot } from '../session/voiceSnapshot.ts';
import { hasRoom, isInRoom } from './isInRoom.ts';

export interface LastRoom {
  readonly communityId: string;
  readonly channelId: string;
  /** People see themselves before they enter one. */
  readonly isMeeting: boolean;
  /** By which guests find back, who see nothing else of the community. */
  readonly meeting?: { readonly roomId: string; readonly title: string } | undefined;
  /** They are out because their connection didn't come back. */
  readonly isLost?: boolean;
}

const storageKey = 'zuvan.voice.last-room.v1';
const minute = 60_000;
/** Whoever comes later has done something else since. */
const longestAbsence = 10 * minute;
/** Whoever quits leaves their room just before: only who is still here after this meant to leave the room alone. */
const quittingTakes = 10_000;

/**
 * The room that the person was in just before this start, a lost connection or a call, until they have been away from it
 * for too long, are in a room again or don't want to know of it. It is only offered: to enter it by itself would open a
 * microphone unasked.
 */
export const lastRoom = kept('lastRoom', ({ use, userId }) => {
  const { room, since } = recall(userId);
  const offered = createStore<LastRoom | null>(room);
  const forget = () => void localPageStorage.remove(storageKey);
  const withdraw = () => offered.set(null);
  return {
    getSnapshot: offered.getSnapshot,
    subscribe: offered.subscribe,
    dismiss() {
      withdraw();
      forget();
    },
    start(): () => void {
      let end = room ? setTimeout(withdraw, since + longestAbsence - Date.now()) : undefined;
      const offer = (room: LastRoom) => {
        clearTimeout(end);
        end = setTimeout(withdraw, longestAbsence);
        offered.set(room);
      };
      let own: LastRoom | null = null;
      let leaving: ReturnType<typeof setTimeout> | undefined;
      const note = () => own && localPageStorage.writeJson(storageKey, { owner: userId, since: Date.now(), ...own });
      const notes = setInterval(note, minute);
      const stopFollowing = use(voiceSession).subscribe(voice => {
        const now = findLastRoom(voice);
        if (now?.channelId === own?.channelId) return;
        const before = own;
        own = now;
        // After a sleep the room has ended without a failure.
        const isLost =
          voice.errorCode === 'VOICE_CONNECTION_FAILED' || (voice.status === 'disconnected' && !voice.errorCode);
        clearTimeout(leaving);
        if (own) {
          withdraw();
          note();
        } else if (before && isLost) offer({ ...before, isLost });
        else {
          // Nobody offers it while they talk. If the call comes to nothing, they are nowhere.
          if (before && isCalling(voice)) offer(before);
          leaving = setTimeout(forget, quittingTakes);
        }
      });
      return () => {
        clearTimeout(end);
        clearTimeout(leaving);
        clearInterval(notes);
        stopFollowing();
      };
    },
  };
});

const isCalling = (voice: VoiceSessionSnapshot) => hasRoom(voice) && voice.roomContext?.communityId === '';

/** Calls are offered by those who are still in them, and streams where all of them are. */
export function findLastRoom(voice: VoiceSessionSnapshot): LastRoom | null {
  const { roomContext, roomName } = voice;
  if (!roomContext?.communityId || roomContext.isWatching || !isInRoom(voice, roomContext.channelId)) return null;
  const { communityId, channelId, channelName: title = '', meetingRoomId: roomId } = roomContext;
  return {
    communityId,
    channelId,
    isMeeting: roomName !== buildVoiceRoomName(communityId, channelId),
    ...(roomId && { meeting: { roomId, title } }),
  };
}

function recall(userId: string): { room: LastRoom | null; since: number } {
  const stored = localPageStorage.readJson(storageKey);
  const nothing = { room: null, since: 0 };
  if (!isRecord(stored) || stored.owner !== userId) return nothing;
  const { communityId, channelId, isMeeting, meeting, since } = stored;
  if (typeof communityId !== 'string' || typeof channelId !== 'string' || typeof since !== 'number') return nothing;
  if (Math.abs(Date.now() - since) > longestAbsence) return nothing;
  return { room: { communityId, channelId, isMeeting: isMeeting === true, meeting: recallMeeting(meeting) }, since };
}

function recallMeeting(stored: unknown): LastRoom['meeting'] {
  const { roomId, title } = isRecord(stored) ? stored : {};
  return typeof roomId === 'string' && typeof title === 'string' ? { roomId, title } : undefined;
}
