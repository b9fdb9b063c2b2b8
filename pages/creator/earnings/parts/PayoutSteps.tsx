import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import type { Payout } from '../earningRecords.ts';
import { earningsText } from '../earningsText.ts';

const steps = [
  ['identity', 'user', 'kycState'],
  ['tax', 'document', 'taxState'],
  ['account', 'wallet', 'destinationState'],
] as const;
const missing = ['REQUIRED', 'NOT_STARTED', 'INCOMPLETE', 'UNKNOWN', 'MISSING'];
const checked = ['PENDING', 'REVIEW'];

/** Why nothing is paid out, and what it will take. Money is never moved from here. */
export function PayoutSteps({ payout }: { payout: Payout }) {
  const { t } = earningsText.useTexts();
  return (
    <section className="creator-payout" aria-label={t('payout')}>
      <GroupHeading hint={t('payout.hint')} action={<Button disabled>{t('payout.take')}</Button>}>
        {t('payout')}
      </GroupHeading>
      <p>{t('payout.steps')}</p>
      <ul>
        {steps.map(([step, icon, name]) => (
          <li key={step}>
            <Icon name={icon} size={20} />
            {t(`step.${step}`)}
            {!missing.includes(payout[name]) && (
              <Tag tone={checked.includes(payout[name]) ? 'info' : 'success'}>
                {t(checked.includes(payout[name]) ? 'step.checked' : 'step.done')}
              </Tag>
            )}
          </li>
        ))}
      </ul>
    </section>
  );
}
