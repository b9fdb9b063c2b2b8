/*
 * Shows the step that a creator's voice has reached: consent, samples, training, then a finished
 * voice that can be refreshed. The status comes from the dubbing hook, and each button sends its
 * step through that hook's `run`, after which the screen follows the new state. Removing the voice
 * is offered beside these steps and asks for confirmation first.
 */
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { dubbingText } from './dubbingText.ts';
import { VoiceConsent } from './parts/VoiceConsent.tsx';
import { VoiceSamples } from './parts/VoiceSamples.tsx';
import { useDubVoice } from './useDubVoice.ts';
import './VoiceDubbingSetup.css';

/** Where creators build the voice in which their streams are translated: once, step by step. */
export function VoiceDubbingSetup() {
  const { t } = dubbingText.useTexts();
  const shell = useShell();
  const dub = useDubVoice(shell.userId);
  const { voice, isBusy, isRecording, hasFailed, run } = dub;
  // Removal waits for a running request and also for a recording, while the other buttons here
  // heed just the request.
  const isHeld = isBusy || isRecording;

  // Nothing is sent unless the person confirms. A failure is told by toast because the notice on
  // this page vanishes with it, and is kept quiet once the shell has ended.
  async function remove() {
    if (!(await askToConfirm(shell, { title: t('removeAsk'), verb: t('remove'), tone: 'danger' }))) return;
    // Many have left by now, and would believe that nobody has their voice any more.
    if (!(await run({ action: 'delete' })) && !shell.hasEnded) pushToast(t('failed'), 'error', t('remove'));
  }
  return (
    <WhenLoaded loaded={voice}>
      {state => {
        // Maintenance closes the steps that build a voice but not its removal.
        const isOpen = state.enabled && !state.maintenanceOnly;
        // During maintenance, somebody with status 'none' sees the empty room, while somebody with
        // status 'samples' still gets the page, with the text about it and the button to remove.
        // If dubbing isn't enabled, the empty room shows whatever the status.
        if (!state.enabled || (state.status === 'none' && !isOpen)) {
          return <EmptyRoom scene="microphone" title={t('title')} text={t('notOpen')} />;
        }
        // With 'creating' there is no button to press, and the warning shows even if no step has
        // failed. Training can be started from 'verified' alone; afterwards 'training' and 'ready'
        // offer a refresh.
        const { status } = state;
        return (
          <section className="creator-dubbing" aria-label={t('title')}>
            <GroupHeading>{t('title')}</GroupHeading>
            {status === 'none' ? (
              <VoiceConsent isBusy={isBusy} onBegin={language => run({ action: 'create', language })} />
            ) : (
              <p>{t('about')}</p>
            )}
            {status === 'samples' && isOpen && <VoiceSamples state={state} dub={dub} />}
            {status === 'ready' && isOpen && (
              <Notice tone="success" icon="check">
                {t('ready')}
              </Notice>
            )}
            <div>
              {status === 'verified' && isOpen && (
                <Button kind="primary" busy={isBusy} onClick={() => void run({ action: 'train' })}>
                  {t('train')}
                </Button>
              )}
              {(status === 'training' || status === 'ready') && isOpen && (
                <Button busy={isBusy} onClick={() => void run({ action: 'refresh' })}>
                  {t('refresh')}
                </Button>
              )}
              {status !== 'none' && status !== 'creating' && (
                <Button kind="quiet" icon="trash" disabled={isHeld} onClick={() => void remove()}>
                  {t('remove')}
                </Button>
              )}
            </div>
            {(hasFailed || status === 'creating') && (
              <Notice tone="warning" icon="warning">
                {t('failed')}
              </Notice>
            )}
          </section>
        );
      }}
    </WhenLoaded>
  );
}
