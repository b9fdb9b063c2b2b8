import { kept } from '#shell/kernel/kept.ts';
import { voiceSession } from '../../session/voiceSession.ts';
import { directCalls } from '../directCalls.ts';

/** Lets the backend know how the person's calls between two went. What it takes loads with the first of them. */
export const callReports = kept('callReports', ({ use }) => ({
  start(): () => void {
    const [session, calls] = [use(voiceSession), use(directCalls)];
    const findCall = () => {
      const { active } = calls.getSnapshot();
      const { roomName, status } = session.getSnapshot();
      return active?.roomName === roomName && status === 'connected' ? active?.id : undefined;
    };
    let reporting: Promise<() => void> | undefined;
    async function begin() {
      const { reportCall } = await import('./reportCall.ts');
      return reportCall(session, findCall);
    }
    const stopFollowing = session.subscribe(() => {
      if (findCall()) reporting ??= begin();
    });
    return () => {
      stopFollowing();
      void reporting?.then(stop => stop());
    };
  },
}));
