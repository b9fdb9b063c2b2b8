import { kept } from '#shell/kernel/kept.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { voiceSession } from '../session/voiceSession.ts';
import { hasRoom } from './isInRoom.ts';

/** Tells people what goes wrong with their room, whatever they look at: nobody should talk into a dead microphone. */
export const roomNews = kept('roomNews', shell => ({
  start(): () => void {
    let told: string | null = null;
    let devices: Promise<() => void> | undefined;
    const stopFollowing = shell.use(voiceSession).subscribe(snapshot => {
      const { error, roomContext } = snapshot;
      // A call that nobody can enter says so itself, and so does a meeting in its own window.
      const isMeetingSeen = shell.navigation.getSnapshot().view === 'meeting';
      const isKnown = (roomContext?.communityId === '' || isMeetingSeen) && !hasRoom(snapshot);
      if (error && error !== told && !isKnown) pushToast(error, 'error');
      told = error;
      if (hasRoom(snapshot)) devices ??= followDevices();
    });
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
