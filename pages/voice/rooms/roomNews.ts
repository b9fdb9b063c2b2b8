import { kept } from '#shell/kernel/kept.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { isDirectCallRoom } from '../credentials/roomNames.ts';
import { voiceSession } from '../session/voiceSession.ts';
import type { VoiceRoomContext } from '../session/voiceSnapshot.ts';
import { hasRoom } from './isInRoom.ts';

/** The backend says the same of those who were timed out, and of those who lost more than that. */
const exclusions: readonly unknown[] = ['VOICE_ACCESS_REVOKED', 'VOICE_CHANNEL_FORBIDDEN', 'VOICE_MEMBERSHIP_REQUIRED'];

/** Tells people what goes wrong with their room, whatever they look at: nobody should talk into a dead microphone. */
export const roomNews = kept('roomNews', shell => ({
  start(): () => void {
    let told: string | null = null;
    let room: VoiceRoomContext | null = null;
    let isCallOfTwo = false;
    let devices: Promise<() => void> | undefined;
    const stopFollowing = shell.use(voiceSession).subscribe(snapshot => {
      const { error, errorCode, roomContext, roomName } = snapshot;
      // Whoever is sent out is in no room any more when they hear of it.
      room = roomContext ?? room;
      if (roomName) isCallOfTwo = isDirectCallRoom(roomName);
      // A call that nobody can enter says so itself, and so does a meeting in its own window.
      const isMeetingSeen = shell.navigation.getSnapshot().view === 'meeting';
      const isKnown = (roomContext?.communityId === '' || isMeetingSeen) && !hasRoom(snapshot);
      const isSentOut = errorCode === 'VOICE_ACCESS_REVOKED';
      // The call of a group says itself that the person is no longer in the group.
      const isOutOfGroup = isSentOut && room?.communityId === '' && !isCallOfTwo;
      if (error && error !== told) {
        if (room?.communityId && exclusions.includes(errorCode)) {
          void tellOfExclusion(room, isKnown ? null : error, isSentOut);
        } else if (!isKnown && !isOutOfGroup)
          pushToast(error, errorCode === 'VOICE_MUTED_BY_OTHERS' ? 'info' : 'error');
      }
      told = error;
      if (hasRoom(snapshot)) devices ??= followDevices();
    });
    async function tellOfExclusion(from: VoiceRoomContext, otherwise: string | null, isSentOut: boolean) {
      const { explainExclusion, explainRemoval } = await import('./explainExclusion.ts');
      const reason = await explainExclusion(shell, from);
      if (shell.hasEnded) return;
      if (reason) pushToast(reason);
      else if (otherwise)
        pushToast(isSentOut && from.channelName ? explainRemoval(from.channelName) : otherwise, 'error');
    }
    async function followDevices() {
      const { followDeviceNotices } = await import('./followDeviceNotices.ts');
      return followDeviceNotices(shell);
    }
    return () => {
      stopFollowing();
      void devices?.then(stop => stop());
    };
  },
}));
