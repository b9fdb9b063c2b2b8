import { useState } from 'react';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { BudgetForm } from '../dialogs/BudgetForm.tsx';
import { writeDay, writeMoney } from '../frame/names.ts';
import { usePlanning } from '../frame/planningContext.ts';
import { changes } from '../plan/changes.ts';
import { moneyToCents, splitRevenue, sumBudget } from '../plan/money.ts';

/** What somebody would like to spend, and how revenue is shared. */
export function Finance() {
  const { t, locale, plan, save, show } = usePlanning();
  const { total, remaining } = sumBudget(plan.budgetDrafts);
  const remove = (at: number) =>
    save({ budgetDrafts: plan.budgetDrafts.filter((_, place) => place !== at) }, changes.budgetRemoved);
  return (
    <>
      <section>
        <GroupHeading
          action={
            <Button icon="plus" size="s" onClick={() => show(<BudgetForm />)}>
              {t('addBudget')}
            </Button>
          }
        >
          {t('budgets')}
        </GroupHeading>
        <Stats
          rows={[
            { label: t('budgets'), value: writeMoney(total, locale) },
            { label: t('remaining'), value: writeMoney(remaining, locale) },
          ]}
        />
        {!plan.budgetDrafts.length && <p className="planning-none">{t('noBudgets')}</p>}
        {plan.budgetDrafts.map(({ name, amount, date = '' }, at) => (
          <ListRow
            // biome-ignore lint/suspicious/noArrayIndexKey: nothing else tells two of the same name apart
            key={`${at} ${name}`}
            title={name}
            detail={writeDay(date, locale)}
            end={writeMoney(moneyToCents(amount) ?? 0, locale)}
            quiet={<IconButton icon="trash" size="s" label={t('removeBudget', { name })} onClick={() => remove(at)} />}
          />
        ))}
      </section>
      <RevenueSplit />
    </>
  );
}

/** Only reckons: nothing of it is stored. */
function RevenueSplit() {
  const { t, locale } = usePlanning();
  const [amount, setAmount] = useState('');
  const shares = splitRevenue(amount);
  const write = (share: number | undefined) => (share === undefined ? '—' : writeMoney(share, locale));
  return (
    <section className="planning-revenue">
      <GroupHeading>{t('revenue')}</GroupHeading>
      <Field label={t('revenueAmount')} error={amount && !shares && t('fault.revenue')}>
        <TextInput value={amount} inputMode="decimal" onChange={setAmount} />
      </Field>
      <div className="planning-shares" aria-hidden="true" />
      <Stats
        rows={[
          { label: t('publisherShare'), value: write(shares?.publisher) },
          { label: t('platformShare'), value: write(shares?.platform) },
        ]}
      />
    </section>
  );
}
