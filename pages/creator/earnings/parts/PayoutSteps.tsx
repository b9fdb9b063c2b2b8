import { useLoaded } from '#core/loading/useLoaded.ts';
import { writeMoney } from '#i18n/translation/writeMoney.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { Payout } from '../earningRecords.ts';
import { earningsService } from '../earningsService.ts';
import { earningsText } from '../earningsText.ts';

/** With the reason that the backend names while the step is missing, whatever it calls its state. */
const steps = [
  ['identity', 'user', 'kycState', 'KYC_REQUIRED'],
  ['tax', 'document', 'taxState', 'TAX_REQUIRED'],
  ['account', 'wallet', 'destinationState', 'PAYOUT_DESTINATION_REQUIRED'],
] as const;
/** The backend's words. With any other one a step stays open: it may have been refused. */
const checked = ['PENDING', 'REVIEW'];
/** For each step, what the backend says while the person still has to do something. */
const missing = {
  identity: ['REQUIRED', 'NOT_STARTED'],
  tax: ['INCOMPLETE', 'NOT_STARTED', 'UNKNOWN'],
  account: ['REQUIRED', 'MISSING', 'NOT_STARTED'],
};
const done = ['VERIFIED', 'APPROVED', 'COMPLETE', 'READY'];
const settled = [...checked, ...done];

/** How the service sees the person, where that isn't as with everybody. */
const standings = ['REVIEW_REQUIRED', 'BLOCKED'] as const;

/** What else keeps somebody from being paid out. The steps say the rest. */
const obstacles = ['REGIONAL_POLICY_DENIED', 'CONTENT_RIGHTS_MISSING'] as const;

/** Why nothing is paid out, and what it will take. Money is never moved from here. */
export function PayoutSteps() {
  const payout = useLoaded(useShell().userId, earningsService.getCreatorPayoutEligibility);
  return (
    <WhenLoaded loaded={payout} skeleton={<Skeleton shape="card" />}>
      {data => <Steps payout={data} />}
    </WhenLoaded>
  );
}

function Steps({ payout }: { payout: Payout }) {
  const { t, locale } = earningsText.useTexts();
  const { overlays } = useShell();
  const found = [
    ...standings.filter(state => state === payout.eligibilityState),
    ...obstacles.filter(reason => payout.reasons.includes(reason)),
  ];
  return (
    <section className="creator-payout" aria-label={t('payout')}>
      <GroupHeading
        hint={found.length ? undefined : t('payout.hint')}
        action={<Button disabled>{t('payout.take')}</Button>}
      >
        {t('payout')}
      </GroupHeading>
      {found.map(reason => (
        <Notice
          key={reason}
          tone="warning"
          icon="warning"
          action={
            reason === 'CONTENT_RIGHTS_MISSING'
              ? { label: t('rights.choose'), onSelect: () => overlays.openSettings('Legal') }
              : undefined
          }
        >
          {t(`payout.${reason}`)}
        </Notice>
      ))}
      {payout.currencies.length > 0 && (
        <>
          <Stats
            rows={payout.currencies.map(({ currency, eligibleMinor: minor }) => ({
              label: t('payout.eligible'),
              value: writeMoney({ currency, minor }, locale),
            }))}
          />
          <small>{t('payout.notSecured')}</small>
        </>
      )}
      <p>{t('payout.steps')}</p>
      <ul>
        {steps.map(([step, icon, name, reason]) => (
          <li key={step}>
            <Icon name={icon} size={20} />
            {t(`step.${step}`)}
            {(missing[step].includes(payout[name]) ||
              (payout.reasons.includes(reason) && !settled.includes(payout[name]))) && (
              <Tag>{t(`step.${step}.open`)}</Tag>
            )}
            {checked.includes(payout[name]) && <Tag tone="info">{t('step.checked')}</Tag>}
            {done.includes(payout[name]) && <Tag tone="success">{t('step.done')}</Tag>}
          </li>
        ))}
      </ul>
    </section>
  );
}
