import { use, useState } from 'react';
import { useSecondFactor } from '#account/screens/useSecondFactor.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { DeskPage } from '../DeskPage.tsx';
import { DeskFrameContext } from '../frame/deskFrame.ts';
import type { useOverviewQueueSummaries } from '../frame/useOverviewQueueSummaries.ts';
import type { OperatorDesk } from '../operatorDesks.ts';
import { type OverviewPartProps, overviewParts } from '../overviewParts.ts';
import type { WantedRecord } from '../useWantedRecord.ts';
import { WaitingList } from './WaitingList.tsx';
import './RootCenterOverview.css';

interface OverviewProps {
  desks: readonly OperatorDesk[];
  /** They open once the person has signed in with a second factor. */
  locked: readonly OperatorDesk[];
  /** False while nobody can say whether more is open to the person. */
  isWhole: boolean;
  waiting: ReturnType<typeof useOverviewQueueSummaries>;
  onOpen: (desk: string, wanted?: WantedRecord) => void;
}

/** Where operators begin: what waits for them, and how the service stands. */
export function RootCenterOverview({ desks, locked, isWhole, waiting, onOpen }: OverviewProps) {
  const { t, locale } = useTranslation('operations');
  const { mayOpen, checkAccess } = use(DeskFrameContext);
  const secondFactor = useSecondFactor(checkAccess);
  const [turn, setTurn] = useState(0);
  const props: OverviewPartProps = { turn, mayOpen, openDesk: desk => onOpen(desk) };
  return (
    <DeskPage
      label={t('overviewAria')}
      onRefresh={() => {
        waiting.renew();
        setTurn(turn + 1);
      }}
    >
      <ScrollArea>
        <div className="operator-overview">
          {locked.length > 0 && (
            <Notice tone="warning" icon="lock" action={secondFactor}>
              {t('verifyFirst')}{' '}
              {t('verifyDesks', {
                desks: new Intl.ListFormat(getUiLanguageTag(locale)).format(locked.map(desk => desk.label(locale))),
              })}
            </Notice>
          )}
          {!isWhole && (
            <Notice tone="warning" icon="warning" action={{ label: t('refresh'), onSelect: checkAccess }}>
              {t('accessPartly')}
            </Notice>
          )}
          <SlotPlace slot={overviewParts} props={props} which={({ isNumbers }) => isNumbers === true} broken={null} />
          <div className="operator-overview-columns">
            <WaitingList desks={desks.filter(({ readWaiting }) => readWaiting)} {...waiting} onOpen={onOpen} />
            <SlotPlace slot={overviewParts} props={props} which={({ isNumbers }) => !isNumbers} broken={null} />
          </div>
          <p className="operator-overview-empty">{t('boardEmpty')}</p>
        </div>
      </ScrollArea>
    </DeskPage>
  );
}
