import { useFresh } from '#business/contract/useFresh.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import type { OverviewPartProps } from '../../center/overviewParts.ts';
import { ProductionGatesList } from '../parts/ProductionGatesList.tsx';
import { rootOperationsReadService } from '../rootOperationsReadService.ts';

export const GatesOverview = (props: OverviewPartProps) =>
  props.mayOpen('core/featureFlags') ? <Gates {...props} /> : null;

function Gates({ turn }: OverviewPartProps) {
  const { t } = useTranslation('operations');
  const loaded = useFresh('gates', rootOperationsReadService.getProductionGates);
  useReloadAfter(turn, loaded.reload);
  if (loaded.state !== 'there' || !loaded.data.data.length) return null;
  return (
    <section aria-label={t('desk.featureFlags')}>
      <GroupHeading>{t('desk.featureFlags')}</GroupHeading>
      <ProductionGatesList gates={loaded.data.data} />
    </section>
  );
}
