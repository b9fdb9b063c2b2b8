import { useState } from 'react';
import { useFresh } from '#business/contract/useFresh.ts';
import { DeskPage } from '../center/DeskPage.tsx';
import { useAccessCheck } from '../center/useAccessCheck.ts';
import { RequestList } from './list/RequestList.tsx';
import { rootSupportService } from './rootSupportService.ts';
import type { RequestItem } from './supportRecords.ts';
import { RootSupportTicketPanel } from './ticket/RootSupportTicketPanel.tsx';

/** Where operators answer people’s requests for help: the list, and beside it the one that is open. */
export function SupportDesk() {
  const [open, setOpen] = useState<RequestItem>();
  const [changes, setChanges] = useState(0);
  const counts = useFresh('counts', rootSupportService.getCounts);
  useAccessCheck(counts);
  function reload() {
    counts.reload();
    setChanges(last => last + 1);
  }
  return (
    <>
      <DeskPage className="operator-support" onRefresh={reload}>
        <RequestList counts={counts} changes={changes} openId={open?.id} onOpen={setOpen} />
      </DeskPage>
      {open && (
        <RootSupportTicketPanel
          key={open.id}
          ticketId={open.id}
          subject={open.label}
          changes={changes}
          onChanged={reload}
          onClose={() => setOpen(undefined)}
        />
      )}
    </>
  );
}
