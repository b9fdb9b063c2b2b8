import { useState } from 'react';
import { DiagnosticsPart } from './parts/DiagnosticsPart.tsx';
import { LegalPart } from './parts/LegalPart.tsx';
import { RequestPart } from './parts/RequestPart.tsx';
import './SupportActions.css';

interface SupportActionsProps {
  /** Whether a request would reach anybody. */
  isOnline: boolean;
}

/** What people can do when reading didn't help. One thing at a time. */
export function SupportActions({ isOnline }: SupportActionsProps) {
  const [running, setRunning] = useState<'request' | 'export'>();

  const partOf = (action: NonNullable<typeof running>) => ({
    isBusy: running === action,
    isBlocked: running !== undefined && running !== action,
    async run(work: () => Promise<void>) {
      setRunning(action);
      await work();
      setRunning(undefined);
    },
  });
  return (
    <div className="support-actions">
      <RequestPart isOnline={isOnline} {...partOf('request')} />
      <DiagnosticsPart {...partOf('export')} />
      <LegalPart />
    </div>
  );
}
