/*
 * Shows the release features as a read-only desk, taking them from rootOperationsReadService. The
 * answer passes through WhenLoaded into ProductionGatesList, or into a notice when the list is
 * empty. Refreshing the desk page repeats the read.
 */
import { useFresh } from '#business/contract/useFresh.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { DeskPage } from '../center/DeskPage.tsx';
import { ProductionGatesList } from './parts/ProductionGatesList.tsx';
import { rootOperationsReadService } from './rootOperationsReadService.ts';
import './ProductionGatesView.css';

/** Which features of the release are open to everybody. */
export function ProductionGatesView() {
  const { t } = useTranslation('operations');
  // The method can be passed without its object because it uses no `this`: what it needs is held
  // in the closure of the service.
  const gates = useFresh('gates', rootOperationsReadService.getProductionGates);
  return (
    <DeskPage onRefresh={gates.reload}>
      <ScrollArea>
        <div className="operator-gates">
          <WhenLoaded loaded={gates}>
            {({ data }) =>
              data.length ? (
                <>
                  <p>{t('gate.readOnly')}</p>
                  <ProductionGatesList gates={data} />
                </>
              ) : (
                <EmptyRoom scene="shelf" title={t('none')} />
              )
            }
          </WhenLoaded>
        </div>
      </ScrollArea>
    </DeskPage>
  );
}
