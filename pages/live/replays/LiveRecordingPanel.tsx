import { useLoaded } from '#core/loading/useLoaded.ts';
import { useLookRegularly } from '#core/loading/useLookRegularly.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { isRecordingIdle, ownRecording } from '../broadcast/ownRecording.ts';
import { ownStream } from '../broadcast/ownStream.ts';
import { clipsService } from '../clips/clipsService.ts';
import { clipsText } from '../texts/clipsText.ts';
import './LiveRecordingPanel.css';

const pause = 5_000;
const words: Readonly<Record<string, 'capture.offer' | 'capture.running' | 'ended.failed' | undefined>> = {
  AVAILABLE: 'capture.offer',
  CANCELLED: 'capture.offer',
  FAILED: 'ended.failed',
  RECORDING: 'capture.running',
  READY: 'capture.running',
};

/** Tells whoever is live whether their stream is recorded: without that there is nothing to cut clips from. */
export function LiveRecordingPanel({ liveId }: { liveId: string }) {
  const { t } = clipsText.useTexts();
  const capture = useLoaded(liveId, signal => clipsService.captureStatus(liveId, signal));
  const { use } = useShell();
  const { begin: record } = use(ownRecording);
  const isSentHere = useStoreValue(use(ownStream)) === liveId;
  const { reload } = capture;
  useLookRegularly(reload, pause);
  if (capture.state !== 'there') return null;
  const status = capture.data;
  // Only the window that sends the stream can tell everybody in its room before they are recorded.
  if (isRecordingIdle(status) && !isSentHere) return null;

  async function begin() {
    const answer = await record(liveId);
    if (answer.ok) capture.update(() => answer.data.status);
    else pushFailure(answer.error);
  }
  return (
    <section className="live-own-recording" aria-label={t('recording')}>
      <Icon name="video" size={20} />
      <p role="status">{t(words[status] ?? 'capture.preparing')}</p>
      {isRecordingIdle(status) && (
        <Button kind="soft" onClick={begin}>
          {t('capture.begin')}
        </Button>
      )}
    </section>
  );
}
