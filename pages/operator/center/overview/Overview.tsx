import { useState } from 'react';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { DeskPage } from '../DeskPage.tsx';
import { deskId } from '../deskId.ts';
import type { useWaitingWork } from '../frame/useWaitingWork.ts';
import type { OperatorDesk } from '../operatorDesks.ts';
import { type OverviewPartProps, overviewParts } from '../overviewParts.ts';
import { WaitingList } from './WaitingList.tsx';
import './Overview.css';

interface OverviewProps {
  desks: readonly OperatorDesk[];
  waiting: ReturnType<typeof useWaitingWork>;
  onOpen: (desk: string) => void;
}

/** Where operators begin: what waits for them, and how the service stands. */
export function Overview({ desks, waiting, onOpen }: OverviewProps) {
  const [turn, setTurn] = useState(0);
  const props: OverviewPartProps = {
    turn,
    mayOpen: id => desks.some(desk => deskId(desk) === id),
    openDesk: onOpen,
  };
  return (
    <DeskPage
      onRefresh={() => {
        waiting.renew();
        setTurn(turn + 1);
      }}
    >
      <ScrollArea>
        <div className="operator-overview">
          <SlotPlace slot={overviewParts} props={props} which={({ isNumbers }) => isNumbers === true} broken={null} />
          <div>
            <WaitingList desks={desks.filter(({ readWaiting }) => readWaiting)} at={waiting.at} onOpen={onOpen} />
            <SlotPlace slot={overviewParts} props={props} which={({ isNumbers }) => !isNumbers} broken={null} />
          </div>
        </div>
      </ScrollArea>
    </DeskPage>
  );
}
