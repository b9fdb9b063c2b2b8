import type { ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { clipsAvailable } from '../clips/clipsAvailable.ts';
import { recordedStreams } from '../recording/recordedStreams.ts';
import { ownStream } from './ownStream.ts';

const pause = 20_000;
/** Then nothing is recorded, and the broadcaster can begin it. */
const idle: readonly string[] = ['AVAILABLE', 'FAILED', 'CANCELLED'];

export const isRecordingIdle = (status: string): boolean => idle.includes(status);

/** Whether this window's own stream is recorded, so that everybody in its room learns it, whoever has begun that. */
export const ownRecording = kept('ownRecording', ({ use }) => {
  const stream = use(ownStream);
  const { tell } = use(recordedStreams);
  const load = async () => (await import('../clips/clipsService.ts')).clipsService;

  function learn(liveId: string, status: string): void {
    if (stream.getSnapshot() === liveId) tell(isRecordingIdle(status) ? null : liveId);
  }
  async function look(): Promise<void> {
    const liveId = stream.getSnapshot();
    if (!liveId) return;
    const status = await (await load()).captureStatus(liveId);
    if (status.ok) learn(liveId, status.data);
  }
  return {
    learn,
    async begin(liveId: string): Promise<ServiceResult<{ readonly status: string }>> {
      const answer = await (await load()).requestCapture(liveId);
      if (answer.ok) learn(liveId, answer.data.status);
      return answer;
    },
    start(): () => void {
      if (!clipsAvailable()) return () => {};
      let timer: ReturnType<typeof setInterval> | undefined;
      const stopFollowing = stream.subscribe(() => {
        tell(null);
        clearInterval(timer);
        if (!stream.getSnapshot()) return;
        timer = setInterval(() => void look(), pause);
        void look();
      });
      return () => {
        stopFollowing();
        clearInterval(timer);
      };
    },
  };
});
