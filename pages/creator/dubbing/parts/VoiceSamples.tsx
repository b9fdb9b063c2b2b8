import { Button } from '#ui/controls/Button.tsx';
import { Progress } from '#ui/data/Progress.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { dubbingText } from '../dubbingText.ts';
import type { DubVoiceState } from '../dubVoiceService.ts';
import type { useDubVoice } from '../useDubVoice.ts';

interface VoiceSamplesProps {
  state: Extract<DubVoiceState, { enabled: true }>;
  dub: ReturnType<typeof useDubVoice>;
}

/** In seconds. */
const enough = 1_800;
const most = 3_600;

/** Take after take, until there is enough; then a text that shows whose voice it is. */
export function VoiceSamples({ state, dub }: VoiceSamplesProps) {
  const { t } = dubbingText.useTexts();
  const { isBusy, isRecording, take, run, record, stopRecording } = dub;
  const { sampleSeconds, captcha } = state;
  return (
    <>
      <div className="creator-dubbing-progress">
        <Progress value={Math.min(sampleSeconds, enough)} max={enough} label={t('title')} />
        <small>{Math.floor(sampleSeconds / 60)} / 30 min</small>
      </div>
      {captcha && (
        <figure>
          <PageImage src={`data:image/png;base64,${captcha}`} alt={t('read')} width={480} />
          <figcaption>{t('read')}</figcaption>
        </figure>
      )}
      <div>
        {isRecording ? (
          <Button icon="microphone" onClick={stopRecording}>
            {t('stop')}
          </Button>
        ) : (
          (captcha || sampleSeconds < most) && (
            <Button icon="microphone" disabled={isBusy} onClick={() => void record(state)}>
              {t('record')}
            </Button>
          )
        )}
        {take && (
          <Button
            kind="primary"
            busy={isBusy}
            onClick={() => void run({ action: captcha ? 'verify' : 'sample', recording: take })}
          >
            {t('send')}
          </Button>
        )}
        {sampleSeconds >= enough && !captcha && (
          <Button disabled={isBusy || isRecording} onClick={() => void run({ action: 'challenge' })}>
            {t('challenge')}
          </Button>
        )}
      </div>
    </>
  );
}
