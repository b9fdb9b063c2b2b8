import { useCallback, useEffect, useRef, useState } from 'react';
import { serverClock } from '#core/backend/serverClock.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { useFailure } from '#core/loading/useFailure.ts';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import type { ServiceError } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { externalLinkService } from '#shell/links/externalLinkService.ts';
import { Button } from '#ui/controls/Button.tsx';
import { FileInput } from '#ui/fields/FileInput.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { ageAssuranceClient } from './ageAssuranceClient.ts';
import type { AgeStatus } from './ageReplies.ts';

const minute = 60_000;

/** Says where the person stands with the official check of their age, and leads them through it. */
export function AgeAssurancePanel() {
  const { t } = useTranslation('legal');
  const { userId, navigation } = useShell();
  const age = useLoaded(userId, signal => ageAssuranceClient.readStatus(userId, signal));
  const [isBusy, setBusy] = useState(false);
  const [news, setNews] = useState<'pending' | 'openFailed' | 'uploadFailed' | 'unavailable' | 'failed'>();
  const file = useRef<HTMLInputElement>(null);
  const { reload } = age;
  useFailure(age);
  const known = age.state === 'there' && !('error' in age) ? age.data : undefined;
  const canProve = known?.status === 'verification_required' && known.isAvailable;
  const takesFile = known?.takesFile ?? false;
  useVerifiedRecheck(known, reload);
  /** Nobody is in the portal any more. If it couldn't open, its window has closed, and people still have to read why. */
  const refresh = useCallback(() => {
    setNews(last => (last === 'pending' ? undefined : last));
    reload();
  }, [reload]);

  // They may come back from the portal. A file is chosen in a window of its own, which is no way back.
  useEffect(() => {
    if (takesFile) return;
    window.addEventListener('focus', refresh);
    return () => window.removeEventListener('focus', refresh);
  }, [takesFile, refresh]);

  async function visitPortal() {
    setNews(undefined);
    // Browsers open a window only while they handle the click.
    const prepared = bridge()?.externalLinks ? undefined : externalLinkService.prepareExternalWindow();
    if (prepared === null) return setNews('openFailed');
    setBusy(true);
    const answer = await ageAssuranceClient.begin(userId);
    setBusy(false);
    if (!answer.ok) {
      prepared?.close();
      return setNews(isMissing(answer.error) ? 'unavailable' : 'failed');
    }
    prepared?.location.replace(answer.data);
    const { ok } = prepared ? { ok: true } : await externalLinkService.openExternalUrl(answer.data);
    setNews(ok ? 'pending' : 'openFailed');
  }

  async function handIn(proof: File) {
    setNews(undefined);
    setBusy(true);
    const answer = await ageAssuranceClient.uploadOfficialToken(userId, proof);
    setBusy(false);
    if (answer.ok) reload();
    else setNews(isMissing(answer.error) ? 'unavailable' : 'uploadFailed');
  }

  return (
    <section id="legal-age">
      <h3>{t('age.title')}</h3>
      <p>{t('age.minimum')}</p>
      <div aria-live="polite">
        <SettingRow
          label={t(`age.${chooseHeadline(age)}`)}
          hint={canProve && news && t(`age.${news}`)}
          control={
            <Button busy={age.state === 'waiting'} disabled={isBusy} onClick={refresh}>
              {t('age.refresh')}
            </Button>
          }
        />
      </div>
      <div className="settings-actions">
        {canProve && (
          <Button
            kind="primary"
            icon={takesFile ? 'document' : 'externalLink'}
            busy={isBusy}
            onClick={() => (takesFile ? file.current?.click() : void visitPortal())}
          >
            {t(takesFile ? 'age.uploadToken' : isBusy ? 'age.starting' : 'age.start')}
          </Button>
        )}
        <Button icon="support" onClick={() => void navigation.open({ view: 'support', topic: 'report-problem' })}>
          {t('age.support')}
        </Button>
      </div>
      <FileInput ref={file} label={t('age.uploadToken')} onChoose={([proof]) => void handIn(proof)} />
    </section>
  );
}

/** A proof ends, and the backend may take it back before. */
function useVerifiedRecheck(known: AgeStatus | undefined, reload: () => void): void {
  useEffect(() => {
    if (!known?.verifiedUntil) return;
    const left = Date.parse(known.verifiedUntil) - serverClock.now();
    const timer = setTimeout(reload, Math.min(minute, Math.max(0, left)));
    return () => clearTimeout(timer);
  }, [known, reload]);
}

const isMissing = ({ code }: ServiceError) => code === 'NOT_CONFIGURED';

function chooseHeadline(age: Loaded<AgeStatus>) {
  if (age.state === 'waiting') return 'checking';
  // What was known before may no longer hold.
  if ('error' in age) {
    if (age.error?.code === 'AUTH_REQUIRED') return 'signIn';
    return age.error && isMissing(age.error) ? 'unavailable' : 'failed';
  }
  const { status, reason, isAvailable } = age.data;
  if (reason === 'JURISDICTION_REVIEW_REQUIRED') return 'regionReviewRequired';
  if (reason === 'REGION_POLICY_NOT_ACTIVE') return 'regionPolicyUnavailable';
  if (status === 'verified' || status === 'restricted') return status;
  return status === 'unavailable' || !isAvailable ? 'unavailable' : 'required';
}
