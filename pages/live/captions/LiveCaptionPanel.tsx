/*
 * Shows what is said in one live stream as text and lets the person switch between translation and
 * original, choose the language of the audio or, with `manage`, start and stop the captions.
 * Stream, person and settings go into a caption run, and its store gives back the status, the
 * lines and the two flags from which the rest is drawn. The lines stand in one place at a time: in
 * a portal over the picture when there is an `overlayTarget`, otherwise inside the panel. Someone
 * who neither listens nor manages gets a button that opens the settings.
 */
import { useEffect, useMemo, useState } from 'react';
import { createPortal } from 'react-dom';
import { settingsService } from '#core/settings/settingsService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { getUiLanguage, normalizeUiLanguage } from '#i18n/languages/uiLanguages.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { captionWithdrawals } from './captionWithdrawals.ts';
import { liveCaptionService } from './liveCaptionService.ts';
import { liveCaptionsText } from './liveCaptionsText.ts';
import { CaptionConsent } from './parts/CaptionConsent.tsx';
import { CaptionLines } from './parts/CaptionLines.tsx';
import { type CaptionWish, createCaptionRun } from './parts/captionRun.ts';
import { useDub } from './parts/useDub.ts';
import './LiveCaptionPanel.css';

interface LiveCaptionPanelProps {
  sessionId: string;
  /** For the broadcaster, who decides about captions. */
  manage?: boolean | undefined;
  /** Where the lines lie over the picture. Without it they stand in the panel. */
  overlayTarget?: HTMLElement | null | undefined;
  /** While something else is shown, such as an advertisement. */
  overlayHidden?: boolean | undefined;
}

/** What is said in a stream, to read along in one's own language. */
export function LiveCaptionPanel({
  sessionId,
  manage = false,
  overlayTarget = null,
  overlayHidden = false,
}: LiveCaptionPanelProps) {
  const { overlays } = useShell();
  const { t } = liveCaptionsText.useTexts();
  // Listening needs both switches, the one for translation and the one for live captions. With
  // 'app' as the target the captions follow the language of the interface. Either way the code
  // passes through `normalizeUiLanguage` before it reaches the run.
  const { language, isListening } = useStoreValue(
    settingsService,
    ({ translationSettings: { enabled, liveCaptions, targetLanguage }, appearanceSettings }) => ({
      language: normalizeUiLanguage(targetLanguage === 'app' ? appearanceSettings.language : targetLanguage),
      isListening: enabled && liveCaptions,
    }),
  );
  const run = useCaptionRun(sessionId, language, isListening, manage);
  const { status, lines, hasFailed, isStarting } = useStoreValue(run);
  // The second argument turns false for the broadcaster and while something covers the picture, so
  // that a dubbed voice doesn't go on under an advertisement.
  const dub = useDub(status, !manage && !overlayHidden);
  const [wantsOriginal, setWantsOriginal] = useState(false);
  // Someone who doesn't listen, such as a broadcaster who only manages, reads the original
  // whatever `wantsOriginal` says, since the button that changes it is hidden from them.
  const showsOriginal = wantsOriginal || !isListening;
  const isShown = isListening || manage;
  // A broadcaster who hasn't agreed waits for nothing.
  const isAwaited = isShown && !(manage && status?.status === 'stopped');
  // A status that is still null counts as waiting and not as broken: `undefined` equals neither
  // false nor 'failed', so the panel says 'wait' until an answer or a failure comes.
  const isBroken = hasFailed || status?.configured === false || status?.status === 'failed';
  // The language handed over must be that of the text on show, so it changes together with
  // `showsOriginal`: a Turkish stream read in German gives 'de', and its original gives 'tr'.
  const written = (
    <CaptionLines
      lines={lines}
      showsOriginal={showsOriginal}
      language={showsOriginal ? status?.sourceLanguage : language}
    />
  );
  return (
    <>
      {overlayTarget &&
        createPortal(
          <div
            className="live-captions-overlay"
            aria-live="polite"
            aria-atomic="true"
            hidden={overlayHidden}
            data-active={lines.length > 0 || undefined}
          >
            {written}
          </div>,
          overlayTarget,
        )}
      <section className="live-captions" aria-label={t('title')}>
        <header>
          <h2>{t('title')}</h2>
          {isShown && <small>{t('ai')}</small>}
          {isListening && lines.length > 0 && (
            <Button kind="quiet" size="s" onClick={() => setWantsOriginal(!wantsOriginal)}>
              {t(wantsOriginal ? 'translated' : 'original')}
            </Button>
          )}
        </header>
        {dub.languages.length > 0 && (
          <Field label={t('audio')}>
            <Select
              value={dub.language ?? 'original'}
              options={[
                { value: 'original', label: t('audioOriginal') },
                ...dub.languages.map(value => ({
                  value,
                  label: t('audioDubbed', { language: getUiLanguage(value).nativeLabel }),
                })),
              ]}
              onChange={value => dub.choose(value === 'original' ? null : value)}
            />
          </Field>
        )}
        {!isShown && (
          <Button
            kind="quiet"
            icon="translate"
            onClick={() => overlays.openSettings('Language & Region', 'ai-translation')}
          >
            {t('off')}
          </Button>
        )}
        {isAwaited && (lines.length === 0 || !overlayTarget) && (
          <output aria-live="polite" aria-atomic="true">
            {lines.length > 0 ? written : t(isBroken ? 'unavailable' : 'wait')}
          </output>
        )}
        {manage && (
          <CaptionConsent
            sessionId={sessionId}
            status={status}
            isStarting={isStarting}
            hasFailed={hasFailed}
            isOpen={!overlayTarget}
            onStart={run.start}
          />
        )}
      </section>
    </>
  );
}

function useCaptionRun(sessionId: string, language: CaptionWish['language'], isListening: boolean, manages: boolean) {
  const { use, userId } = useShell();
  // The memo keeps one run across renders. Built anew on each render, it would make the effect
  // below start over every time; as it is, only a changed argument replaces it.
  const run = useMemo(() => {
    const needs = { captions: liveCaptionService, withdrawals: use(captionWithdrawals), voice: use(voiceSession) };
    return createCaptionRun(needs, { sessionId, userId, language, isListening, manages });
  }, [use, sessionId, userId, language, isListening, manages]);
  // What `follow` returns serves as the cleanup of the effect, so React calls it for the old run
  // before the new one is followed, and again on unmount.
  useEffect(() => run.follow(), [run]);
  return run;
}
