import { kept } from '#shell/kernel/kept.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { voiceSession } from '../session/voiceSession.ts';

/** Tells people what goes wrong with their room, whatever they look at: nobody should talk into a dead microphone. */
export const roomNews = kept('roomNews', ({ use }) => ({
  start(): () => void {
    let told: string | null = null;
    return use(voiceSession).subscribe(({ error }) => {
      if (error && error !== told) pushToast(error, 'error');
      told = error;
    });
  },
}));
