import type { ServiceResult } from '#core/values/serviceResult.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { kept } from '#shell/kernel/kept.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { clipsAvailable } from '../clips/clipsAvailable.ts';
import { recordedStreams } from '../recording/recordedStreams.ts';
import { ownStream } from './ownStream.ts';

const pause = 20_000;
/** Then nothing is recorded, and the broadcaster can begin it. */
const idle: readonly string[] = ['AVAILABLE', 'FAILED', 'CANCELLED'];

export const isRecordingIdle = (status: string): boolean => idle.includes(status);

/** Whether this window's own stream is recorded, so that everybody in its room learns it, whoever has begun that. */
export const ownRecording = kept('ownRecording', ({ use, userId }) => {
  const stream = use(ownStream);
  const { tell, getSnapshot: getRecorded } = use(recordedStreams);
  const load = async () => (await import('../clips/clipsService.ts')).clipsService;

  function learn(liveId: string, status: string): void {
    if (stream.getSnapshot() !== liveId) return;
    if (status === 'FAILED' && getRecorded()[userId]) void tellUnrecorded();
    tell(isRecordingIdle(status) ? null : liveId);
  }
  let questions = 0;
  async function look(): Promise<void> {
    const liveId = stream.getSnapshot();
    if (!liveId) return;
    const question = ++questions;
    const status = await (await load()).captureStatus(liveId);
    // A recording that has begun meanwhile is none of an older answer's business.
    if (status.ok && question === questions) learn(liveId, status.data);
  }
  return {
    learn,
    async begin(liveId: string): Promise<ServiceResult<{ readonly status: string }>> {
      const { requestCapture } = await load();
      questions++;
      // Everybody in the room hears so before they are recorded, also where the answer gets lost.
      learn(liveId, 'REQUESTED');
      const answer = await requestCapture(liveId);
      questions++;
      if (answer.ok) learn(liveId, answer.data.status);
      else void look();
      return answer;
    },
    start(): () => void {
      if (!clipsAvailable()) return () => {};
      let timer: ReturnType<typeof setInterval> | undefined;
      function follow() {
        clearInterval(timer);
        if (!stream.getSnapshot()) return;
        timer = setInterval(() => void look(), pause);
        void look();
      }
      // Features may begin again while the stream goes on.
      follow();
      const stopFollowing = stream.subscribe(() => {
        tell(null);
        follow();
      });
      return () => {
        stopFollowing();
        clearInterval(timer);
      };
    },
  };
});

/** Whoever has asked for a recording relies on it, and mostly looks at something else. */
export async function tellUnrecorded(): Promise<void> {
  const { clipsText } = await import('../texts/clipsText.ts');
  const language = localizationService.getLanguage();
  await clipsText.load(language);
  pushToast(clipsText.createTranslator(language)('ended.failed'));
}
