import { useFresh } from '#business/contract/useFresh.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import type { OverviewPartProps } from '../center/overviewParts.ts';
import { BalanceTag } from './BalanceTag.tsx';
import { kivoFinance } from './kivoFinance.ts';

const desk = 'finance/kivoReconciliation';

export const BalanceOverview = (props: OverviewPartProps) => (props.mayOpen(desk) ? <Balance {...props} /> : null);

function Balance({ openDesk, turn }: OverviewPartProps) {
  const { t } = useTranslation('operations');
  const loaded = useFresh('kivo', kivoFinance.readRootKivoFinanceAdmission);
  useReloadAfter(turn, loaded.reload);
  if (loaded.state !== 'there') return null;
  return (
    <section aria-label={t('group.finance')}>
      <GroupHeading>{t('group.finance')}</GroupHeading>
      <ListRow
        title={t('desk.kivoReconciliation')}
        end={<BalanceTag isBalanced={loaded.data.data.isBalanced} />}
        onClick={() => openDesk(desk)}
      />
    </section>
  );
}
