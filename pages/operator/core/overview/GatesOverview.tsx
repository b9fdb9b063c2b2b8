/*
 * Shows the release features on the overview to people who may open the desk for them. The outer
 * component only decides on that; the inner one reads the list and repeats the read when `turn`
 * changes.
 */
import { useFresh } from '#business/contract/useFresh.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import type { OverviewPartProps } from '../../center/overviewParts.ts';
import { ProductionGatesList } from '../parts/ProductionGatesList.tsx';
import { rootOperationsReadService } from '../rootOperationsReadService.ts';

/**
 * The check stands in a component of its own because hooks can't be called conditionally: without
 * permission Gates is never mounted and nothing is requested.
 */
export const GatesOverview = (props: OverviewPartProps) =>
  props.mayOpen('core/featureFlags') ? <Gates {...props} /> : null;

function Gates({ turn }: OverviewPartProps) {
  const { t } = useTranslation('operations');
  const loaded = useFresh('gates', rootOperationsReadService.getProductionGates);
  useReloadAfter(turn, loaded.reload);
  // Loading and failure look alike here: the section is simply absent.
  if (loaded.state !== 'there') return null;
  return (
    <section aria-label={t('desk.featureFlags')}>
      <GroupHeading hint={t('gate.readOnly')}>{t('desk.featureFlags')}</GroupHeading>
      {!loaded.data.data.length && <p className="operator-overview-none">{t('none')}</p>}
      <ProductionGatesList gates={loaded.data.data} />
    </section>
  );
}
