/*
 * Shows a read-only desk of release features. One read feeds it: WhenLoaded hands over the answer
 * once it is there, and an empty list gives way to a notice instead of a bare introduction. The
 * refresh of the desk page reloads that same read.
 */
import { useFresh } from '#business/contract/useFresh.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { DeskPage } from '../center/DeskPage.tsx';
import { coreReads } from './coreReads.ts';
import { GateList } from './parts/GateList.tsx';
import './GatesDesk.css';

/** Which features of the release are open to everybody. */
export function GatesDesk() {
  const { t } = useTranslation('operations');
  // The reader is handed over uncalled, so that useFresh can run it again on reload.
  const gates = useFresh('gates', coreReads.listGates);
  return (
    <DeskPage onRefresh={gates.reload}>
      <ScrollArea>
        <div className="operator-gates">
          <WhenLoaded loaded={gates}>
            {({ data }) =>
              data.length ? (
                <>
                  <p>{t('gate.readOnly')}</p>
                  <GateList gates={data} />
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
