/*
 * Lets the broadcaster agree to captions, choose the language they speak, and stop the captions
 * again. Starting goes through the `onStart` of the caption run, whereas stopping goes through the
 * shell's `captionWithdrawals`, which keeps trying after this form is gone. Which half of the form
 * is shown depends on both the reported status and a pending withdrawal.
 */
import { useState } from 'react';
import type { UiLanguageCode } from '#contract/languages.ts';
import { listUiLanguages } from '#i18n/languages/uiLanguages.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { Disclosure } from '#ui/lists/Disclosure.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { listDubTargets, liveDubConsentVersion } from '#voice/dubbing/dubTargets.ts';
import { captionWithdrawals } from '../captionWithdrawals.ts';
import type { LiveCaptionStatus } from '../liveCaptionStatus.ts';
import { liveCaptionsText } from '../liveCaptionsText.ts';
import type { CaptionRun } from './captionRun.ts';

interface CaptionConsentProps {
  sessionId: string;
  status: LiveCaptionStatus | null;
  isStarting: boolean;
  hasFailed: boolean;
  /** Where people have come for this alone. */
  isOpen: boolean;
  onStart: CaptionRun['start'];
}

/** Nobody is written down before they have agreed, nor after they have taken it back. */
export function CaptionConsent({ sessionId, status, isStarting, hasFailed, isOpen, onStart }: CaptionConsentProps) {
  const { t, locale } = liveCaptionsText.useTexts();
  const { use } = useShell();
  // Undefined without a pending withdrawal, 'asking' during the first attempt, and 'unheard' once
  // an attempt has failed.
  const withdrawal = useShellValue(
    shell => shell.use(captionWithdrawals),
    all => all.get(sessionId),
  );
  const isEnding = withdrawal !== undefined;
  const [spoken, setSpoken] = useState<UiLanguageCode>(locale);
  const [isAllowed, setAllowed] = useState(false);
  const [isDubAllowed, setDubAllowed] = useState(false);
  // 'stopping' counts as running, so the form for a new start stays away until the old captions
  // have ended.
  const isRunning = status !== null && ['starting', 'active', 'stopping'].includes(status.status);
  // Depends on the language chosen here, not on the status alone: a language without dub targets
  // takes the second checkbox away.
  const canBeDubbed = status?.dubAvailable === true && listDubTargets(spoken).length > 0;

  // Clears both boxes at once, so every further start needs a new agreement. The dub version is
  // sent only if the box was ticked and dubbing is still possible.
  function start() {
    void onStart(spoken, isDubAllowed && canBeDubbed ? liveDubConsentVersion : undefined);
    setAllowed(false);
    setDubAllowed(false);
  }
  const stillRunning = withdrawal === 'unheard' && (
    <Notice tone="warning" icon="warning">
      {t('stillRunning')}
    </Notice>
  );
  // The warning outlives the right to manage: even without a status, the person learns that their
  // withdrawal hasn't been heard.
  if (!status?.canManage) return stillRunning;
  return (
    <Disclosure className="live-captions-consent" open={isOpen || isRunning} heading={t('enable')}>
      {stillRunning}
      {isRunning || isEnding ? (
        <Button
          busy={isEnding}
          onClick={() => void use(captionWithdrawals).withdraw(sessionId, status.sourceLanguage ?? spoken)}
        >
          {t('stop')}
        </Button>
      ) : (
        <>
          <p>{t('notice')}</p>
          <Field label={t('language')}>
            <Select
              value={spoken}
              options={listUiLanguages().map(({ code, nativeLabel }) => ({ value: code, label: nativeLabel }))}
              onChange={language => {
                setSpoken(language);
                // Agreement to dubbing was given for the language chosen before, so a new one asks
                // for it again.
                setDubAllowed(false);
              }}
            />
          </Field>
          <Checkbox label={t('agree')} checked={isAllowed} onChange={setAllowed} />
          {canBeDubbed && <Checkbox label={t('dubAgree')} checked={isDubAllowed} onChange={setDubAllowed} />}
          <Button kind="primary" busy={isStarting} disabled={!isAllowed || !status.configured} onClick={start}>
            {t('start')}
          </Button>
        </>
      )}
      {hasFailed && !isEnding && <p role="status">{t('unavailable')}</p>}
    </Disclosure>
  );
}
