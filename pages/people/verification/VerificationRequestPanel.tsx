import { PersonalDataNotice } from '#account/legal/PersonalDataNotice.tsx';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useLocale, useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { VerificationForm } from './parts/VerificationForm.tsx';
import { verificationCopy } from './verificationCopy.ts';
import { isActiveRequest, type VerificationRequest, type VerificationTarget } from './verificationRequest.ts';
import { verificationService } from './verificationService.ts';
import './VerificationRequestPanel.css';

interface VerificationRequestPanelProps {
  target: VerificationTarget;
  /** Always the same function. */
  onUnsaved(isUnsaved: boolean): void;
}

/** Where people ask to be verified, and follow what became of it. */
export function VerificationRequestPanel({ target, onUnsaved }: VerificationRequestPanelProps) {
  const { t, locale } = useTranslation('profile');
  const copy = verificationCopy(locale);
  const key = target.kind === 'profile' ? 'profile' : target.id;
  const requests = useLoaded(key, () => verificationService.list(target));
  return (
    <div className="people-verification">
      {target.kind === 'community' && <h3>{copy.community}</h3>}
      <p>{copy.intro}</p>
      <p>{copy.privacy}</p>
      <PersonalDataNotice context="verification" />
      <WhenLoaded
        loaded={requests}
        failure={t('refusal.VERIFICATION_FAILED')}
        retryLabel={copy.retry}
        skeleton={<p role="status">{copy.loading}</p>}
      >
        {([latest]) => (
          <>
            {latest ? (
              <Standing request={latest} />
            ) : (
              <Notice tone="accent" icon="verified">
                <strong>{copy.empty}</strong> {copy.emptyBody}
              </Notice>
            )}
            {!isActiveRequest(latest) && (
              <VerificationForm
                target={target}
                onSent={sent => requests.update(all => [sent, ...all])}
                onUncertain={requests.reload}
                onUnsaved={onUnsaved}
              />
            )}
          </>
        )}
      </WhenLoaded>
    </div>
  );
}

const tones = { pending: 'accent', approved: 'success', rejected: 'warning', revoked: 'warning' } as const;

function Standing({ request: { status, requestedAt, decisionReason } }: { request: VerificationRequest }) {
  const locale = useLocale();
  const copy = verificationCopy(locale);
  const facts = [
    copy.date({ date: dateTimeService.formatEventDay(requestedAt) }),
    decisionReason ? joinLabel(copy.result, decisionReason, locale) : status === 'pending' && copy.sent,
  ];
  return (
    <Notice tone={tones[status]} icon={status === 'approved' ? 'check' : 'clock'}>
      <strong>{copy[status]}</strong> {facts.filter(Boolean).join(' · ')}
    </Notice>
  );
}
